#pragma once

#include "settings/notices/RateThisAppConfiguration.h"

#include <map>

namespace game
{
// The store that this game is made for: how its page is opened there, and how parents are asked to rate it.
class AppDistributionPlatform
{
public:
    using Parameters = std::map<std::string, std::string>;

    // The one for this device.
    static std::unique_ptr<AppDistributionPlatform> Create(Ref<RateThisAppConfiguration> configuration);
    virtual ~AppDistributionPlatform() = default;

    // Nothing opens as long as the store has no address.
    virtual void OpenProductPage(const std::string& appIdentifier, Parameters parameters = {}) = 0;
    virtual void TriggerRating() = 0;

    // "?id=com.pembo.railtots&lang=de". Empty without parameters.
    static std::string ToQueryString(const Parameters& parameters);

protected:
    explicit AppDistributionPlatform(Ref<RateThisAppConfiguration> configuration) : m_Config(configuration) {}

    std::string BaseProductPageUri() const { return m_Config->Url(); }
    const std::string& LookUpUri() const { return m_Config->LookUpUrl(); }
    // The game's own question.
    void ShowPrompt() const;

private:
    Ref<RateThisAppConfiguration> m_Config;
};

// Stores whose pages take the app as a parameter.
class PageRating : public AppDistributionPlatform
{
public:
    void OpenProductPage(const std::string& appIdentifier, Parameters parameters = {}) override;

protected:
    PageRating(Ref<RateThisAppConfiguration> configuration, const char* identifierKey)
        : AppDistributionPlatform(configuration), m_IdentifierKey(identifierKey)
    {
    }

private:
    const char* m_IdentifierKey;
};

// The device asks by itself. Where it can't, the game does.
class GooglePlayRating : public PageRating
{
public:
    explicit GooglePlayRating(Ref<RateThisAppConfiguration> configuration) : PageRating(configuration, "id") {}
    void TriggerRating() override;
};

class AmazonAppStoreRating : public PageRating
{
public:
    explicit AmazonAppStoreRating(Ref<RateThisAppConfiguration> configuration) : PageRating(configuration, "p") {}
    void TriggerRating() override { ShowPrompt(); }
};
}
