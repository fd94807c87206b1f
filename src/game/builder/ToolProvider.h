#pragma once

#include "game/catalogue/GameEnums.h"
#include "game/grid/board/Board.h"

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
class GridPainter;
class IObserver;
class MainMenuUIController;
class StaticUIController;
class TrackHelper;
class TrayController;
class TrayTabsController;

// Hands the tools of the present screens to each other: who is there registers here, and whoever needs something asks at that
// moment. Any of them can be none. It knows none of them itself, so that they needn't know each other.
class ToolProvider
{
public:
    // Layouts by their ids. Another one that had the id is forgotten.
    static void AddBuilderMode(const std::string& id, Ref<Board> builderMode, bool isCurrentActive);
    static void RemoveBuilderMode(std::string_view id);
    template <class Layout = BuilderMode>
    static Ref<Layout> GetBuilderMode(std::string_view id)
    {
        return Cast<Layout>(FindBoard(id));
    }
    // Destroys all that are registered, with their objects.
    static void ClearAllBuilderMode();

    // The layout that all classes of the game work on. Those that need no more than its board ask for `Board::Current()`.
    template <class Layout = BuilderMode>
    static Ref<Layout> GetCurrentBuilderMode()
    {
        return Cast<Layout>(Board::Current());
    }
    static void SetCurrentBuilderMode(Ref<Board> builderMode) { Board::SetCurrent(builderMode); }
    static void SetCurrentBuilderMode(std::string_view id);
    static bool IsCurrentBuilderModeDraggingGridObject();
    // From the trains of every layout.
    static void UnRegisterObserverFromAllBuilderModes(Ref<IObserver> observer);

    // The controls of the game's screen. With new ones play begins anew, in BUILD_MODE; with none it is over. Tray, mode and the engine
    // that the child drove are forgotten in either case.
    static Ref<GameUIController> GetGameUIController();
    static void SetGameUIController(Ref<GameUIController> controller);
    static Ref<TrayController> GetTrayController();
    // The row of pieces in the tray.
    static Ref<BuilderScrollItemController> GetTrayItems();
    static Ref<TrayTabsController> GetTrayTabsController();
    static void SetTray(Ref<TrayController> tray, Ref<BuilderScrollItemController> items, Ref<TrayTabsController> tabs);
    static Ref<MainMenuUIController> GetMainMenuUIController();
    static void SetMainMenuUiController(Ref<MainMenuUIController> controller);
    static Ref<BuilderModeFtuxController> GetBuilderModeFtuxController();
    static void SetBuilderModeFtuxController(Ref<BuilderModeFtuxController> controller);
    static Ref<TrackHelper> GetTrackHelper();
    static void SetTrackHelper(Ref<TrackHelper> helper);
    static Ref<StaticUIController> GetStaticUIController();
    static void SetStaticUIController(Ref<StaticUIController> controller);
    static Ref<GridPainter> GetGridPainter();
    static void SetGridPainter(Ref<GridPainter> painter);
    // The game scene closes: its controls, its tutorial and its track helper are forgotten, after they have heard of it.
    static void ResetCurrentTools();
    static Event<>& OnReset();

    // The layout that the main menu shows first.
    static const std::string& SelectedBuilderModeId();
    static void SetSelectedBuilderModeId(std::string id);
    // The main menu's camera, on its way into the game scene.
    static Ref<Camera> SceneTransitionCamera();
    static void SetSceneTransitionCamera(Ref<Camera> camera);
    // Of what lies behind the menu and behind the game. None before the first of them.
    static Ref<Material> SharedCameraBackgroundMaterial();
    static void SetSharedCameraBackgroundMaterial(Held<Material> material);

    // The ears of a camera. Only those of the current kind hear.
    static void RegisterAudioListener(eAudioListenerType type, Ref<Component> listener);
    // None when no such camera is there.
    static Ref<Component> GetAudioListener(eAudioListenerType type);
    static void SetAudioListener(eAudioListenerType type);
    static eAudioListenerType CurrentAudioListenerType();

private:
    static Ref<Board> FindBoard(std::string_view id);
};
}
