#include "news/PemboNetworkService.h"

#include "ads/services/AdvertisementStatusHandler.h"
#include "core/time/ComponentHelper.h"
#include "core/time/DelayCall.h"
#include "news/ResumeLaunch.h"
#include "news/catalogue/AppDistributor.h"
#include "news/catalogue/AppsQueryService.h"
#include "news/catalogue/PemboNetworkConfiguration.h"
#include "news/hub/HubTrigger.h"
#include "persistence/cloud/PersistentData.h"
#include "telemetry/player/PemboNetworkTelemetry.h"
#include "telemetry/player/PemboNetworkUser.h"

namespace game
{
namespace
{
// The launch is told when the start is over.
constexpr float LAUNCH_EVENT_DELAY = 2;

PerRun<Held<PemboNetworkConfiguration>> s_Configuration;
PerRun<std::unique_ptr<IAppDistributor>> s_AppDistributor;
}

PemboNetworkService::PemboNetworkService() = default;
PemboNetworkService::~PemboNetworkService() = default;

Ref<PemboNetworkUser> PemboNetworkService::User() { return PemboNetworkUser::Current(); }
Ref<PemboNetworkConfiguration> PemboNetworkService::Configuration() { return *s_Configuration; }
IAppDistributor* PemboNetworkService::Distributer() { return s_AppDistributor->get(); }
std::string PemboNetworkService::GetUserID() { return PersistentData::PrivateId(); }
bool PemboNetworkService::IsNewUUIDCreated() { return PersistentData::NewPrivateId(); }
std::string PemboNetworkService::ListOfInstalledApps() { return User() ? User()->UserTelemetry().ListOfInstalledApps : ""; }

void PemboNetworkService::LoadProfile()
{
    PemboNetworkUser::LoadCurrent();
    PersistentData::LoadData([] { User()->UserTelemetry().PemboIDCreated = IsNewUUIDCreated(); });
    m_QueryService = std::make_unique<AppsQueryService>();
    User()->UserTelemetry().ListOfInstalledApps = m_QueryService->GetListOfInstalledApps();
    User()->SetPemboNetworkID(GetUserID());
}

void PemboNetworkService::SaveUserData()
{
    if (User())
        User()->SaveTelemetry();
}

void PemboNetworkService::Initialize(const std::string& projectID)
{
    AdvertisementHelper::AdvertisementsReady().AddOnce(this, &PemboNetworkService::ListenToAdvertisements);
    User()->InitializeUserTelemetry(projectID);
    User()->BuildUserProperties();
    LogInitEvents();

    *s_Configuration = MakeAsset<PemboNetworkConfiguration>();
    (*s_Configuration)->Updated.Add(this, [this](const auto&) { OnConfigUpdated(); });
    (*s_Configuration)->Load();
    *s_AppDistributor = std::make_unique<GooglePlay>();
    ComponentHelper::Init();
}

void PemboNetworkService::ListenToAdvertisements()
{
    AdvertisementStatusHandler::RegisterAdvertisementCallbacks(this, &PemboNetworkService::OnAdSeenByUser);
}

// Those that he has opened himself don't count.
void PemboNetworkService::OnAdSeenByUser(Ref<AdStatusListener> listener)
{
    if (User() && listener->Status() == AdStatusListener::eAdvertisementServiceStatus::AD_DISPLAYED &&
        HubTrigger() == eHubTrigger::AUTOMATIC)
        User()->CountAdSeen();
}

void PemboNetworkService::LogInitEvents()
{
    PemboNetworkTelemetry::LogInstall();
    DelayCall::BySeconds(LAUNCH_EVENT_DELAY,
                         []
                         {
                             PemboNetworkTelemetry::Launch();
                             ResumeLaunch::Init();
                         });
}

void PemboNetworkService::OnConfigUpdated()
{
    if (User() && m_QueryService)
        User()->UserTelemetry().ListOfInstalledApps = m_QueryService->QuerySchemeToAppAcronym(PemboNetworkConfiguration::PackageIdMap());
}
}
