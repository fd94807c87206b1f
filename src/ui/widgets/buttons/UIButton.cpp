/*
 * Turns the steps of a press into sprites, icon movement, sounds and events. A press comes in
 * through the four OnButton methods, which change the looks first and then go through Tell: it
 * sets the state, raises the step's own event, notifies observers and so returns to idle. The
 * fields hold the settings; OnCreate copies them to the touch handler, and the setters write to
 * both.
 */
#include "ui/widgets/buttons/UIButton.h"

#include "audio/AudioManager.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/widgets/sprites/PemboSprite.h"

namespace game
{
ENGINE_FIELDS(UIButton, m_UIButtonID, m_Sprite, m_ButtonUpSpriteName, m_ButtonDownSpriteName, m_ButtonDisableSpriteName, m_IconSprite,
              m_IconEnableSpriteName, m_IconDisableSpriteName, m_IconObject, m_IconObjectDownOffset, m_IsEnabled, m_ButtonFireSFX,
              m_ButtonDownSFX, m_IsPlaySFXOneShot, m_MuteSFX, m_TelemetryEnabled, m_TouchPriority, m_SwallowsTouches, m_UseMultiTouches,
              m_CancelPreviousTouches, m_CancelThreshold)

void UIButton::OnCreate()
{
    m_ButtonCtrl.RegisterTouchComponent(m_TouchPriority);
    TouchHandler& handler = m_ButtonCtrl.GetTouchHandler();
    handler.m_swallowsTouches = m_SwallowsTouches;
    handler.m_HandleMultipleTouch = m_UseMultiTouches;
    handler.m_CancelPreviousTouches = m_CancelPreviousTouches;
    m_ButtonCtrl.m_CancelThreshold = m_CancelThreshold;
}

void UIButton::OnStart()
{
    if (m_IconObject)
        m_IconObjectInitialPosition = m_IconObject->LocalPosition();
    RefreshVisualStartState();
}

void UIButton::OnDestroy()
{
    Super::OnDestroy();
    m_ButtonCtrl.UnregisterTouchComponent();
}

// Settings

void UIButton::SetTouchPriority(eTouchPriority priority) { GetTouchHandler().m_Priority = m_TouchPriority = priority; }
void UIButton::SetSwallowsTouches(bool swallowsTouches) { GetTouchHandler().m_swallowsTouches = m_SwallowsTouches = swallowsTouches; }
void UIButton::SetCancelThreshold(float pixels) { m_ButtonCtrl.m_CancelThreshold = m_CancelThreshold = pixels; }

void UIButton::SetEnabled(bool isEnabled)
{
    m_IsEnabled = isEnabled;
    SwitchSprite(isEnabled ? m_ButtonUpSpriteName : m_ButtonDisableSpriteName);
    SwitchIconSprite(isEnabled ? m_IconEnableSpriteName : m_IconDisableSpriteName);
}

void UIButton::RefreshVisualStartState()
{
    if (!m_Sprite)
        m_Sprite = Owner()->GetBelow<PemboSprite>(true);
    SetEnabled(m_IsEnabled);
}

void UIButton::SwitchSprite(const std::string& name)
{
    if (m_Sprite && !name.empty())
        m_Sprite->SwitchSprite(name);
}

void UIButton::SwitchIconSprite(const std::string& name)
{
    if (m_IconSprite && !name.empty())
        m_IconSprite->SwitchSprite(name);
}

// The steps of a press

bool UIButton::OnButtonDown()
{
    if (!IsActive() || !IsActiveAndEnabled() || !m_IsEnabled)
        return false;
    SwitchSprite(m_ButtonDownSpriteName);
    // Each move of the finger comes here too.
    if (!std::exchange(m_IsPressed, true))
        PlaySound(m_ButtonDownSFX);
    // The offset is added to the place noted in OnStart, not to the present one, so repeated downs
    // sink the icon no further: from y 10 with an offset of -4 it is at 6 each time.
    PlaceIcon(m_IconObjectDownOffset);
    Tell(eButtonState::BUTTON_DOWN, ButtonDownResponse);
    return true;
}

void UIButton::OnButtonUp()
{
    // Lets the down sound play again if the finger comes back.
    m_IsPressed = false;
    SwitchSprite(m_ButtonUpSpriteName);
    PlaceIcon({});
    Tell(eButtonState::BUTTON_UP, ButtonUpResponse);
}

void UIButton::OnButtonFire()
{
    m_IsPressed = false;
    SwitchSprite(m_ButtonUpSpriteName);
    PlaceIcon({});
    PlaySound(m_ButtonFireSFX);
    if (m_TelemetryEnabled)
    {
        // With a context named Shop and an object named Buy this logs Shop.Buy_Tapped; without a
        // context, Buy_Tapped.
        const auto context = PemboTelemetry::CurrentContext();
        PemboTelemetry::LogEvent((context ? context->ContextName() + "." : "") + Owner()->Name() + "_Tapped");
    }
    // Told last, so that a listener that disables the button keeps the disabled picture; switching
    // to the up sprite afterwards would cover it.
    Tell(eButtonState::BUTTON_FIRE, ButtonFiredResponse);
}

void UIButton::OnButtonCancel()
{
    m_IsPressed = false;
    // A disabled button keeps its disabled picture, as when a panel disables it and then cancels
    // the press.
    if (m_IsEnabled)
        SwitchSprite(m_ButtonUpSpriteName);
    PlaceIcon({});
    Tell(eButtonState::BUTTON_CANCEL, ButtonCancelResponse);
}

void UIButton::CancelButton()
{
    GetTouchHandler().m_claimedTouches.clear();
    OnButtonCancel();
}

void UIButton::PlaySound(Ref<AudioClip> clip) const
{
    if (clip && !m_MuteSFX)
        if (const Ref<AudioManager> sounds = AudioManager::Instance())
            sounds->PlayUISFX(clip, m_IsPlaySFXOneShot);
}

void UIButton::PlaceIcon(Vector3 offset)
{
    // Until OnStart has noted the resting place there is nothing to add the offset to, and the
    // icon stays.
    if (m_IconObject && m_IconObjectInitialPosition)
        m_IconObject->SetLocalPosition(*m_IconObjectInitialPosition + offset);
}

// News

void UIButton::Tell(eButtonState state, const Event<>& response)
{
    // Set before the event, so that its listeners can read State(); NotifyObservers then sends the
    // same value and clears it.
    m_ButtonCtrl.m_ButtonState = state;
    response.Raise();
    NotifyObservers();
}

void UIButton::NotifyObservers(const Value& arguments)
{
    if (!arguments.IsEmpty() && !arguments.Is<eButtonState>())
        return Super::NotifyObservers(arguments);
    Super::NotifyObservers(m_ButtonCtrl.m_ButtonState);
    m_ButtonCtrl.m_ButtonState = eButtonState::BUTTON_IDLE;
}

bool UIButton::Tells(Ref<ISubject> subject, const Value& arguments, eButtonState state) const
{
    // The subject is compared first, so the arguments of others, which may hold another type, are
    // not read as a state.
    return subject.Id() == Ref(this).Id() && arguments.Get<eButtonState>() == state;
}
}
