#pragma once

#include "engine/Engine.h"
#include "telemetry/referrer/GooglePlayInstallReferrerDetails.h"

namespace game
{
// Asks the store once in the life of an install by which link the game came. The answer is kept.
class GooglePlayInstallReferrerClient : public Object
{
public:
    // Among the preferences, as the store has answered.
    static constexpr const char* REFERRER_DETAILS_JSON = "ReferrerDetailsJson";

    GooglePlayInstallReferrerClient();
    ~GooglePlayInstallReferrerClient() override;

    // None when nothing is kept, or nothing that can be read.
    static std::optional<GooglePlayInstallReferrerDetails> SavedDetails();

    // At once when they are known; else the store is asked. Without an answer nobody is told, and the next start asks again.
    void RequestDetails();
    Event<const GooglePlayInstallReferrerDetails&> DetailsReceived;

private:
    static bool IsConnected();
    void Connect();
    void Disconnect();
    // The device calls back with one of five names.
    void OnCall(const std::string& function);
    void RefreshReferrerDetails();

    std::optional<GooglePlayInstallReferrerDetails> m_Details;
    bool m_IsConnecting = false;
};
}
