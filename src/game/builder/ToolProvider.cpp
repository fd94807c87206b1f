/*
 * Keeps one shared record of the tools that the screens have at present, and reads and writes it
 * through static calls. Layouts stand in a list by id, and adding, finding and removing them go
 * through the same search. Which layout is current is kept by Board, and the ears of the cameras
 * by AudioListeners; calls about them are passed on. Setting the game's controls also empties the
 * tray and starts the play state anew, so the tray has to be set after them. ResetCurrentTools
 * tells its listeners first and forgets afterwards.
 */
#include "game/builder/ToolProvider.h"

#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/TrayState.h"
#include "game/catalogue/PlayState.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
namespace
{
struct sTools
{
    // In the order in which they were registered.
    std::vector<std::pair<std::string, Ref<Board>>> m_BuilderModes;
    Ref<GameUIController> m_GameUIController;
    Ref<TrayController> m_TrayController;
    Ref<BuilderScrollItemController> m_TrayItems;
    Ref<TrayTabsController> m_TrayTabs;
    Ref<MainMenuUIController> m_MainMenuUIController;
    Ref<BuilderModeFtuxController> m_BuilderModeFtuxController;
    Ref<TrackHelper> m_TrackHelper;
    Ref<StaticUIController> m_StaticUIController;
    Ref<GridPainter> m_GridPainter;

    Event<> m_OnReset;

    std::string m_SelectedBuilderModeId;
    Ref<Camera> m_SceneTransitionCamera;
    // The one entry that is Held rather than a Ref; its setter takes it over by move.
    Held<Material> m_SharedCameraBackgroundMaterial;
};
PerRun<sTools> s_Tools;

// Gives the end of the list when no layout has the id. The result is good only until the list next
// grows or shrinks. Comparing through a string_view avoids a copy of each id.
auto FindBuilderMode(std::string_view id)
{
    return std::ranges::find(s_Tools->m_BuilderModes, id, [](const auto& entry) -> std::string_view { return entry.first; });
}
}

void ToolProvider::AddBuilderMode(const std::string& id, Ref<Board> builderMode, bool isCurrentActive)
{
    // The same board under its old id keeps its place. Another one goes to the end: with A, B, C
    // registered, a new board for A leaves B, C, A. No board under an unknown id equals the none
    // that FindBoard gives, so no entry is made.
    if (FindBoard(id) != builderMode)
    {
        RemoveBuilderMode(id);
        s_Tools->m_BuilderModes.emplace_back(id, builderMode);
    }
    // Also done for a board that was registered already, so adding it again can make it current.
    if (isCurrentActive)
        SetCurrentBuilderMode(builderMode);
}

void ToolProvider::RemoveBuilderMode(std::string_view id)
{
    // Only the entry goes. The layout's object lives on, and if it is the current one it stays so.
    const auto found = FindBuilderMode(id);
    if (found != s_Tools->m_BuilderModes.end())
        s_Tools->m_BuilderModes.erase(found);
}

// None can mean that the id is unknown or that its entry holds no board.
Ref<Board> ToolProvider::FindBoard(std::string_view id)
{
    const auto found = FindBuilderMode(id);
    return found == s_Tools->m_BuilderModes.end() ? nullptr : found->second;
}

void ToolProvider::ClearAllBuilderMode()
{
    // The list is emptied before anything is destroyed. A layout that removes itself while it is
    // being destroyed then finds no entry, and can't upset the loop, which runs over its own copy.
    const auto all = std::exchange(s_Tools->m_BuilderModes, {});
    // The last one registered goes first.
    for (auto entry = all.rbegin(); entry != all.rend(); ++entry)
        if (entry->second)
            DestroyNow(entry->second->Owner());
}

void ToolProvider::SetCurrentBuilderMode(std::string_view id)
{
    // An unknown id leaves the current layout as it is; passing no board to the other overload
    // would clear it.
    if (const Ref<Board> builderMode = FindBoard(id))
        SetCurrentBuilderMode(builderMode);
}

bool ToolProvider::IsCurrentBuilderModeDraggingGridObject()
{
    const Ref<Board> current = Board::Current();
    // What the hand of a hint carries is not the child's.
    const int shown = GetTrayItems() && GetTrayItems()->HintGridObject() ? 1 : 0;
    // With one piece in the child's hand and one in the hint's, 2 > 1 is true; with the hint's
    // alone, 1 > 1 is false. Without a current layout the answer is false.
    return current && current->DraggedGridObjectsCount() > shown;
}

void ToolProvider::UnRegisterObserverFromAllBuilderModes(Ref<IObserver> observer)
{
    // Layouts that have no TrainController are passed over.
    for (const auto& [id, builderMode] : s_Tools->m_BuilderModes)
        if (const Ref<TrainController> trains = Board::PartOf<TrainController>(builderMode))
            trains->UnregisterObserver(observer);
}

Ref<GameUIController> ToolProvider::GetGameUIController() { return s_Tools->m_GameUIController; }
void ToolProvider::SetGameUIController(Ref<GameUIController> controller)
{
    s_Tools->m_GameUIController = controller;
    SetTray({}, {}, {});
    // Replaces the whole state, so the flag for the tabs has to be written after it, or it would
    // be lost.
    TrayState::Now() = {};
    TrayState::Now().m_IsListeningToTabs = bool(controller);
    PlayState::Now().m_Mode = controller ? eGameMode::BUILD_MODE : eGameMode::INTRO_MODE;
    PlayState::Now().m_IsCameraFlying = false;
    PlayState::Now().m_DrivenEngine = eEngineId::NONE;
}

Ref<TrayController> ToolProvider::GetTrayController() { return s_Tools->m_TrayController; }
Ref<BuilderScrollItemController> ToolProvider::GetTrayItems() { return s_Tools->m_TrayItems; }
Ref<TrayTabsController> ToolProvider::GetTrayTabsController() { return s_Tools->m_TrayTabs; }
void ToolProvider::SetTray(Ref<TrayController> tray, Ref<BuilderScrollItemController> items, Ref<TrayTabsController> tabs)
{
    s_Tools->m_TrayController = tray;
    s_Tools->m_TrayItems = items;
    s_Tools->m_TrayTabs = tabs;
}

Ref<MainMenuUIController> ToolProvider::GetMainMenuUIController() { return s_Tools->m_MainMenuUIController; }
void ToolProvider::SetMainMenuUiController(Ref<MainMenuUIController> controller) { s_Tools->m_MainMenuUIController = controller; }

Ref<BuilderModeFtuxController> ToolProvider::GetBuilderModeFtuxController() { return s_Tools->m_BuilderModeFtuxController; }
void ToolProvider::SetBuilderModeFtuxController(Ref<BuilderModeFtuxController> controller)
{
    s_Tools->m_BuilderModeFtuxController = controller;
}

Ref<TrackHelper> ToolProvider::GetTrackHelper() { return s_Tools->m_TrackHelper; }
void ToolProvider::SetTrackHelper(Ref<TrackHelper> helper) { s_Tools->m_TrackHelper = helper; }

Ref<StaticUIController> ToolProvider::GetStaticUIController() { return s_Tools->m_StaticUIController; }
void ToolProvider::SetStaticUIController(Ref<StaticUIController> controller) { s_Tools->m_StaticUIController = controller; }

Ref<GridPainter> ToolProvider::GetGridPainter() { return s_Tools->m_GridPainter; }
void ToolProvider::SetGridPainter(Ref<GridPainter> painter) { s_Tools->m_GridPainter = painter; }

Event<>& ToolProvider::OnReset() { return s_Tools->m_OnReset; }
void ToolProvider::ResetCurrentTools()
{
    // Comes first so that listeners can still ask for the tools that the next lines forget.
    s_Tools->m_OnReset.Raise();
    SetTrackHelper({});
    // This also empties the tray and puts the play state into INTRO_MODE. The main menu's
    // controls, the static ones, the grid painter and the layouts remain.
    SetGameUIController({});
    SetBuilderModeFtuxController({});
}

// Refers to the stored string itself, which changes with the next SetSelectedBuilderModeId.
// Whoever needs the old id after that has to copy it.
const std::string& ToolProvider::SelectedBuilderModeId() { return s_Tools->m_SelectedBuilderModeId; }
void ToolProvider::SetSelectedBuilderModeId(std::string id) { s_Tools->m_SelectedBuilderModeId = std::move(id); }

Ref<Camera> ToolProvider::SceneTransitionCamera() { return s_Tools->m_SceneTransitionCamera; }
void ToolProvider::SetSceneTransitionCamera(Ref<Camera> camera) { s_Tools->m_SceneTransitionCamera = camera; }

Ref<Material> ToolProvider::SharedCameraBackgroundMaterial() { return s_Tools->m_SharedCameraBackgroundMaterial; }
void ToolProvider::SetSharedCameraBackgroundMaterial(Held<Material> material)
{
    s_Tools->m_SharedCameraBackgroundMaterial = std::move(material);
}

eAudioListenerType ToolProvider::CurrentAudioListenerType() { return AudioListeners::Current(); }

void ToolProvider::RegisterAudioListener(eAudioListenerType type, Ref<Component> listener) { AudioListeners::Register(type, listener); }
Ref<Component> ToolProvider::GetAudioListener(eAudioListenerType type) { return AudioListeners::Get(type); }
void ToolProvider::SetAudioListener(eAudioListenerType type) { AudioListeners::SetCurrent(type); }
}
