/*
 * Starts the collector's client by the first configuration that enables it and hands events and
 * player properties on to it. Load makes the configuration and the service, subscribes to the
 * configuration and then loads it. Each update reaches OnConfigurationUpdated, which makes the
 * client at most once; its presence is what Initialized reports. The functions share their state
 * through s_Analytics.
 */
#include "telemetry/collector/ProductAnalyticsWrapper.h"

#include "engine/data/Dates.h"
#include "persistence/device/Device.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/collector/CollectorClient.h"
#include "telemetry/collector/ProductAnalyticsConfiguration.h"
#include "telemetry/collector/ProductAnalyticsTelemetryService.h"
#include "telemetry/collector/ReportedId.h"
#include "telemetry/services/TelemetryServiceManager.h"

namespace game
{
namespace
{
struct sAnalytics
{
    Held<ProductAnalyticsConfiguration> m_Configuration;
    std::shared_ptr<ProductAnalyticsTelemetryService> m_Service;
    // Once it is switched on.
    Ref<CollectorClient> m_Client;
    // Takes the place of PemboTelemetry::PLAYER in what is sent; set just before the client
    // starts.
    std::string m_PlayerId;
};
PerRun<sAnalytics> s_Analytics;

sCollector MakeCollector(const ProductAnalyticsConfiguration& configuration)
{
    const std::string& key = Device::IsInternal() ? configuration.InternalDevApiKey() : configuration.ApiKey();
    // The city needs an explicit false for "disableCity": with no entry it stays unwelcome, just
    // as with true.
    const auto city = configuration.TrackingOptions().find("disableCity");
    return {.m_Address = configuration.TelemetryEnabled() ? configuration.ServerUrlOverride() : "",
            .m_AppKey = key,
            .m_PlayerId = MakeReportedId(key, configuration.UseID()),
            .m_IsCityWelcome = city != configuration.TrackingOptions().end() && !city->second,
            .m_TracksSessions = configuration.TrackSessionEvents(),
            .m_IsLogged = configuration.DebugLogging()};
}

void OnConfigurationUpdated()
{
    const ProductAnalyticsConfiguration& configuration = *s_Analytics->m_Configuration;
    // Later updates stop here, so address, key and id stay as the first enabling document gave
    // them.
    if (!configuration.Enabled() || s_Analytics->m_Client)
        return;
    s_Analytics->m_Client = CollectorClient::Make(configuration.Key());
    s_Analytics->m_Service->SetEnabled(configuration.TelemetryEnabled());
    const sCollector collector = MakeCollector(configuration);
    s_Analytics->m_PlayerId = collector.m_PlayerId;
    s_Analytics->m_Client->Start(collector);
    // $setOnce leaves a date that is already there, $inc adds this run to the count.
    s_Analytics->m_Client->ChangeUser({
        {ProductAnalyticsWrapper::INSTALL_DATE_KEY, Hashtable{{"$setOnce", DateText(UtcNow(), TelemetryService::DATE_FORMAT)}}},
        {ProductAnalyticsWrapper::TOTAL_NUMBER_OF_SESSION_KEY, Hashtable{{"$inc", 1}}},
    });
    // Properties set before there was a client have waited in the service. Sending them needs
    // m_Client and m_PlayerId, so this comes last.
    s_Analytics->m_Service->UpdateUserProperties();
}

void NamePlayer(TelemetryParameters& parameters)
{
    // Only a value that is the mark as a whole is replaced. The callers hand in their own copies,
    // so the service's table keeps the mark.
    for (auto& [key, value] : parameters)
        if (value == PemboTelemetry::PLAYER)
            value = s_Analytics->m_PlayerId;
}
}

void ProductAnalyticsWrapper::Load()
{
    if (s_Analytics->m_Configuration)
        return;
    s_Analytics->m_Configuration = MakeAsset<ProductAnalyticsConfiguration>();
    const Ref<ProductAnalyticsConfiguration> configuration = s_Analytics->m_Configuration;
    s_Analytics->m_Service = TelemetryServiceManager::CreateService<ProductAnalyticsTelemetryService>();
    const auto onAnswer = [] { s_Analytics->m_Service->LogInitEvents(); };
    // Subscribed before Load, so that no answer can come unheard. Failure and answer alike let the
    // initial events go.
    configuration->Updated.Add(configuration, [](const auto&) { OnConfigurationUpdated(); });
    configuration->ServerResponseReceived.Add(configuration, [onAnswer](const auto&) { onAnswer(); });
    configuration->ServerResponseFailed.Add(configuration, onAnswer);
    configuration->Load();
}

Ref<ProductAnalyticsConfiguration> ProductAnalyticsWrapper::Configuration()
{
    Load();
    return s_Analytics->m_Configuration;
}

bool ProductAnalyticsWrapper::Initialized() { return bool(s_Analytics->m_Client); }

void ProductAnalyticsWrapper::LogEvent(const std::string& eventName, TelemetryParameters parameters)
{
    if (!Initialized())
        return;
    NamePlayer(parameters);
    s_Analytics->m_Client->LogEvent(eventName, parameters);
}

void ProductAnalyticsWrapper::SetUser(TelemetryParameters properties)
{
    if (!Initialized())
        return;
    NamePlayer(properties);
    s_Analytics->m_Client->SetUser(properties);
}

void ProductAnalyticsWrapper::ChangeUser(const Hashtable& changes)
{
    // Unlike the other two, this doesn't replace the player's mark.
    if (Initialized())
        s_Analytics->m_Client->ChangeUser(changes);
}
}
