/*
 * Sets the music to repeat, then starts that of the screen, if there is an AudioManager.
 */
#include "audio/ScreenMusic.h"

#include "audio/AudioManager.h"

namespace game
{
ENGINE_FIELDS(ScreenMusic, m_Music)

void ScreenMusic::Play()
{
    if (const Ref<AudioManager> sounds = AudioManager::Instance())
    {
        sounds->SetMusicAsLooping(true);
        sounds->PlayMusic(m_Music);
    }
}
}
