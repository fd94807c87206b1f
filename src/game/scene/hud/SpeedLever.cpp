/*
 * Turns taps and pulls on a lever into a target speed for the trains of the current builder mode.
 * Touches set the finger's state, and a tap or a long enough pull ends in SetSpeedLever, which
 * stores the position, shows it, sets the speed and plays the sounds. UpdateVisualOnly takes the
 * other way: it shows a speed set elsewhere and leaves the trains alone. Both share
 * m_SpeedLeverUp, and m_IsActive decides whether more than that flag may change.
 */
#include "game/scene/hud/SpeedLever.h"

#include "audio/AudioManager.h"
#include "core/time/PauseManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/trains/driving/TrainController.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(SpeedLever, m_SpeedLeverSprite, m_TouchCollider)

namespace
{
constexpr const char *POWER_UP = "QVBX_Nav_PowerUp", *POWER_DOWN = "QVBX_Nav_PowerDown";
}

Ref<TrainController> SpeedLever::Trains()
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    return builderMode ? builderMode->GetTrainController() : nullptr;
}

void SpeedLever::Init()
{
    Deactivate(true);
    TouchHandler& handler = m_TouchComponent.GetTouchHandler();
    // A thumb may rest on it that holds the tablet.
    handler.m_HandleMultipleTouch = handler.m_CancelPreviousTouches = true;
    m_TouchComponent.RegisterTouchComponent(eTouchPriority::INTERFACE6);
}

void SpeedLever::Activate(bool playVO)
{
    m_IsActive = true;
    m_SpeedLeverSprite->GetMeshRenderer()->SetEnabled(true);
    UpdateVisual(playVO);
}

void SpeedLever::Deactivate(bool deactivateRenderer)
{
    // This comes before m_IsActive falls, because SetSpeedLever stops early on an inactive lever
    // and the sprite would keep its old position. Called from Init the lever is not active yet, so
    // at most the flag changes.
    UpdateVisual(false);
    if (deactivateRenderer)
        m_SpeedLeverSprite->GetMeshRenderer()->SetEnabled(false);
    m_NavigationModeDriverHandleIdleTimeCounter = 0;
    m_IsActive = m_IsTouching = m_Dragging = false;
}

void SpeedLever::UpdateVisual(bool playVO)
{
    if (const Ref<TrainController> trains = Trains())
        SetSpeedLever(trains->CurrentSpeed() > 0, playVO);
}

void SpeedLever::SetSpeedLever(bool up, bool playVO)
{
    // The flag is kept even while the lever is inactive; the sprite, the trains, the voice and the
    // sound are left alone then.
    m_SpeedLeverUp = up;
    if (!m_IsActive)
        return;
    ShowPosition();
    if (const Ref<TrainController> trains = Trains())
        trains->SetTargetSpeedWithUIUpdate(up ? TrainController::GO_SPEED : 0);
    if (playVO)
        VOController::PlayVoiceOver(up ? "DRIVE_BTN_GO" : "DRIVE_BTN_STOP");
    PlaySound();
    m_NavigationModeDriverHandleIdleTimeCounter = 0;
}

void SpeedLever::UpdateVisualOnly(bool up)
{
    // A position that is already shown is dropped here, so repeated reports of the same speed do
    // not play the sound again.
    if (!m_IsActive || m_SpeedLeverUp == up)
        return;
    m_SpeedLeverUp = up;
    ShowPosition();
    PlaySound();
}

void SpeedLever::ShowPosition()
{
    const std::string name = m_SpeedLeverUp ? SPEED_LEVER_UP_SPRITE_NAME : SPEED_LEVER_DOWN_SPRITE_NAME;
    m_SpeedLeverSprite->SwitchSprite(m_IsTouching ? name + "_Down" : name);
}

void SpeedLever::PlaySound() const
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    if (!sounds)
        return;
    // Both sounds are stopped first, so that a lever turned over quickly does not play one over
    // the other.
    sounds->StopSFX(POWER_UP);
    sounds->StopSFX(POWER_DOWN);
    sounds->PlaySFX(m_SpeedLeverUp ? POWER_UP : POWER_DOWN);
}

// Fingers

bool SpeedLever::IsTouchInsideCollider(Vector2 touchPosition) const
{
    const Bounds area = m_TouchCollider->WorldBounds();
    const Vector3 point = CameraManager::Instance()->GUICamera()->ScreenToWorld({touchPosition.x, touchPosition.y, area.Centre().z});
    return point.x >= area.m_Min.x && point.x <= area.m_Max.x && point.y >= area.m_Min.y && point.y <= area.m_Max.y;
}

bool SpeedLever::OnTouchBegan(const TouchEvent& event)
{
    // Covered, it still keeps fingers from what lies behind it.
    if (!m_IsActive)
        return true;
    m_IsTouching = true;
    m_Dragging = false;
    // The way that it can go. A quick pull is over in a single step.
    m_DraggingUp = !m_SpeedLeverUp;
    m_LastTouchPosition = event.m_Position;
    ShowPosition();
    return true;
}

void SpeedLever::OnTouchMoved(const TouchEvent& event)
{
    if (!m_IsActive)
        return;
    const bool isInside = IsTouchInsideCollider(event.m_Position);
    if (m_IsTouching && isInside)
        return Follow(event.m_Position);
    if (m_IsTouching == isInside)
        return;
    // It has left the lever, or comes back to it.
    m_IsTouching = isInside;
    // Measuring starts afresh here, so the way a finger went outside the lever does not count
    // towards the next pull.
    m_LastTouchPosition = event.m_Position;
    ShowPosition();
}

void SpeedLever::Follow(Vector2 finger)
{
    // A finger that turns back starts a new pull from where it turned. With the lever down and the
    // finger at y 100, a move to 95 turns the pull downwards; back at 97 it turns up again, and at
    // 107 the 10 pixels are reached and the lever goes up.
    if (m_DraggingUp ? finger.y < m_LastTouchPosition.y : finger.y > m_LastTouchPosition.y)
    {
        m_DraggingUp = !m_DraggingUp;
        m_LastTouchPosition = finger;
    }
    else if (Vector2::Distance(finger, m_LastTouchPosition) >= MOVEMENT_THRESHOLD)
    {
        m_LastTouchPosition = finger;
        // The lever is already where this pull leads. m_Dragging stays false, so the touch may
        // still end as a tap.
        if (m_SpeedLeverUp == m_DraggingUp)
            return;
        m_Dragging = true;
        SetSpeedLever(m_DraggingUp, true);
    }
}

void SpeedLever::OnTouchEnded(const TouchEvent& event)
{
    // Worked out before the flags are cleared below. A pull that has moved the lever is no tap, or
    // letting go would turn it back again.
    const bool isTap =
        m_IsTouching && !m_Dragging && event.m_Phase == eTouchPhase::ENDED && m_TouchComponent.GetTouchHandler().HasOnlySlipped(event);
    m_IsTouching = m_Dragging = false;
    if (!m_IsActive)
        return;
    if (isTap)
        SetSpeedLever(!m_SpeedLeverUp, true);
    else
        ShowPosition();
}

// A child that only rides along is told once what the lever is for.
void SpeedLever::OnFrame()
{
    if (PlayState::Now().m_Mode != eGameMode::NAVIGATION_MODE || !ToolProvider::GetBuilderModeFtuxController() || IsTutorialStepActive() ||
        PauseManager::IsPaused())
        return;
    m_NavigationModeDriverHandleIdleTimeCounter += FrameTime();
    // The counter is not reset while another voice speaks, so the hint comes as soon as it is
    // quiet.
    if (!m_SpeedLeverUp || m_NavigationModeDriverHandleIdleTimeCounter < HINT_DELAY || VOController::IsPlaying() ||
        VOController::HasFTUXDriverHandleAPlayedThisSession())
        return;
    VOController::PlayVoiceOver("FTUX_DRIVER_HANDLE_A");
    VOController::SetHasFTUXDriverHandleAPlayedThisSession(true);
}
}
