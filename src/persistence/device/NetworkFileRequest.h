#pragma once

#include "engine/Engine.h"

namespace engine
{
class HttpRequest;
}

namespace game
{
// Finds out whether the device is in the maker's own network: somebody there answers, and proves who it is by its key.
class NetworkFileRequest : public Object
{
public:
    // Exactly once for each Send, with false whatever goes wrong.
    Event<bool> RequestComplete;

    void Send();

    // Nothing counts but the key, since these servers vouch for themselves.
    static bool ValidateCertificate(std::string_view certificate, std::string_view publicKey);

private:
    void Ask(std::size_t host);
    void OnAnswered(std::size_t host, const HttpRequest& request);
};
}
