/*
 * Plays one clip when the button is pressed and another when it is released.
 */
#include "ui/toolkit/SoundButtonEffect.h"

#include "audio/AudioManager.h"

namespace game
{
ENGINE_FIELDS(SoundButtonEffect, m_PressedSoundEffect, m_ReleasedSoundEffect)

namespace
{
void PlaySoundEffect(Ref<AudioClip> clip)
{
    // Without an audio manager the button stays silent.
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
        sounds->PlayUISFX(clip);
}
}

void SoundButtonEffect::OnButtonPressed(Ref<IPUIButton>) { PlaySoundEffect(m_PressedSoundEffect); }

void SoundButtonEffect::OnButtonReleased(Ref<IPUIButton>) { PlaySoundEffect(m_ReleasedSoundEffect); }
}
