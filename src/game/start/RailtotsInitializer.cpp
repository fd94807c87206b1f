#include "game/start/RailtotsInitializer.h"

#include "ads/AdvertisementHelper.h"
#include "engine/render/Material.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/tray/TrayController.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Marketing.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/menu/MainMenuTelemetry.h"
#include "game/menu/MainMenuTrayConfiguration.h"
#include "game/reports/CollectionTelemetry.h"
#include "game/reports/InGameTelemetry.h"
#include "game/reports/RTKTelemetry.h"
#include "game/reports/RTKTelemetryHandler.h"
#include "localization/LocaleUpdateInitializer.h"
#include "persistence/cloud/CloudSaving.h"
#include "persistence/configuration/ConfigurationManager.h"
#include "persistence/saving/SaveManager.h"
#include "platform/NativeAudio.h"
#include "settings/SettingsConfiguration.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(RailtotsInitializer)

namespace
{
// Each stays as long as the app runs.
constexpr const char* TEMPLATES[] = {
    "Templates/Grid/BluePrintController",  "Templates/AR/Android/PemboARSession", "Templates/Initialization/EventSystem",
    "Templates/Initialization/FPSCounter", "Templates/Initialization/LODManager", "Templates/Initialization/Marketing",
    "Templates/Initialization/Pauser",
};
constexpr const char* STATIC_UI = "Templates/UI/StaticUIController";
// What each layout makes when it opens. Read while the start-up screen is shown, or it would have to wait for them.
constexpr const char* LAYOUT_TEMPLATES[] = {"Prefabs/AR/ARToolsController", "Prefabs/AR/ARUIController"};

Ref<SceneObject> MakeFrom(const char* path, Ref<SceneObject> parent = {})
{
    const auto original = Load<SceneObject>(path);
    if (!original)
        throw std::runtime_error("The game can't start without the template \"" + std::string(path) + "\"");
    return Instantiate(original, parent);
}

// Parents may have been asked for their age before the first advertisement. A server decides whether a wrong answer counts.
bool MayShowAdvertisements()
{
    return !ConfigurationManager::Instance()->GetBoolValue("RemoveAdvertisementOnAgeGateFail", false) ||
           SaveManager::Instance()->Load(AdvertisementHelper::PASSED_AGEGATE_KEY, false);
}
}

void RailtotsInitializer::InitializeGame()
{
    LocaleUpdateInitializer::SetLocaleUponVersionUpdate();
    LoadTemplates();
    InitMarketing();
    InitGameSpecific();
    InitTelemetry();
    BuilderMode::PreloadBuilderModes();
    TrayController::PreloadAtlases();
    for (const char* const path : LAYOUT_TEMPLATES)
        LoadInBackground<SceneObject>(path);
}

void RailtotsInitializer::LoadTemplates()
{
    for (const char* const path : TEMPLATES)
        MakeFrom(path)->KeepAcrossScenes();
}

void RailtotsInitializer::InitMarketing()
{
    Marketing::PrewarmInstance();
    AdvertisementHelper::CanShowAdvertisements() = MayShowAdvertisements;
}

void RailtotsInitializer::InitGameSpecific()
{
    Material::SetGlobalColour("_NightColor", {1, 1, 1, 1});
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    items->LoadWinnableItems();
    CollectionData::Initialize(false);
    MakeFrom(STATIC_UI, FlowManager::Instance()->Owner());
    ToolProvider::SetAudioListener(eAudioListenerType::GUI_CAMERA);

    const Ref<SaveManager> saves = SaveManager::Instance();
    saves->SetGameLauchFrequency(saves->GameLauchFrequency() + 1);
    items->UpdateIsGameFinished();
    // What was won before the game was installed anew.
    if (!CloudSaving::IsReadComplete())
        CloudSaving::ReadComplete(items,
                                  [items]
                                  {
                                      items->LoadWinnableItems();
                                      items->UpdateIsGameFinished();
                                  });

    m_MainMenuTray = MakeAsset<MainMenuTrayConfiguration>();
    m_MainMenuTray->Load();
    SettingsConfiguration::SetResetHandler(std::make_shared<ResetHandler>(std::vector<std::function<void()>>{GenericFunctions::Reset}));
}

void RailtotsInitializer::InitTelemetry()
{
    InGameTelemetry::Init();
    MainMenuTelemetry::Init();
    CollectionTelemetry::Init();
    RTKTelemetryHandler::UpdateCustomUserProperties();
    WinnableObjectManager::Instance()->m_OnGiven.Add(this, [] { RTKTelemetryHandler::UpdateCustomUserProperties(); });
    const Ref<SaveManager> saves = SaveManager::Instance();
    // Only in the first start of this version: later the game's own data would be taken for older ones.
    constexpr const char* HAS_CHECKED = "HasCheckedForLocalData";
    if (saves->Load(HAS_CHECKED, false))
        return;
    if (saves->Load("FTUX_COMPLETED", false))
        RTKTelemetry::HasLocalSavedData();
    saves->Save(HAS_CHECKED, true);
}

void RailtotsInitializer::LaunchTelemetry()
{
    PemboTelemetry::LogEvent("HeadphonesConnected",
                             {{"custom", "True"}, {"result", NativeAudio::AreHeadphonesPluggedIn() ? "TRUE" : "FALSE"}});
}
}
