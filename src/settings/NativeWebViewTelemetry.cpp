/*
 * Logs an event when the address being opened is the configured privacy policy.
 */
#include "settings/NativeWebViewTelemetry.h"

#include "settings/screen/SettingsInitializer.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
std::string NativeWebViewTelemetry::GetPrivacyPolicyURL()
{
    const Ref<SettingsConfiguration> settings = SettingsInitializer::Configuration();
    return settings ? settings->GetUrl(eUrlType::PRIVACY_POLICY) : "";
}

void NativeWebViewTelemetry::LogOpenURLTelemetry(const std::string& url)
{
    // Without the first test an empty address would match a policy that isn't configured.
    if (!url.empty() && url == GetPrivacyPolicyURL())
        PemboTelemetry::LogEvent(PRIVACY_POLICY_EVENT);
}
}
