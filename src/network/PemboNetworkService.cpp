#include "network/PemboNetworkService.h"

#include "network/ComponentHelper.h"
#include "network/PemboNetworkUser.h"
#include "network/catalogue/AppDistributor.h"
#include "network/catalogue/AppsQueryService.h"
#include "network/catalogue/PemboNetworkConfiguration.h"
#include "persistence/cloud/PersistentData.h"

namespace game
{
namespace
{
PerRun<Held<PemboNetworkUser>> s_User;
PerRun<Held<PemboNetworkConfiguration>> s_Configuration;
PerRun<std::unique_ptr<IAppDistributor>> s_AppDistributor;
}

PemboNetworkService::PemboNetworkService() = default;
PemboNetworkService::~PemboNetworkService() = default;

Ref<PemboNetworkUser> PemboNetworkService::User() { return *s_User; }
Ref<PemboNetworkConfiguration> PemboNetworkService::Configuration() { return *s_Configuration; }
IAppDistributor* PemboNetworkService::Distributer() { return s_AppDistributor->get(); }
std::string PemboNetworkService::GetUserID() { return PersistentData::PrivateId(); }
bool PemboNetworkService::IsNewUUIDCreated() { return PersistentData::NewPrivateId(); }
std::string PemboNetworkService::ListOfInstalledApps() { return User() ? User()->UserTelemetry().ListOfInstalledApps : ""; }

void PemboNetworkService::LoadProfile()
{
    *s_User = Ref(new PemboNetworkUser);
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
    User()->InitializeUserTelemetry(projectID);
    User()->BuildUserProperties();
    User()->LogInitEvents();

    *s_Configuration = MakeAsset<PemboNetworkConfiguration>();
    (*s_Configuration)->Updated.Add(this, [this](const auto&) { OnConfigUpdated(); });
    (*s_Configuration)->Load();
    *s_AppDistributor = std::make_unique<GooglePlay>();
    ComponentHelper::Init();
}

void PemboNetworkService::OnConfigUpdated()
{
    if (User() && m_QueryService)
        User()->UserTelemetry().ListOfInstalledApps = m_QueryService->QuerySchemeToAppAcronym(PemboNetworkConfiguration::PackageIdMap());
}
}
