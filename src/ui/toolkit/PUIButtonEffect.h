#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/tween/Tween.h"
#include "ui/toolkit/IPUIButton.h"

namespace game
{
// Stands beside a button and does something when it is pressed or released. Screens are put together from buttons and
// effects.
class PUIButtonEffect : public Component
{
    ENGINE_CLASS(PUIButtonEffect, Component)

protected:
    void OnEnable() override;
    void OnDisable() override;

    virtual void OnButtonPressed(Ref<IPUIButton>) {}
    virtual void OnButtonReleased(Ref<IPUIButton>) {}

private:
    void Press(Ref<IPUIButton> button) { OnButtonPressed(button); }
    void Release(Ref<IPUIButton> button) { OnButtonReleased(button); }
};

// Leads to another screen.
class FlowButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(FlowButtonEffect, PUIButtonEffect)

public:
    const std::string& Action() const { return m_Action; }
    void SetAction(std::string action) { m_Action = std::move(action); }

protected:
    void OnButtonReleased(Ref<IPUIButton> button) override;

private:
    std::string m_Action;
};

// Gives way under the finger like the key of a toy, stays down as long as it is held, and springs back.
class SquashButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(SquashButtonEffect, PUIButtonEffect)

protected:
    void OnButtonPressed(Ref<IPUIButton> button) override;
    void OnFrame() override;
    void OnDisable() override;

private:
    Tween m_WayDown;
    bool m_IsDown = false;
};

// Is heard.
class SoundButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(SoundButtonEffect, PUIButtonEffect)

protected:
    void OnButtonPressed(Ref<IPUIButton> button) override;
    void OnButtonReleased(Ref<IPUIButton> button) override;

private:
    // One that is none plays nothing.
    Ref<AudioClip> m_PressedSoundEffect, m_ReleasedSoundEffect;
};
}
