#pragma once

#include "ui/links/DeepLink.h"

#include <map>

namespace engine
{
class Uri;
}

namespace game
{
// Leads links to the functions that are there for them. Links come from outside: whatever is wrong with one is logged, and
// nothing happens.
class DeepLinkHandler
{
public:
    static constexpr std::string_view DEBUG_TAG = "DeepLinkHandler";

    // Of two functions for the same link and number of values the first counts.
    explicit DeepLinkHandler(const std::vector<DeepLink>& links);
    void Handle(std::string_view uri) const;

    // With all links of the game.
    static void HandleUri(std::string_view uri);

private:
    // By the number of values that they take.
    using HostLinks = std::map<std::size_t, DeepLink>;

    void Add(const DeepLink& link);
    const HostLinks* FindLinks(const engine::Uri& uri) const;

    // By scheme and host.
    std::map<std::string, std::map<std::string, HostLinks>> m_Handlers;
};
}
