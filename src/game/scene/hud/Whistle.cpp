/*
 * Lets a finger pull the cord between two heights and blows when it gets to the bottom.
 * OnTouchMoved turns finger travel into height, OnTargetReached starts the cooldown and the blow,
 * and OnTouchEnded lets the cord go back. Two flags keep blows apart: one waits for the cord to
 * rise or the finger to lift, the other for the cooldown.
 */
#include "game/scene/hud/Whistle.h"

#include "engine/tween/Motions.h"
#include "game/catalogue/VOController.h"
#include "persistence/saving/SaveManager.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(Whistle, m_MaxYOffset, m_PlaySFX, m_RetractOnTouchEnded, m_KeySprite)

void Whistle::OnCreate()
{
    m_InitialYPosition = Owner()->LocalPosition().y;
    // The offset is negative, so the "max" is the lowest point: a start at 300 with -200 gives
    // 100. OnTouchMoved uses it as the lower bound of its clamp, which needs it to be no higher
    // than the start.
    m_MaxYPosition = m_InitialYPosition + m_MaxYOffset;
    TouchHandler& handler = m_TouchableComponent.GetTouchHandler();
    // A thumb may rest on it that holds the tablet.
    handler.m_HandleMultipleTouch = handler.m_CancelPreviousTouches = true;
    m_CooldownTimer.m_IsHandlingPauseManager = true;
    m_CooldownTimer.m_OnDone = [this]
    {
        m_ReadyToPlay = true;
        ShowKey(false);
    };
}

void Whistle::OnDestroy()
{
    DeactivateWhistle();
    m_RetractTweener.Kill();
}

void Whistle::ActivateWhistle(bool resetPosition)
{
    m_TouchableComponent.RegisterTouchComponent(eTouchPriority::INTERFACE6);
    // Without a reset only the touches come back; height and cooldown stay as they were.
    if (!resetPosition)
        return;
    m_RetractTweener.Kill();
    m_ReadyToPlay = true;
    PlaceAt(m_InitialYPosition);
    ShowKey(false);
}

void Whistle::PlaceAt(float y)
{
    const Vector3 place = Owner()->LocalPosition();
    Owner()->SetLocalPosition({place.x, y, place.z});
}

// Pale until it can blow again.
void Whistle::ShowKey(bool isPressed)
{
    if (const Ref<PemboSprite> cord = Owner()->Get<PemboSprite>())
        cord->SwitchSprite(m_ReadyToPlay ? "WhistleCord" : "WhistleCord_Disable");
    if (m_KeySprite)
        m_KeySprite->SwitchSprite(!m_ReadyToPlay ? "Button_Whistle_Disable" : isPressed ? "Button_Whistle_Down" : "Button_Whistle_Up");
}

bool Whistle::OnTouchBegan(const TouchEvent& event)
{
    // The finger takes over from a cord still on its way up; otherwise both would set the height.
    m_RetractTweener.Kill();
    m_PreviousTouch = event.m_Position;
    ShowKey(true);
    return true;
}

void Whistle::OnTouchMoved(const TouchEvent& event)
{
    // It stays under the finger on screens of any size.
    const Ref<Camera> camera = CameraManager::Instance()->GUICamera();
    const auto heightOf = [&](Vector2 finger) { return camera->ScreenToWorld({finger.x, finger.y, 0}).y; };
    // The exchange hands out the last position and stores the new one, so the pull is just the
    // step since the last move.
    const float pull = heightOf(event.m_Position) - heightOf(std::exchange(m_PreviousTouch, event.m_Position));
    float y = std::clamp(Owner()->LocalPosition().y + pull, m_MaxYPosition, m_InitialYPosition);
    // With a start at 0 and the bottom at -200, the cord snaps down and fires at -190 or lower,
    // and is armed again above -180. Between the two nothing changes, so a trembling finger can't
    // fire twice.
    if (y <= m_MaxYPosition + REACH && !m_HasReachedMaxSinceLastTouch)
    {
        OnTargetReached();
        y = m_MaxYPosition;
    }
    else if (y > m_MaxYPosition + REARM_DISTANCE)
        m_HasReachedMaxSinceLastTouch = false;
    PlaceAt(y);
}

void Whistle::OnTouchEnded(const TouchEvent&)
{
    // Reads the flag before it is cleared below. With retracting switched off, a cord pulled all
    // the way stays down.
    if (m_RetractOnTouchEnded || !m_HasReachedMaxSinceLastTouch)
        Retract();
    m_HasReachedMaxSinceLastTouch = false;
    ShowKey(false);
}

void Whistle::Retract()
{
    m_RetractTweener.Kill();
    m_RetractTweener = MoveLocalTo(Owner(), eAlong::Y, m_InitialYPosition, RETRACT_SPEED).AtSpeed().Ease(eEase::IN_QUAD);
}

void Whistle::OnTargetReached()
{
    // Set even during the cooldown, so a cord held at the bottom doesn't blow by itself when the
    // time is up.
    m_HasReachedMaxSinceLastTouch = true;
    if (!m_ReadyToPlay)
        return;
    m_ReadyToPlay = false;
    m_CooldownTimer.Start();
    ShowKey(true);
    if (m_PlaySFX)
        Blow();
    // Calls a copy, so the callback may replace or clear the member while it runs.
    if (const auto tell = m_OnTargetReached)
        tell();
}

void Whistle::Blow() const
{
    if (!SaveManager::Instance()->Load(WHISTLE_ACTIVATED_KEY, false))
        SaveManager::Instance()->Save(WHISTLE_ACTIVATED_KEY, true);
    m_OnBlown.Raise();
    VOController::PlayWhistleCheerVO();
}
}
