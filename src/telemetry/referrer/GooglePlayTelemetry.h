#pragma once

#include "telemetry/referrer/GooglePlayInstallReferrerClient.h"

namespace game
{
// Reports at every start by which link the game was installed, where the store knows.
class GooglePlayTelemetry : public Object
{
public:
    GooglePlayTelemetry();
    ~GooglePlayTelemetry() override;

    void LogInstallReferrerDetails() { m_InstallReferrerClient.RequestDetails(); }

private:
    void OnInstallReferrerDetailsReceived(const GooglePlayInstallReferrerDetails& details);

    GooglePlayInstallReferrerClient m_InstallReferrerClient;
};
}
