#include "game/builder/ToolProvider.h"

#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/guide/TrackHelper.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayController.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/pieces/GridObjectHighlightManager.h"
#include "game/scene/hud/GameUIController.h"
#include "game/scene/tutorial/BuilderModeFtuxController.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
namespace
{
struct sTools
{
    // In the order in which they were registered.
    std::vector<std::pair<std::string, Ref<BuilderMode>>> m_BuilderModes;
    Ref<GameUIController> m_GameUIController;
    Ref<MainMenuUIController> m_MainMenuUIController;
    Ref<BuilderModeFtuxController> m_BuilderModeFtuxController;
    Ref<TrackHelper> m_TrackHelper;
    Ref<StaticUIController> m_StaticUIController;
    Ref<GridPainter> m_GridPainter;

    std::string m_SelectedBuilderModeId;
    Ref<Camera> m_SceneTransitionCamera;
};
PerRun<sTools> s_Tools;

auto FindBuilderMode(std::string_view id)
{
    return std::ranges::find(s_Tools->m_BuilderModes, id, [](const auto& entry) -> std::string_view { return entry.first; });
}
}

void ToolProvider::AddBuilderMode(const std::string& id, Ref<BuilderMode> builderMode, bool isCurrentActive)
{
    if (GetBuilderMode(id) != builderMode)
    {
        RemoveBuilderMode(id);
        s_Tools->m_BuilderModes.emplace_back(id, builderMode);
    }
    if (isCurrentActive)
        SetCurrentBuilderMode(builderMode);
}

void ToolProvider::RemoveBuilderMode(std::string_view id)
{
    const auto found = FindBuilderMode(id);
    if (found != s_Tools->m_BuilderModes.end())
        s_Tools->m_BuilderModes.erase(found);
}

Ref<BuilderMode> ToolProvider::GetBuilderMode(std::string_view id)
{
    const auto found = FindBuilderMode(id);
    return found == s_Tools->m_BuilderModes.end() ? nullptr : found->second;
}

void ToolProvider::ClearAllBuilderMode()
{
    const auto all = std::exchange(s_Tools->m_BuilderModes, {});
    for (auto entry = all.rbegin(); entry != all.rend(); ++entry)
        if (entry->second)
            DestroyNow(entry->second->Owner());
}

Ref<BuilderMode> ToolProvider::GetCurrentBuilderMode() { return Cast<BuilderMode>(Board::Current()); }

void ToolProvider::SetCurrentBuilderMode(Ref<BuilderMode> builderMode)
{
    const Ref<BuilderMode> previous = GetCurrentBuilderMode();
    Board::SetCurrent(builderMode);
    if (previous && previous != builderMode)
        previous->CleanUpCallbacks(false);
    if (builderMode && builderMode->GetBuilderCamera())
        builderMode->GetBuilderCamera()->ForceRegisterAudioListener();
}

void ToolProvider::SetCurrentBuilderMode(std::string_view id)
{
    if (const Ref<BuilderMode> builderMode = GetBuilderMode(id))
        SetCurrentBuilderMode(builderMode);
}

bool ToolProvider::IsCurrentBuilderModeDraggingGridObject()
{
    const Ref<BuilderMode> current = GetCurrentBuilderMode();
    return current && current->DraggedGridObjectsCount() > 0;
}

void ToolProvider::UnRegisterObserverFromAllBuilderModes(Ref<IObserver> observer)
{
    for (const auto& [id, builderMode] : s_Tools->m_BuilderModes)
        if (builderMode && builderMode->GetTrainController())
            builderMode->GetTrainController()->UnregisterObserver(observer);
}

Ref<GameUIController> ToolProvider::GetGameUIController() { return s_Tools->m_GameUIController; }
void ToolProvider::SetGameUIController(Ref<GameUIController> controller)
{
    s_Tools->m_GameUIController = controller;
    PlayState::Now().m_Mode = controller ? eGameMode::BUILD_MODE : eGameMode::INTRO_MODE;
    PlayState::Now().m_IsCameraFlying = false;
}

Ref<BuilderScrollItemController> ToolProvider::GetTrayItems()
{
    const Ref<GameUIController> hud = GetGameUIController();
    const Ref<TrayController> tray = hud ? hud->GetTrayController() : nullptr;
    return tray ? tray->ScrollItemController() : nullptr;
}

Ref<MainMenuUIController> ToolProvider::GetMainMenuUIController() { return s_Tools->m_MainMenuUIController; }
void ToolProvider::SetMainMenuUiController(Ref<MainMenuUIController> controller) { s_Tools->m_MainMenuUIController = controller; }

Ref<BuilderModeFtuxController> ToolProvider::GetBuilderModeFtuxController() { return s_Tools->m_BuilderModeFtuxController; }
void ToolProvider::SetBuilderModeFtuxController(Ref<BuilderModeFtuxController> controller)
{
    s_Tools->m_BuilderModeFtuxController = controller;
}

Ref<GridObjectHighlightManager> ToolProvider::GridObjectHighLightManager() { return GridObjectHighlightManager::Current(); }
void ToolProvider::SetGridObjectHighLightManager(Ref<GridObjectHighlightManager> manager)
{
    GridObjectHighlightManager::SetCurrent(manager);
}

Ref<TrackHelper> ToolProvider::GetTrackHelper() { return s_Tools->m_TrackHelper; }
void ToolProvider::SetTrackHelper(Ref<TrackHelper> helper) { s_Tools->m_TrackHelper = helper; }

Ref<StaticUIController> ToolProvider::GetStaticUIController() { return s_Tools->m_StaticUIController; }
void ToolProvider::SetStaticUIController(Ref<StaticUIController> controller) { s_Tools->m_StaticUIController = controller; }

Ref<GridPainter> ToolProvider::GetGridPainter() { return s_Tools->m_GridPainter; }
void ToolProvider::SetGridPainter(Ref<GridPainter> painter)
{
    const Ref<GridPainter> previous = std::exchange(s_Tools->m_GridPainter, painter);
    if (previous && previous != painter)
        previous->CleanUp();
}

void ToolProvider::ResetCurrentTools()
{
    if (const Ref<TrackHelper> helper = std::exchange(s_Tools->m_TrackHelper, {}))
        helper->CleanUp();
    SetGameUIController({});
    if (const Ref<BuilderModeFtuxController> tutorial = std::exchange(s_Tools->m_BuilderModeFtuxController, {}))
        DestroyNow(tutorial->Owner());
}

const std::string& ToolProvider::SelectedBuilderModeId() { return s_Tools->m_SelectedBuilderModeId; }
void ToolProvider::SetSelectedBuilderModeId(std::string id) { s_Tools->m_SelectedBuilderModeId = std::move(id); }

Ref<Camera> ToolProvider::SceneTransitionCamera() { return s_Tools->m_SceneTransitionCamera; }
void ToolProvider::SetSceneTransitionCamera(Ref<Camera> camera) { s_Tools->m_SceneTransitionCamera = camera; }

eAudioListenerType ToolProvider::CurrentAudioListenerType() { return AudioListeners::Current(); }

void ToolProvider::RegisterAudioListener(eAudioListenerType type, Ref<Component> listener) { AudioListeners::Register(type, listener); }
Ref<Component> ToolProvider::GetAudioListener(eAudioListenerType type) { return AudioListeners::Get(type); }
void ToolProvider::SetAudioListener(eAudioListenerType type) { AudioListeners::SetCurrent(type); }
}
