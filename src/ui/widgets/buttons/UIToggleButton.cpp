/*
 * Keeps an on or off state that each fire flips, and shows it by a clip or by sprites. SetButtonOn
 * changes the state: it initializes the button if needed, stores the state and shows its look.
 * While pressed, a button that is off may borrow the look of on without changing the state. Each
 * step ends in Tell, which notifies observers and returns the control to idle.
 */
#include "ui/widgets/buttons/UIToggleButton.h"

#include "audio/AudioManager.h"
#include "ui/widgets/sprites/PemboAnimatedSprite.h"

namespace game
{
ENGINE_FIELDS(UIToggleButton, m_UIButtonID, m_ButtonFireSFX, m_ButtonIsDownSFX, m_ButtonOnAnimationId, m_ButtonOffAnimationId,
              m_ButtonOnSpriteName, m_ButtonOffSpriteName, m_TouchPriority, m_SwallowsTouches, m_UseMultiTouches, m_ButtonOn, m_Sprite,
              m_IconSprite, m_ButtonOnIconSpriteName, m_ButtonOffIconSpriteName, m_UseButtonPressState, m_SwitchIconOnButtonPress)

struct UIToggleButton::sLook
{
    int m_AnimationId;
    // These refer to the button's own strings, so a look is for use at once and must not outlive
    // the button.
    const std::string& m_SpriteName;
    const std::string& m_IconSpriteName;
};

UIToggleButton::sLook UIToggleButton::Look(bool isOn) const
{
    return isOn ? sLook{m_ButtonOnAnimationId, m_ButtonOnSpriteName, m_ButtonOnIconSpriteName}
                : sLook{m_ButtonOffAnimationId, m_ButtonOffSpriteName, m_ButtonOffIconSpriteName};
}

void UIToggleButton::Initialize()
{
    if (std::exchange(m_Initialized, true))
        return;
    m_ButtonCtrl.RegisterTouchComponent(m_TouchPriority);
    TouchHandler& handler = m_ButtonCtrl.GetTouchHandler();
    handler.m_swallowsTouches = m_SwallowsTouches;
    handler.m_HandleMultipleTouch = m_UseMultiTouches;
    // A thumb may rest on it that holds the tablet.
    handler.m_CancelPreviousTouches = true;
    m_AnimatedSprite = Get<PemboAnimatedSprite>();
    if (!m_Sprite)
        m_Sprite = Get<PemboSprite>();
}

// Its group may have set it before.
void UIToggleButton::OnStart()
{
    if (!m_Initialized)
        SetButtonOn(m_ButtonOn);
}

void UIToggleButton::OnDestroy()
{
    Super::OnDestroy();
    m_ButtonCtrl.UnregisterTouchComponent();
}

void UIToggleButton::SetButtonOn(bool isOn)
{
    Initialize();
    m_ButtonOn = isOn;
    Show(Look(isOn), true);
}

void UIToggleButton::Show(int animationId, const std::string& spriteName)
{
    // The clip wins: with an animated sprite the plain one is left alone, whatever the name.
    if (m_AnimatedSprite)
        m_AnimatedSprite->Play(animationId);
    else if (m_Sprite && !spriteName.empty())
        m_Sprite->SwitchSprite(spriteName);
}

void UIToggleButton::Show(const sLook& look, bool withIcon)
{
    Show(look.m_AnimationId, look.m_SpriteName);
    if (withIcon && m_IconSprite && !look.m_IconSpriteName.empty())
        m_IconSprite->SwitchSprite(look.m_IconSpriteName);
}

void UIToggleButton::ShowPressed(bool isPressed)
{
    // A button that is on keeps its look when pressed. If it is switched on while held, a later
    // cancel does not show it as off.
    if (m_UseButtonPressState && !m_ButtonOn)
        Show(Look(isPressed), m_SwitchIconOnButtonPress);
}

// The steps of a press

bool UIToggleButton::OnButtonDown()
{
    if (!IsActive())
        return false;
    if (m_AnimatedSprite)
        m_AnimatedSprite->ExpectClip(Look(!m_ButtonOn).m_AnimationId);
    ShowPressed(true);
    // Stays set when the finger slides off; fire and cancel clear it.
    m_IsTouchLocked = true;
    Tell(eButtonState::BUTTON_DOWN);
    return true;
}

void UIToggleButton::OnButtonUp()
{
    ShowPressed(false);
    Tell(eButtonState::BUTTON_UP);
}

void UIToggleButton::OnButtonCancel()
{
    ShowPressed(false);
    m_IsTouchLocked = false;
    Tell(eButtonState::BUTTON_CANCEL);
}

void UIToggleButton::OnButtonFire()
{
    // Chosen by the state before the flip: a button that is on is about to go off.
    const Ref<AudioClip> sound = m_ButtonOn ? m_ButtonIsDownSFX : m_ButtonFireSFX;
    if (const Ref<AudioManager> sounds = AudioManager::Instance(); sound && sounds)
        sounds->PlayUISFX(sound);
    // Flipped before observers are told, so IsButtonOn() already gives the new state when they
    // hear BUTTON_FIRE.
    SetButtonOn(!m_ButtonOn);
    m_IsTouchLocked = false;
    Tell(eButtonState::BUTTON_FIRE);
}

void UIToggleButton::CancelButton()
{
    m_ButtonCtrl.GetTouchHandler().m_claimedTouches.clear();
    OnButtonCancel();
}

void UIToggleButton::Tell(eButtonState state)
{
    m_ButtonCtrl.m_ButtonState = state;
    NotifyObservers(state);
}

void UIToggleButton::NotifyObservers(const Value& arguments)
{
    Super::NotifyObservers(arguments);
    // The state lasts only as long as the notification does.
    m_ButtonCtrl.m_ButtonState = eButtonState::BUTTON_IDLE;
}
}
