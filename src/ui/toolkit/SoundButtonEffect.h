/*
 * Holds the two clips of a button effect, one for the press and one for the release, and lets
 * other code read or replace them. A new clip counts from the next press or release, as the
 * handlers read the fields each time.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "ui/toolkit/PUIButtonEffect.h"

namespace game
{
// Is heard. A clip that is none plays nothing.
class SoundButtonEffect : public PUIButtonEffect
{
    ENGINE_CLASS(SoundButtonEffect, PUIButtonEffect)

public:
    Ref<AudioClip> PressedSoundEffect() const { return m_PressedSoundEffect; }
    void SetPressedSoundEffect(Ref<AudioClip> clip) { m_PressedSoundEffect = clip; }
    Ref<AudioClip> ReleasedSoundEffect() const { return m_ReleasedSoundEffect; }
    void SetReleasedSoundEffect(Ref<AudioClip> clip) { m_ReleasedSoundEffect = clip; }

protected:
    void OnButtonPressed(Ref<IPUIButton> button) override;
    void OnButtonReleased(Ref<IPUIButton> button) override;

private:
    Ref<AudioClip> m_PressedSoundEffect, m_ReleasedSoundEffect;
};
}
