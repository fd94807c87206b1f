#pragma once

#include "core/touch/BaseTouchable.h"
#include "core/touch/ButtonComponent.h"

namespace engine
{
class AudioClip;
}

namespace game
{
class PemboSprite;

// A push button of the 3D screens. It gives way at the first touch, and fires when the finger is lifted on it. Observers are
// told each step as an eButtonState.
class UIButton : public BaseTouchable, public IButton
{
    ENGINE_CLASS(UIButton, BaseTouchable)

public:
    // The finger is on it, has left it, was lifted on it, was lifted elsewhere. Down comes again with each move on the button.
    Event<> ButtonDownResponse, ButtonUpResponse, ButtonFiredResponse, ButtonCancelResponse;

    // The step that is being told; idle at all other times.
    eButtonState State() const { return m_ButtonCtrl.m_ButtonState; }
    // Whether a notification is one of this button, and which.
    bool IsFired(Ref<ISubject> subject, const Value& arguments) const { return Tells(subject, arguments, eButtonState::BUTTON_FIRE); }
    bool IsDown(Ref<ISubject> subject, const Value& arguments) const { return Tells(subject, arguments, eButtonState::BUTTON_DOWN); }
    bool IsUp(Ref<ISubject> subject, const Value& arguments) const { return Tells(subject, arguments, eButtonState::BUTTON_UP); }
    bool IsCanceled(Ref<ISubject> subject, const Value& arguments) const { return Tells(subject, arguments, eButtonState::BUTTON_CANCEL); }

    // Whether it can be pressed, as its picture shows. Component::SetEnabled(false) keeps fingers away and leaves the picture.
    bool IsEnabled() const { return m_IsEnabled; }
    virtual void SetEnabled(bool isEnabled);
    // Shows whether it can be pressed, after its sprites have other names.
    virtual void RefreshVisualStartState();
    // Nothing changes for an empty name, or without the sprite.
    virtual void SwitchSprite(const std::string& name);
    virtual void SwitchIconSprite(const std::string& name);
    // A press that was begun leads to nothing.
    void CancelButton();

    eTouchPriority TouchPriority() const { return m_TouchPriority; }
    void SetTouchPriority(eTouchPriority priority);
    TouchHandler& GetTouchHandler() { return m_ButtonCtrl.GetTouchHandler(); }
    void SetSwallowsTouches(bool swallowsTouches);
    // A finger that moves so many pixels cancels the press; 0 for never.
    float CancelThreshold() const { return m_CancelThreshold; }
    void SetCancelThreshold(float pixels);

    // The steps of a press. Others may press it by them.
    bool OnButtonDown() override;
    void OnButtonUp() override;
    void OnButtonFire() override;
    void OnButtonCancel() override;

    // What is no state of a button is passed on as it is; otherwise the present state is told.
    void NotifyObservers(const Value& arguments = {}) override;

    // Tells buttons of one screen apart.
    int m_UIButtonID = 0;
    std::string m_ButtonUpSpriteName, m_ButtonDownSpriteName, m_ButtonDisableSpriteName;
    std::string m_IconEnableSpriteName, m_IconDisableSpriteName;
    // The sign on it, which sinks with its face.
    Ref<SceneObject> m_IconObject;
    bool m_MuteSFX = false;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    // The first on it or below when none is set.
    Ref<PemboSprite> m_Sprite;
    Ref<PemboSprite> m_IconSprite;

private:
    bool Tells(Ref<ISubject> subject, const Value& arguments, eButtonState state) const;
    void Tell(eButtonState state, const Event<>& response);
    void PlaySound(Ref<AudioClip> clip) const;
    void PlaceIcon(Vector3 offset);

    Ref<AudioClip> m_ButtonFireSFX, m_ButtonDownSFX;
    // Beside what the source of such sounds plays, or in its place.
    bool m_IsPlaySFXOneShot = true;
    bool m_TelemetryEnabled = false;
    Vector3 m_IconObjectDownOffset;
    eTouchPriority m_TouchPriority = eTouchPriority::LOWEST;
    bool m_SwallowsTouches = true, m_UseMultiTouches = true, m_CancelPreviousTouches = false;
    float m_CancelThreshold = 0;
    bool m_IsEnabled = true;

    ButtonComponent m_ButtonCtrl{this};
    // Its finger is on it.
    bool m_IsPressed = false;
    std::optional<Vector3> m_IconObjectInitialPosition;
};
}
