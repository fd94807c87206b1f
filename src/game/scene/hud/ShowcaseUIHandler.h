#pragma once

#include "core/time/Timer.h"
#include "engine/render/Renderer.h"
#include "engine/tween/Tween.h"
#include "game/catalogue/GameEnums.h"

namespace game
{
class BuilderMode;
class GameUIController;
class GridObject;
class TouchShowCaseBlocker;
class UIButton;
class UIPanel;

// The key that shows the layout from all sides, and while that goes on the one that takes a photo of it.
class ShowcaseUIHandler : public Component
{
    ENGINE_CLASS(ShowcaseUIHandler, Component)

public:
    void Initialize();
    void OnGameModeSwitched(eGameMode newGameMode);
    // Neither key while the prize of a blueprint comes.
    void SetPayoffMode(bool isPayoff);
    void HideAllPanels();
    // 0 while the first key is hidden.
    float AnimationDuration() const;

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    // Seconds of the show until the photo key comes.
    static constexpr float SCREEN_SHOT_TIMER_SHOW_WAIT_TIME = 1;
    static constexpr int PHOTO_RESOLUTION_WIDTH = 2048, PHOTO_RESOLUTION_HEIGHT = 1536;
    // Below the key that brings the layout into the room.
    static constexpr float SHOWCASE_BUTTON_IPAD_NO_AR_Y_OFFSET = -85;

    void PlacePanel();
    bool CanManualTriggerShowcaseMode() const;
    void UpdateShowcasePanel();
    void OnBuilderModeUpdatedWithGridObject(Ref<GridObject>) { UpdateShowcasePanel(); }
    Ref<TouchShowCaseBlocker> TouchShowcaseBlocker() const;

    void OnShowcaseButtonFired();
    void StartShowingScreenshotPanel();
    void StopShowingScreeshotPanel();

    void OnScreenshotButtonFired();
    void TakeScreenshot();
    Routine RenderTexture();
    void AfterRenderTexture();

    Ref<UIPanel> m_ShowcaseButtonPanel;
    Ref<UIButton> m_ShowcaseButton;
    // Where the first key stands, by the shape of the screen.
    Ref<SceneObject> m_IPadAnchor, m_IPhoneAnchor;
    Ref<UIPanel> m_ScreenshotButtonPanel;
    Ref<UIButton> m_ScreenshotButton;
    Ref<Renderer> m_CameraFlashRenderer;

    bool m_IsTakingPicture = false, m_HasInitialized = false;
    // Whether the show is offered is looked at again when the screen has its focus back.
    bool m_IsUpdateDue = false;
    Ref<BuilderMode> m_AttachedBuilderMode;
    Timer m_ScreenshotPanelTimer;
    Tween m_Flash;
};
}
