#pragma once

#include "core/touch/BaseTouchable.h"
#include "core/touch/ButtonComponent.h"

namespace engine
{
class AudioClip;
}

namespace game
{
class PemboAnimatedSprite;
class PemboSprite;

// A button that is on or off. Its looks are clips of the animated sprite beside it, or pictures of the plain one. Observers are
// told each step as an eButtonState.
class UIToggleButton : public BaseTouchable, public IButton
{
    ENGINE_CLASS(UIToggleButton, BaseTouchable)

public:
    bool IsButtonOn() const { return m_ButtonOn; }
    virtual void SetButtonOn(bool isOn);
    // Once, by itself.
    virtual void Initialize();
    // A press that was begun leads to nothing.
    virtual void CancelButton();

    bool OnButtonDown() override;
    void OnButtonUp() override;
    void OnButtonFire() override;
    void OnButtonCancel() override;

    void NotifyObservers(const Value& arguments = {}) override;

    // Within its group.
    int m_UIButtonID = 0;

protected:
    void OnStart() override;
    void OnDestroy() override;
    // The clip, or without clips the picture.
    void Show(int animationId, const std::string& spriteName);

    Ref<PemboSprite> m_Sprite, m_IconSprite;

private:
    struct sLook;
    sLook Look(bool isOn) const;
    void Show(const sLook& look, bool withIcon);
    void ShowPressed(bool isPressed);
    void Tell(eButtonState state);

    // Of taps that switch it on, and off.
    Ref<AudioClip> m_ButtonFireSFX, m_ButtonIsDownSFX;
    int m_ButtonOnAnimationId = 0, m_ButtonOffAnimationId = 1;
    std::string m_ButtonOnSpriteName, m_ButtonOffSpriteName;
    std::string m_ButtonOnIconSpriteName, m_ButtonOffIconSpriteName;
    eTouchPriority m_TouchPriority = eTouchPriority::LOWEST;
    bool m_SwallowsTouches = true, m_UseMultiTouches = true;
    bool m_ButtonOn = true;
    // While one that is off is pressed, it looks as if it were on; its sign too.
    bool m_UseButtonPressState = true;
    bool m_SwitchIconOnButtonPress = false;

    ButtonComponent m_ButtonCtrl{this};
    Ref<PemboAnimatedSprite> m_AnimatedSprite;
    bool m_Initialized = false;
};
}
