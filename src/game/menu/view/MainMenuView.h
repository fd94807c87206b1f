#pragma once

#include "core/time/Timer.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "ui/flow/View.h"
#include "ui/widgets/layout/WhiteScreen.h"

namespace game
{
class BuilderMode;
class BuilderModeTrayController;
class BuilderTrayHighlights;
class FtuxChuffoBehaviour;
class MainMenuBackgroundHandler;
class MainMenuIntroBehaviour;
class MainMenuMarketing;
class MainMenuUIController;
class RoomEnvironmentHandler;
class UIButton;

// A room with the child's own layouts on tables, and a booklet for each world that can be rebuilt. One swipe leads to the next
// table; the camera flies into the layout in the middle, and back out of it.
//
// MainMenuView.cpp has how it opens, MainMenuView.Selection.cpp what happens at the tables, MainMenuView.Transitions.cpp the ways out and
// back.
class MainMenuView : public View
{
    ENGINE_CLASS(MainMenuView, View)

public:
    // The middle table counts as moved when it is further away from the middle, in units of the controls.
    static constexpr float SELECTED_ITEM_TO_CENTER_THRESHOLD = 30;

    // Where the next layout is loaded, out of sight: 0 to 9, in turn.
    static int LoadingPositionIndex();
    static void SetLoadingPositionIndex(int index);

    // A table has come to rest in the middle, after it was moved.
    Event<std::string> m_OnScrollerSnapped;

    Ref<Camera> MainMenuCamera() const { return m_PerspectiveCamera; }
    Ref<game::BuilderModeTrayController> GetBuilderModeTrayController() const { return m_BuilderModeTrayScrollController; }
    Ref<game::RoomEnvironmentHandler> GetRoomEnvironmentHandler() const { return m_RoomEnvironmentHandler; }

    bool InitialLoadingState() const override { return IsComingFromLaunch(); }
    void OnViewLoaded(const Parameters& parameters) override;
    void GainFocus(const Parameters& parameters) override;

    // A link from outside, such as "pembo://SELECT_MAIN_MENU_PACK/COUNTRYSIDE", opens the menu at the first booklet of that world. Throws
    // std::invalid_argument for one that there isn't.
    static void SelectPack(const std::string& pack);
    // Flies into a layout, which must stand on the middle table. Without one, that of the child's own is meant.
    void TransitionToGameScene(bool isFTUX, Ref<BuilderMode> layout = {});

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    void OnViewOpened() override;
    void OnFocusGain() override;
    void OnFocusLost() override;
    void StartClosingSequence() override;
    void OnViewClosed() override;

private:
    // The booklet that the menu is to open at, told once. Empty when no link has asked for one.
    static std::string TakeLinkedBooklet();
    static constexpr float SNAPPED_WAIT_TIME = 0.15f;
    static constexpr float MAIN_MENU_INACTIVE_HINT_TIME = 20;

    // Where the child was when it left for the settings or the collection. Empty when it didn't.
    static std::string& LastTrayLocation();
    static bool IsComingFromLaunch();
    static bool IsComingFrom(std::string_view viewKey);

    // Opening

    void Initialize(bool callPreLoadScene);
    void PreLoadScene();
    Routine PreLoadSceneRoutine();
    void SelectFirst();
    void GuideAfterTutorial();
    void ScrollToGuidance();
    void ShowItem(const std::string& id);
    void ShowPanels(bool isBookletAndAlreadyOpened = false);
    void VerifyRoomSetup();
    static void PlayMenuMusic();

    // At the tables

    void OnScrolling(const std::string& itemId, float distance);
    void OnSettled(std::string itemId);
    void OnSnappedTimerDone();
    void CancelSettling();
    void ExplainOnce(const std::string& itemId) const;
    void ActivateBuilderTrayHighlight();
    void StartInactiveTimer(float seconds);
    void OnInactiveHintTimerDone();
    void EnableTouchController() { SetTouchController(true); }
    void DisableTouchController() { SetTouchController(false); }
    void SetTouchController(bool isEnabled);
    Routine DeletionTriggered();
    void OnHubButtonTapped();
    void OnHubButtonFinished();

    // Ways out and back

    // Not while the tables move, or while another screen comes.
    bool CanLeave() const;
    void OnPlayButtonFired();
    void OnNewGridButtonFired();
    void OnSettingsButtonFired();
    void OnCollectionButtonFired();
    Routine GoToCollection();
    Routine EnterLayout(Ref<BuilderMode> layout, bool isFTUX);
    void StayHere();
    void HandOver(Ref<BuilderMode> layout);
    // The layout that the child has just played; none when it comes from elsewhere.
    static Ref<BuilderMode> FindPlayedLayout();
    void ReturnFrom(Ref<BuilderMode> layout);
    Routine CameraSetup();
    void OnIntroSequenceEnded();

    Ref<Camera> m_PerspectiveCamera;
    Ref<MainMenuUIController> m_MainMenuUIController;
    Ref<game::BuilderModeTrayController> m_BuilderModeTrayScrollController;
    Ref<WhiteScreen> m_WhiteScreen;
    Ref<Light> m_DirectionalLight;
    Ref<UIButton> m_SettingsButton;
    Ref<SceneObject> m_SettingsButtonVisuals;
    Ref<SceneObject> m_MainMenuBackgroundContainer;
    Ref<MainMenuIntroBehaviour> m_MainMenuIntroBehaviour;
    Ref<MainMenuBackgroundHandler> m_MainMenuBackgroundHandler;
    Ref<FtuxChuffoBehaviour> m_FtuxChuffoBehaviour;

    Ref<MainMenuMarketing> m_Marketing;
    Ref<game::RoomEnvironmentHandler> m_RoomEnvironmentHandler;
    Ref<BuilderTrayHighlights> m_BuilderTrayHighlights;
    // The booklet that the menu is asked to open at.
    std::string m_SelectedBookletId;

    // A scroll has begun and not come to rest; the table at which it began.
    bool m_StartScrolling = false;
    std::string m_InitialSelectedItemIdOnScrolling;
    std::string m_SnappedBuilderId;
    Timer m_OnSnappedTimer{SNAPPED_WAIT_TIME}, m_MainMenuInactiveTimer{MAIN_MENU_INACTIVE_HINT_TIME};
    // Behind other screens, the world rests.
    Timer m_DeactivatePerspectiveCameraTimer, m_DeactivateBuilderModeTrayScrollController;

    // The child comes back from it.
    Ref<BuilderMode> m_CachedFromTransitionBuilderMode;
    bool m_HubButtonFired = false;
    // Parents are being asked for their age.
    bool m_SettingsButtonFired = false;
    // The camera is on its way into a layout, or the keys make way for the collection.
    bool m_IsLeaving = false;
};
}
