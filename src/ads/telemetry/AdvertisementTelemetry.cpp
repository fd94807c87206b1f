/*
 * Builds the telemetry events for the steps of an advertisement and keeps the number watched of
 * each type. GetTelemetryEvent puts the details either into parameters or into a dotted name, and
 * LogEvent sends the result as a separate step. The counts live in s_Watched for the run.
 * LoadAdWatchedCount has to come before the first SaveAdCount, or counting starts from 0 and
 * overwrites the saved number.
 */
#include "ads/telemetry/AdvertisementTelemetry.h"

#include "ads/AdvertisementHelper.h"
#include "engine/data/Characters.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/flow/FlowManager.h"

namespace game
{
namespace
{
// Saved under the name that the player's property has.
struct sWatched
{
    AdConfig::AdType m_Type;
    const char* m_Key;
    int m_Count = 0;
};
// SaveAdCount looks its type up here, so a type without a row isn't counted.
PerRun<std::vector<sWatched>> s_Watched(
    []
    {
        return std::vector<sWatched>{
            {AdConfig::AdType::Interstitial, "INTERSTITIAL_WATCHED_COUNT"},
            {AdConfig::AdType::Video, "VIDEO_WATCHED_COUNT"},
            {AdConfig::AdType::Reward, "REWARD_WATCHED_COUNT"},
            {AdConfig::AdType::HubButton, "HUB_BUTTON_WATCHED_COUNT"},
        };
    });

TelemetryEvent MakeEvent(std::string name)
{
    TelemetryEvent event(std::move(name));
    // Events may come before there is a flow manager or a view; the parameter is then sent empty.
    const Ref<View> view = FlowManager::IsInstanceNull() ? Ref<View>() : FlowManager::Instance()->CurrentView();
    event.AddParameter("view", view ? view->Key() : "");
    event.AddParameter("custom", "True");
    return event;
}

// Another service may have stood between the game and the one who showed it.
TelemetryEvent MakeMediationEvent(const AdTelemetryData& data, const std::string& type, std::string provider)
{
    TelemetryEvent event = MakeEvent(data.EventName());
    // The secondary service is taken and emptied in one step, so the next event doesn't inherit
    // it. The inner exchange swaps the roles: with provider "A" and secondary "B",
    // mediationService becomes "A" and provider becomes "B".
    if (const std::string secondary = std::exchange(AdvertisementHelper::SecondaryAdService(), ""); !secondary.empty())
        event.AddParameter("mediationService", std::exchange(provider, secondary));
    event.AddParameter("ad_type", type);
    event.AddParameter("provider", provider);
    event.AddParameter("location_name", data.AdEntry().Location);
    // Left out altogether when unknown, instead of being sent empty.
    if (!data.AdDuration().empty())
        event.AddParameter("duration", data.AdDuration());
    return event;
}
}

AdTelemetryData::AdTelemetryData(const std::string& eventName, AdConfig::AdEntry entry, const std::string& serviceName,
                                 bool includeMediationData, std::string duration)
    : m_AdEntry(std::move(entry)), m_IncludeMediationData(includeMediationData), m_AdDuration(std::move(duration))
{
    if (!eventName.empty())
        m_EventName = eventName;
    if (!serviceName.empty())
        m_ServiceName = serviceName;
}

TelemetryEvent AdvertisementTelemetry::GetTelemetryEvent(const AdTelemetryData& data)
{
    const std::string type = ToUpper(data.AdEntry().Type);
    std::string provider = data.ServiceName();
    // A prompt is credited to the service that last succeeded; without one, the name in the data
    // stays.
    if (data.EventName() == AD_PROMPT)
        if (const AdServiceRef last = AdvertisementHelper::LastSuccessfullAdService())
            provider = last->ServiceName();
    if (data.IncludeMediationData())
        return MakeMediationEvent(data, type, std::move(provider));
    const std::string& secondary = AdvertisementHelper::SecondaryAdService();
    // For a prompt of type "Video" at "Shop" by "A" the name is "ADPROMPT.VIDEO.SHOP.A", and a
    // secondary service "B" adds ".B". The secondary is just read here and stays set.
    return MakeEvent(data.EventName() + "." + type + "." + ToUpper(data.AdEntry().Location) + "." + provider +
                     (secondary.empty() ? "" : "." + secondary));
}

void AdvertisementTelemetry::LogEvent(const TelemetryEvent& event) { PemboTelemetry::LogEvent(event); }

void AdvertisementTelemetry::SaveAdCount(AdConfig::AdType type)
{
    for (sWatched& watched : *s_Watched)
        if (watched.m_Type == type)
        {
            // Raised before it is used, so the save and the property below agree: after 4, both
            // get 5.
            SaveManager::Instance()->Save(watched.m_Key, ++watched.m_Count);
            PemboTelemetry::SetUserProperty(watched.m_Key, std::to_string(watched.m_Count));
        }
    PemboTelemetry::UpdateUserProperties();
}

void AdvertisementTelemetry::LoadAdWatchedCount()
{
    // The present count is the default, so it stays when nothing has been saved yet.
    for (sWatched& watched : *s_Watched)
        watched.m_Count = SaveManager::Instance()->Load(watched.m_Key, watched.m_Count);
}
}
