/*
 * Loads the configuration of install attribution and, if the first document allows it, starts a
 * client that reports the install once. Load subscribes to the configuration,
 * InitializeInstallAttribution takes the decision, and Begin sets up the client and delays
 * ReportInstall. Later events go through the same client, and its answers come back to
 * OnRequestResponse, which only logs them. The run's configuration and decision are shared by the
 * static methods.
 */
#include "telemetry/collector/InstallAttributionService.h"

#include "core/log/Depembo.h"
#include "core/time/DelayCall.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/collector/InstallAttributionConfiguration.h"
#include "telemetry/collector/ReportedId.h"
#include "telemetry/referrer/GooglePlayInstallReferrerClient.h"

namespace game
{
ENGINE_FIELDS(InstallAttributionService, &InstallAttributionService::OnConversionDataSuccess,
              &InstallAttributionService::OnConversionDataFail, &InstallAttributionService::OnAppOpenAttribution,
              &InstallAttributionService::OnAppOpenAttributionFailure)

namespace
{
constexpr std::string_view DEBUG_TAG = "InstallAttribution";
constexpr const char* IS_REPORTED_KEY = "InstallAttributionReported";

struct sAttribution
{
    Held<InstallAttributionConfiguration> m_Configuration;
    // A document has been looked at, whatever it said.
    bool m_IsDecided = false;
};
PerRun<sAttribution> s_Attribution;
}

void InstallAttributionService::Load()
{
    // The configuration itself marks that loading has begun, so repeated calls neither load nor
    // subscribe again.
    if (s_Attribution->m_Configuration)
        return;
    s_Attribution->m_Configuration = MakeAsset<InstallAttributionConfiguration>();
    const Ref<InstallAttributionConfiguration> configuration = s_Attribution->m_Configuration;
    // Subscribed before loading, so that an update during Load isn't missed.
    configuration->Updated.Add(configuration, &InitializeInstallAttribution);
    configuration->Load();
}

Ref<InstallAttributionConfiguration> InstallAttributionService::Configuration()
{
    // Makes sure there is a configuration to return, though its document may not have come yet.
    Load();
    return s_Attribution->m_Configuration;
}

void InstallAttributionService::InitializeInstallAttribution(Ref<DynamicConfiguration>)
{
    // Set before the values are looked at: a first document that says no also settles it, and
    // later ones change nothing until the next run.
    if (std::exchange(s_Attribution->m_IsDecided, true))
        return;
    const InstallAttributionConfiguration& configuration = *s_Attribution->m_Configuration;
    // Enabled alone isn't enough; without a server address no client is made.
    if (configuration.Enabled() && !configuration.ServerUrl().empty())
        Instance()->Begin(configuration);
}

void InstallAttributionService::Begin(const InstallAttributionConfiguration& configuration)
{
    m_Client = CollectorClient::Make(configuration.Key());
    // Subscribed before Start, so no answer can come before somebody listens.
    m_Client->Answered.Add(this, &InstallAttributionService::OnRequestResponse);
    m_Client->Start({.m_Address = configuration.ServerUrl(),
                     .m_AppKey = configuration.ApiKey(),
                     .m_PlayerId = MakeReportedId(configuration.ApiKey(), !configuration.AnonymizeUser()),
                     .m_IsLogged = configuration.DebugLogging()});
    DelayCall::BySeconds(REFERRER_DELAY, this, &InstallAttributionService::ReportInstall);
}

void InstallAttributionService::ReportInstall()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    // The mark is saved, so later runs stop here.
    if (saves->Load(IS_REPORTED_KEY, false))
        return;
    const auto referrer = GooglePlayInstallReferrerClient::SavedDetails();
    // An unknown referrer is sent as an empty text, and the install still counts as reported.
    m_Client->LogEvent("Install", {{"AppID", Configuration()->AppID()}, {"InstallReferrer", referrer ? referrer->InstallReferrer : ""}});
    // Set once the client has been given the report, not when the server has it. Getting it there
    // is left to the client, which keeps it in a file.
    saves->Save(IS_REPORTED_KEY, true);
}

void InstallAttributionService::ReportEvent(const std::string& name)
{
    // An event that comes before Begin has made the client is dropped, not kept for later.
    if (!IsInstanceNull() && Instance()->m_Client)
        Instance()->m_Client->LogEvent(name, {});
}

void InstallAttributionService::OnRequestResponse(const HttpRequest& request)
{
    // Comes once for each answered request, which may carry several events, and a failed attempt
    // that will be repeated lands here too.
    request.Error().empty() ? OnConversionDataSuccess(request.Body()) : OnConversionDataFail(request.Error());
}

void InstallAttributionService::OnConversionDataSuccess(const std::string& data)
{
    Depembo::Log(DEBUG_TAG, "OnConversionDataSuccess " + data);
}
void InstallAttributionService::OnConversionDataFail(const std::string& error) { Depembo::Log(DEBUG_TAG, "OnConversionDataFail " + error); }
void InstallAttributionService::OnAppOpenAttribution(const std::string& data) { Depembo::Log(DEBUG_TAG, "OnAppOpenAttribution " + data); }
void InstallAttributionService::OnAppOpenAttributionFailure(const std::string& error)
{
    Depembo::Log(DEBUG_TAG, "OnAppOpenAttributionFailure " + error);
}
}
