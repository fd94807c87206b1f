/*
 * Opens an app's store page from a configured address plus a query, and asks for a rating through
 * the device or the game's own prompt.
 */
#include "settings/notices/AppDistributionPlatform.h"

#include "device/Utils.h"
#include "engine/device/DeviceCalls.h"
#include "engine/net/Uri.h"
#include "settings/notices/RateThisAppDialogBuilder.h"

namespace game
{
std::unique_ptr<AppDistributionPlatform> AppDistributionPlatform::Create(Ref<RateThisAppConfiguration> configuration)
{
    return std::make_unique<GooglePlayRating>(configuration);
}

std::string AppDistributionPlatform::ToQueryString(const Parameters& parameters)
{
    std::string query;
    // A map runs in the order of its keys: b=2 and a=1 become "?a=1&b=2". Keys and values are
    // encoded, so an "&" within one doesn't split it.
    for (const auto& [key, value] : parameters)
        query += (query.empty() ? "?" : "&") + PercentEncode(key) + "=" + PercentEncode(value);
    return query;
}

void AppDistributionPlatform::ShowPrompt() const
{
    RateThisAppDialogBuilder prompt;
    prompt.m_UseAgeGate = m_Config->UseAgeGate();
    prompt.Show();
}

void PageRating::OpenProductPage(const std::string& appIdentifier, Parameters parameters)
{
    // Replaces an identifier that the caller may have put under the same key.
    parameters[m_IdentifierKey] = appIdentifier;
    if (const std::string page = BaseProductPageUri(); !page.empty())
        Utils::OpenUrl(page + ToQueryString(parameters));
}

void GooglePlayRating::TriggerRating()
{
    // Without a result from the device, false stands in and the game asks itself.
    if (!DeviceCalls::Call("com.RateThisApp.RateThisAppWrapper", "TryRate").Get(false))
        ShowPrompt();
}
}
