#pragma once

#include "core/notifications/Notification.h"
#include "core/notifications/SubjectObserver.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "game/builder/tray/TrayState.h"
#include "game/catalogue/PlayState.h"
#include "game/scene/hud/GarbageBin.h"
#include "game/scene/hud/WonItemPopIn.h"
#include "ui/widgets/layout/WhiteScreen.h"

namespace game
{
class Bag;
class BasicTrain;
class BluePrintCompletionCheckMark;
class BuilderTrayLayoutHandler;
class ColorRampBlendHandler;
class Engine;
class GearPanel;
class InterCameraTransitionBehaviour;
class NavigationHandler;
class ReturnPanel;
class ShowcaseUIHandler;
class SkipFtuxPanel;
class TrainButtonsPanelController;
class TrainProjectionController;
class TrainSpeedControlPanel;
class UITouchHandler;
class WhistlePanel;

// The controls of the game's screen, and what the child does in it: build, drive, look.
//
// GameUIController.cpp has how the controls come and what they report, GameUIController.Modes.cpp the ways from one mode to another,
// GameUIController.Driving.cpp those to an engine and back, GameUIController.Payoff.cpp gears, prizes and mishaps.
class GameUIController : public SubjectObserver
{
    ENGINE_CLASS(GameUIController, SubjectObserver)

public:
    // With the new mode. Those that stand lower hear it from PlayState.
    Event<eGameMode>& m_OnModeSwitch = PlayState::Now().m_OnModeSwitch;
    Event<> m_OnInitializationDone;

    // The way in is over. With the tray that comes first; NONE is that of the tracks.
    void Initialize(eGridObjectType displayedId, bool hideTrayOnStart);

    // Modes

    eGameMode GameMode() const { return PlayState::Now().m_Mode; }
    // Without telling anybody.
    void SetGameMode(eGameMode mode) { PlayState::Now().m_Mode = mode; }
    void GotoBuildMode();
    void GoToShowCaseMode();
    void GoFromNavigationModeToBuilderMode();
    // Into the child's own room, and back.
    void GoToARMode();
    void GoToBuilderModeFromARMode();
    // To the main menu, with what it is given.
    void StartTransitionToMainMenu(const Parameters& parameters);
    // Between the board and an engine, or on the way to a show.
    bool IsCameraTransitioning() const { return PlayState::Now().m_IsCameraFlying; }
    void SetCameraTransitioning(bool isTransitioning) { PlayState::Now().m_IsCameraFlying = isTransitioning; }
    // The engine that the child drives; NONE while it builds.
    eEngineId CurrentNavigationModeEngineId() const { return PlayState::Now().m_DrivenEngine; }

    // Controls

    void HideAllPanels();
    // Without what the tutorial doesn't need.
    void SetFtuxUI();
    // Whether a tap on a tab changes the tray.
    bool IsListeningToTrayTabs() const { return TrayState::Now().m_IsListeningToTabs; }
    void SetListeningToTrayTabs(bool isListening) { TrayState::Now().m_IsListeningToTabs = isListening; }
    eGridObjectType CurrentTrayID() const;

    Ref<NavigationHandler> GetNavigationHandler() const { return m_NavigationHandler; }
    Ref<GearPanel> GetGearPanel() const { return m_GearPanel; }
    Ref<TrayController> GetTrayController() const { return m_TrayController; }
    Ref<TrayTabsController> GetTrayTabsController() const { return m_TrayTabsController; }
    Ref<SkipFtuxPanel> GetSkipFtuxPanel() const { return m_SkipFtuxPanel; }
    Ref<ReturnPanel> GetReturnPanel() const { return m_ReturnPanel; }
    Ref<TrainButtonsPanelController> GetTrainButtonsPanelController() const { return m_TrainButtonPanelController; }
    Ref<TrainSpeedControlPanel> GetTrainSpeedControlPanel() const { return m_TrainSpeedControllerPanel; }

    // The bin

    // Carried pieces tell where their finger is, so that the bin knows what hovers over it.
    void OnGridObjectHovered(Vector2 finger, Ref<GridObject> gridObject) { m_GarbageBin.OnGridObjectHovered(finger, gridObject); }
    void OnGridObjectTouchEnded(Vector2, Ref<GridObject> gridObject) { m_GarbageBin.OnGridObjectTouchEnded(gridObject); }
    // Those that wear the colours of the world.
    const std::vector<Ref<ColorRampBlendHandler>>& ColorThemedUIElements() const { return m_ColorThemedUIElements; }
    bool IsGarbageActive() const { return m_GarbageBin.IsActive(); }
    void TriggerGarbageBinRefresh() { m_GarbageBin.Refresh(); }

    // Gears, prizes and mishaps

    // Makes room for a gear that flies into the panel, and gives the room back.
    virtual void TriggerPayoffUI(bool payoffMode);
    // What was won appears in its tray. The object is what the child sees of it; it can be none.
    void PopPayoffItem(const std::string& unlockedItem, Ref<SceneObject> payOffObject);
    // Covers everything but the bag, on the way to the collection. Not in the tutorial.
    void WhitenScreen() const;
    // Dims the world behind the controls, and lights it up again.
    void FadeIn();
    void FadeOut();
    void GoToCollection(const Parameters& parameters = {});
    void SetWhiteScreen(Ref<WhiteScreen> screen) { m_WhiteScreen = screen; }
    // A blueprint is complete: the bag comes, and is taken to the collection.
    void ActivateBag();
    virtual void OnTrainCrash(Ref<BasicTrain> train);

    // Every engine on the board has its portrait.
    void OnTrainRenderTexturesGenerated();

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnFrame() override { m_WonItemPopIn.Update(); }
    void OnDestroy() override;
    void OnAppFocus(bool isFocused) override;

    Ref<GearPanel> m_GearPanel;

private:
    // Seconds that the way to the main menu takes at least.
    static constexpr float DEFAULT_MAIN_MENU_TRANSITION_DURATION = 0.25f;

    void LoadTray(eGridObjectType displayedId, bool hideTrayOnStart);
    void TellInactivity(const char* key) { NotifyObservers(sNotification(key, Ref(this))); }
    void ListenToScreen();
    // The child's hands on the board
    void ListenToBoard();
    void OnShowCase(bool isShown);
    void OnPinchStarted();
    void OnGridObjectAttached(Ref<GridObject> gridObject);
    void OnGridObjectDragged(Ref<GridObject> gridObject);
    void OnGridObjectReleased(Ref<GridObject> gridObject) { OnGridObjectTouchEnded({}, gridObject); }
    void OnGridObjectClicked(Ref<GridObject> gridObject);
    Routine ShowInTray(std::string itemId);
    void OnScreenTouchDown(Vector2 position);
    void OnScreenDragged(Vector2 delta);
    void OnScreenRelease(Vector2 position);

    void OnTabPressed(eGridObjectType tray);
    void OnTrayRefreshed();
    void OnEngineButtonPressed(eEngineId engine);
    void OnReturnPanelPressed();

    // Modes
    void ForgetDrivenEngine();
    void OnModeSwitched();
    void OpenBuildPanels();
    void GotoNavigationMode();
    static void PlayDrivingMusic();
    void OnArrivedAtEngine();
    void OnArrivedAtBoard();
    // From where this camera is to where the other looks from. Trains wait.
    void Fly(Ref<InterCameraTransitionBehaviour> flight, Ref<Camera> from, Ref<Camera> to, const char* sound,
             void (GameUIController::*onArrived)());
    void EndFlight();
    void ShowARPanel();
    void HideARPanel();
    Routine WaitForReturnKey();
    void OnReturnButtonFired();
    float LongestPanelAnimation() const;
    Routine LeaveWithoutGhostPath(float duration);
    void ZoomOut(float duration);
    Routine TransitionToMainMenu();

    // Prizes
    Routine FadeToWhite();
    Tween FadeTo(float alpha, float seconds);
    void OnWhistleBlown();
    Routine LeaveWreck(Ref<BasicTrain> wreck);
    void OnBagMoveDone();
    static Routine TransitionToCollection(Parameters parameters);

    // That of the view.
    Ref<WhiteScreen> m_WhiteScreen;
    Ref<UITouchHandler> m_UITouchHandler;
    Ref<TrainButtonsPanelController> m_TrainButtonPanelController;
    Ref<NavigationHandler> m_NavigationHandler;
    Ref<TrainSpeedControlPanel> m_TrainSpeedControllerPanel;
    Ref<BuilderTrayLayoutHandler> m_BuilderLayoutHandler;
    Ref<ReturnPanel> m_ReturnPanel;
    Ref<SkipFtuxPanel> m_SkipFtuxPanel;
    Ref<TrainProjectionController> m_TrainProjectionController;
    Ref<WhistlePanel> m_WhistlePanel;
    Ref<Camera> m_TransitionCamera;
    Ref<BluePrintCompletionCheckMark> m_BluePrintCheckMark;
    Ref<AudioSource> m_TransitionAudioSource;
    Ref<ShowcaseUIHandler> m_ShowcaseUIHandler;
    Ref<InterCameraTransitionBehaviour> m_GotoNavigationModeCameraBehaviour, m_GotoBuilderModeCameraBehaviour;
    std::vector<Ref<ColorRampBlendHandler>> m_ColorThemedUIElements;
    Ref<Renderer> m_Fader;
    Tween m_FaderTween;

    Ref<TrayController> m_TrayController;
    Ref<TrayTabsController> m_TrayTabsController;
    GarbageBin m_GarbageBin;
    WonItemPopIn m_WonItemPopIn;

    Ref<Engine> m_SelectedBasicTrain;
    // Into the panel; the last one until the bag has taken it along.
    bool m_IsGearComing = false;
    Parameters m_MainMenuParameters;
};
}
