#pragma once

#include "engine/Engine.h"
#include "game/catalogue/GameEnums.h"

namespace engine
{
class Camera;
class Material;
}

namespace game
{
class BuilderMode;
class BuilderModeFtuxController;
class BuilderScrollItemController;
class GameUIController;
class GridObjectHighlightManager;
class GridPainter;
class IObserver;
class MainMenuUIController;
class StaticUIController;
class TrackHelper;

// Hands the tools of the present screens to each other: who is there registers here, and whoever needs something asks at that
// moment. Any of them can be none.
class ToolProvider
{
public:
    // Layouts by their ids. Another one that had the id is forgotten.
    static void AddBuilderMode(const std::string& id, Ref<BuilderMode> builderMode, bool isCurrentActive);
    static void RemoveBuilderMode(std::string_view id);
    static Ref<BuilderMode> GetBuilderMode(std::string_view id);
    // Destroys all that are registered, with their objects.
    static void ClearAllBuilderMode();

    // The layout that all classes of the game work on.
    static Ref<BuilderMode> GetCurrentBuilderMode();
    static void SetCurrentBuilderMode(Ref<BuilderMode> builderMode);
    static void SetCurrentBuilderMode(std::string_view id);
    static bool IsCurrentBuilderModeDraggingGridObject();
    // From the trains of every layout.
    static void UnRegisterObserverFromAllBuilderModes(Ref<IObserver> observer);

    static Ref<GameUIController> GetGameUIController();
    static void SetGameUIController(Ref<GameUIController> controller);
    // The row of pieces in its tray.
    static Ref<BuilderScrollItemController> GetTrayItems();
    static Ref<MainMenuUIController> GetMainMenuUIController();
    static void SetMainMenuUiController(Ref<MainMenuUIController> controller);
    static Ref<BuilderModeFtuxController> GetBuilderModeFtuxController();
    static void SetBuilderModeFtuxController(Ref<BuilderModeFtuxController> controller);
    static Ref<GridObjectHighlightManager> GridObjectHighLightManager();
    static void SetGridObjectHighLightManager(Ref<GridObjectHighlightManager> manager);
    static Ref<TrackHelper> GetTrackHelper();
    static void SetTrackHelper(Ref<TrackHelper> helper);
    static Ref<StaticUIController> GetStaticUIController();
    static void SetStaticUIController(Ref<StaticUIController> controller);
    static Ref<GridPainter> GetGridPainter();
    // One that was there before is cleaned up.
    static void SetGridPainter(Ref<GridPainter> painter);
    // The game scene closes: its controls, its tutorial and its track helper go.
    static void ResetCurrentTools();

    // The layout that the main menu shows first.
    static const std::string& SelectedBuilderModeId();
    static void SetSelectedBuilderModeId(std::string id);
    // The main menu's camera, on its way into the game scene.
    static Ref<Camera> SceneTransitionCamera();
    static void SetSceneTransitionCamera(Ref<Camera> camera);

    // The ears of a camera. Only those of the current kind hear.
    static void RegisterAudioListener(eAudioListenerType type, Ref<Component> listener);
    // None when no such camera is there.
    static Ref<Component> GetAudioListener(eAudioListenerType type);
    static void SetAudioListener(eAudioListenerType type);
    static eAudioListenerType CurrentAudioListenerType();
};
}
