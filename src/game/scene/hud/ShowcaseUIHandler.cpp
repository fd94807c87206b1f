/*
 * Offers the button that starts a show and, during the show, the one that takes a photo. Events
 * from painter, gears, board and game mode lead to UpdateShowcasePanel or OnGameModeSwitched,
 * which decide what is visible. A photo runs from the button through the flash to a routine that
 * renders the picture and opens its frame. m_IsTakingPicture spans that whole way, and
 * AfterRenderTexture ends it on each path that the routine finishes.
 */
#include "game/scene/hud/ShowcaseUIHandler.h"

#include "audio/PlaySound.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "core/files/ImageManager.h"
#include "core/time/StoppableRoutine.h"
#include "engine/base/Angles.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/camera/TouchShowCaseBlocker.h"
#include "game/builder/painter/GridPainter.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/room/ARController.h"
#include "game/stunts/gears/GearSpawner.h"
#include "ui/flow/FlowManager.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(ShowcaseUIHandler, m_ShowcaseButtonPanel, m_ShowcaseButton, m_IPadAnchor, m_IPhoneAnchor, m_ScreenshotButtonPanel,
              m_ScreenshotButton, m_CameraFlashRenderer)

namespace
{
// A photo of this shape is less wide than most screens, and must not cut off what the child has seen at the sides.
float FieldOfViewForPhoto(const Camera& camera, float shape)
{
    // Widens the vertical angle by as much as the photo is narrower. A 16:9 screen with 60 degrees
    // and a 4:3 photo give a factor of 1.33, so tan 30 = 0.577 becomes 0.770 and the angle about
    // 75 degrees. When the screen is the narrower one, the factor stays 1 and the angle unchanged.
    return 2 * ToDegrees(std::atan(std::tan(ToRadians(camera.FieldOfView()) / 2) * std::max(camera.Aspect() / shape, 1.0f)));
}
}

void ShowcaseUIHandler::Initialize()
{
    // A second run would add the listeners again, shift the button once more and flip the hidden
    // side back.
    if (std::exchange(m_HasInitialized, true))
        return;
    PlacePanel();
    if (const Ref<GridPainter> painter = ToolProvider::GetGridPainter())
    {
        painter->m_OnPaintingStarted.Add(this, &ShowcaseUIHandler::UpdateShowcasePanel);
        painter->m_OnPaintingStopped.Add(this, &ShowcaseUIHandler::UpdateShowcasePanel);
    }
    // The builder mode must exist by now: unlike the painter, it is used without a check.
    m_AttachedBuilderMode = ToolProvider::GetCurrentBuilderMode();
    m_AttachedBuilderMode->GetGearSpawner()->m_OnGearSpawn.Add(this, &ShowcaseUIHandler::UpdateShowcasePanel);
    m_AttachedBuilderMode->GetGearSpawner()->m_OnGearSpawned.Add(this, &ShowcaseUIHandler::UpdateShowcasePanel);
    m_AttachedBuilderMode->m_OnGridObjectAttached.Add(this, &ShowcaseUIHandler::OnBuilderModeUpdatedWithGridObject);
    m_AttachedBuilderMode->m_OnGridObjectRemoved.Add(this, &ShowcaseUIHandler::OnBuilderModeUpdatedWithGridObject);
    PlayState::Now().m_OnModeSwitch.Add(this, &ShowcaseUIHandler::OnGameModeSwitched);
    m_ShowcaseButton->ButtonFiredResponse.Add(this, &ShowcaseUIHandler::OnShowcaseButtonFired);
    m_ScreenshotButton->ButtonFiredResponse.Add(this, &ShowcaseUIHandler::OnScreenshotButtonFired);
    m_ScreenshotPanelTimer.m_IsHandlingPauseManager = true;
    m_CameraFlashRenderer->OwnMaterial()->SetAlpha(0);
    // No event has come yet, so the first state of the button is worked out here.
    UpdateShowcasePanel();
}

// Phones have the way back beside it, and it leaves to that side.
void ShowcaseUIHandler::PlacePanel()
{
    const bool isTablet = Global::Device::HasTabletLayout();
    const Ref<SceneObject> anchor = isTablet ? m_IPadAnchor : m_IPhoneAnchor, panel = m_ShowcaseButtonPanel->Owner();
    if (isTablet && ARController::Instance()->IsSupported())
        m_ShowcaseButton->Owner()->SetLocalPosition(m_ShowcaseButton->Owner()->LocalPosition() +
                                                    Vector3{0, SHOWCASE_BUTTON_IPAD_NO_AR_Y_OFFSET, 0});
    panel->AttachKeepingLocal(anchor);
    ResetLocalValues(panel);
    // Mirrors the way out: a panel that hides 200 to the right now hides 200 to the left.
    if (!isTablet)
        m_ShowcaseButtonPanel->m_HiddenPositionDiff.x *= -1;
    // Anchor and direction have changed, so a hidden panel is put at its new hidden place without
    // an animation.
    if (m_ShowcaseButtonPanel->IsHidden())
        m_ShowcaseButtonPanel->HideImmediate(false);
}

void ShowcaseUIHandler::OnDestroy() { m_Flash.Kill(); }

// The show

bool ShowcaseUIHandler::CanManualTriggerShowcaseMode() const
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    // The order matters at the start, where each test guards the access in the next. The result
    // serves both to offer the button and to check a press on it.
    return builderMode && builderMode->GetBuilderCamera() && builderMode->GetBuilderCamera()->CanGoToShowCaseMode() &&
           PlayState::Now().m_Mode == eGameMode::BUILD_MODE && !IsTutorialStepActive() &&
           !*Global::FTUXData::FTUX_FINISHED_THIS_GAME_SESSION && !FlowManager::Instance()->IsBusy() &&
           !Global::GearPayoffHelper::IsPlayingGearCollectionSequence();
}

void ShowcaseUIHandler::OnFrame()
{
    m_ScreenshotPanelTimer.Update();
    // Updates that came while a card was open are made up for here, once the game scene is open
    // again and no change of screen is under way.
    if (m_IsUpdateDue && IsGameSceneOpen() && !FlowManager::Instance()->IsBusy())
        UpdateShowcasePanel();
}

void ShowcaseUIHandler::UpdateShowcasePanel()
{
    // A card lets go of what the child carries, and there is no show below it.
    m_IsUpdateDue = !IsGameSceneOpen() || FlowManager::Instance()->IsBusy();
    const bool isOffered = CanManualTriggerShowcaseMode();
    // Equal values mean that the panel is in the wrong state: offered but hidden, or not offered
    // but visible. Otherwise it is left alone, and no animation starts again.
    if (isOffered == m_ShowcaseButtonPanel->IsHidden())
        m_ShowcaseButtonPanel->Toggle(isOffered);
}

void ShowcaseUIHandler::OnGameModeSwitched(eGameMode newGameMode)
{
    if (newGameMode == eGameMode::BUILD_MODE)
        UpdateShowcasePanel();
    else
        m_ShowcaseButtonPanel->Hide();
    if (newGameMode == eGameMode::NAVIGATION_MODE && m_AttachedBuilderMode)
        m_AttachedBuilderMode->GetBuilderCamera()->ForceStopShowcase();
    // A show that celebrates a blueprint gets no photo button. Every other change of mode also
    // stops the timer, so a late one can't bring the button up outside the show.
    if (newGameMode == eGameMode::SHOW_CASE_MODE && !PlayState::Now().m_IsBlueprintCelebrated)
        StartShowingScreenshotPanel();
    else
        StopShowingScreeshotPanel();
}

void ShowcaseUIHandler::SetPayoffMode(bool isPayoff)
{
    // The end of the payoff replays the current mode, so the panels return by the same rules as
    // after a switch. In a show the photo button therefore waits for its timer again.
    if (isPayoff)
        HideAllPanels();
    else
        OnGameModeSwitched(PlayState::Now().m_Mode);
}

void ShowcaseUIHandler::HideAllPanels()
{
    m_ShowcaseButtonPanel->Hide();
    m_ScreenshotButtonPanel->Hide();
}

float ShowcaseUIHandler::AnimationDuration() const
{
    // A hidden panel has no way out left to wait for.
    return m_ShowcaseButtonPanel->IsHidden() ? 0 : m_ShowcaseButtonPanel->m_AnimationDuration;
}

void ShowcaseUIHandler::OnShowcaseButtonFired()
{
    // Conditions may have changed since the button was offered. A piece in the hand merely makes
    // the press count for nothing; it doesn't take the button away.
    if (!CanManualTriggerShowcaseMode() || ToolProvider::IsCurrentBuilderModeDraggingGridObject())
        return;
    InGameTelemetry::OnShowCaseModeEntered();
    ToolProvider::GetCurrentBuilderMode()->GetBuilderCamera()->GoToShowCaseMode();
}

Ref<TouchShowCaseBlocker> ShowcaseUIHandler::TouchShowcaseBlocker() const
{
    // Null without a builder mode or its camera, which both callers check.
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    return builderMode && builderMode->GetBuilderCamera() ? builderMode->GetBuilderCamera()->TouchShowcaseBlocker() : nullptr;
}

// The photo

void ShowcaseUIHandler::StartShowingScreenshotPanel()
{
    m_ScreenshotPanelTimer.m_OnDone = [this] { m_ScreenshotButtonPanel->Show(); };
    m_ScreenshotPanelTimer.Start(SCREEN_SHOT_TIMER_SHOW_WAIT_TIME);
}

void ShowcaseUIHandler::StopShowingScreeshotPanel()
{
    // The timer is stopped as well, or it would show the panel again after this.
    m_ScreenshotPanelTimer.Stop();
    m_ScreenshotButtonPanel->Hide();
}

void ShowcaseUIHandler::OnScreenshotButtonFired()
{
    // Taps during the flash or while the photo is looked at are ignored, since the flag stays set
    // until AfterRenderTexture.
    if (m_IsTakingPicture || m_ScreenshotButtonPanel->IsHidden())
        return;
    m_IsTakingPicture = true;
    // Silenced for the length of the photo; AfterRenderTexture turns it on again.
    if (const Ref<TouchShowCaseBlocker> blocker = TouchShowcaseBlocker())
        blocker->SetSendEvent(false);
    PlaySound("QVBX_Photo_Flash");
    VOController::PlayVOAsSFX("TAKE_SCREENSHOT_CHEER_RANDOM");
    InGameTelemetry::OnPictureTaken();
    m_Flash.Kill();
    // Two loops of 0.25 seconds take the flash from clear to full and back. TakeScreenshot follows
    // after half a second, when the flash is transparent again.
    m_Flash = FadeTo(m_CameraFlashRenderer->OwnMaterial(), 1, 0.25f)
                  .Ease(eEase::IN_OUT_EXPO)
                  .Loops(2, eLoop::YOYO)
                  .OnComplete(this, &ShowcaseUIHandler::TakeScreenshot);
    // The back key does nothing until the routine releases it under the same name, just before the
    // photo frame is opened.
    FlowManager::HoldBackKey("photo", this, [] {});
}

void ShowcaseUIHandler::TakeScreenshot()
{
    m_ScreenshotButtonPanel->Hide();
    StartStoppableRoutine(this, RenderTexture());
}

Routine ShowcaseUIHandler::RenderTexture()
{
    co_yield EndOfFrame();
    const Ref<Camera> camera = ToolProvider::GetCurrentBuilderMode()->GetBuilderCamera()->GetCamera();
    const float seen = camera->FieldOfView();
    // The wider angle lasts for this one rendering. It is put back before the next yield, so the
    // child doesn't see the view jump.
    camera->SetFieldOfView(FieldOfViewForPhoto(*camera, float(PHOTO_RESOLUTION_WIDTH) / PHOTO_RESOLUTION_HEIGHT));
    const Held<Texture> photo = ImageManager::RenderToTexture(camera, PHOTO_RESOLUTION_WIDTH, PHOTO_RESOLUTION_HEIGHT);
    camera->SetFieldOfView(seen);
    const std::function<void(bool)> onPhotoSeen = [self = Ref(this)](bool)
    {
        // The photo frame may call back after this handler is gone.
        if (self)
            self->AfterRenderTexture();
    };
    co_yield EndOfFrame();
    FlowManager::ReleaseBackKey("photo");
    // If the frame can't be opened, nobody will call back, so the photo is ended here.
    if (!FlowManager::Instance()->TriggerAction(GameConstants::GO_TO_PHOTOFRAME_POPUP,
                                                {{"PHOTOFRAME_CALLBACK", onPhotoSeen}, {"PHOTOFRAME_TEXTURE", photo}}))
    {
        AfterRenderTexture();
        co_return;
    }
    // A frame that was closed without a word is seen too.
    co_yield Until([] { return !IsGameSceneOpen(); });
    // The wait above for the scene to be covered is needed first: without it this one would be
    // over at once, before the frame has opened.
    co_yield Until([] { return IsGameSceneOpen(); });
    // The flag is already cleared if the callback came, so the photo isn't ended a second time.
    if (m_IsTakingPicture)
        AfterRenderTexture();
}

void ShowcaseUIHandler::AfterRenderTexture()
{
    m_IsTakingPicture = false;
    // The show may have ended while the photo was looked at, and then the button stays hidden.
    if (PlayState::Now().m_Mode == eGameMode::SHOW_CASE_MODE)
        m_ScreenshotButtonPanel->Show();
    if (const Ref<TouchShowCaseBlocker> blocker = TouchShowcaseBlocker())
        blocker->SetSendEvent(true);
}
}
