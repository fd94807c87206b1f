/*
 * Asks the configured hosts one after another until one answers with status 200 and shows the
 * expected key. Send starts at host 0, OnAnswered moves on after a failure, and the end of the
 * list means false.
 */
#include "persistence/device/NetworkFileRequest.h"

#include "engine/data/Cryptography.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "persistence/device/NetworkConfiguration.h"

namespace game
{
namespace
{
constexpr int OK = 200;

PerRun<Held<NetworkConfiguration>> s_Configuration(
    []
    {
        const Held<NetworkConfiguration> configuration = MakeAsset<NetworkConfiguration>();
        configuration->Load();
        return configuration;
    });
}

bool NetworkFileRequest::ValidateCertificate(std::string_view certificate, std::string_view publicKey)
{
    const auto key = PublicKeyOf(certificate);
    // A certificate without a readable key is refused, and so is an empty key, which would
    // otherwise match an empty configured one.
    return key && !key->empty() && *key == publicKey;
}

void NetworkFileRequest::Send()
{
    if ((*s_Configuration)->Enabled() && Network::Connection() == eNetwork::LOCAL)
        Ask(0);
    else
        RequestComplete.Raise(false);
}

void NetworkFileRequest::Ask(std::size_t host)
{
    const NetworkConfiguration& configuration = **s_Configuration;
    // With two hosts, index 2 ends the search; with an empty list, index 0 does already.
    if (host >= configuration.HostUrls().size())
        return RequestComplete.Raise(false);
    // The key is captured as a copy, because the certificate is checked after Ask has returned.
    Http::Send({.m_Url = configuration.HostUrls()[host],
                .m_AcceptCertificate = [key = configuration.PublicKey()](const std::string& certificate)
                { return ValidateCertificate(certificate, key); }},
               this, [this, host](const HttpRequest& request) { OnAnswered(host, request); });
}

void NetworkFileRequest::OnAnswered(std::size_t host, const HttpRequest& request)
{
    if (request.Status() == OK)
        RequestComplete.Raise(true);
    else
        Ask(host + 1);
}
}
