/*
 * Pauses the music while the component is enabled and lets it go on afterwards, but only if it did
 * the pausing itself, which m_HasPaused remembers.
 */
#include "audio/MusicRest.h"

#include "audio/AudioManager.h"

namespace game
{
ENGINE_FIELDS(MusicRest)

void MusicRest::OnEnable()
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    m_HasPaused = sounds && !sounds->MusicPaused();
    if (m_HasPaused)
        sounds->PauseMusic();
}

void MusicRest::OnDisable()
{
    // The exchange clears the flag, so the music is started once for each pause.
    if (std::exchange(m_HasPaused, false) && !AudioManager::IsInstanceNull())
        AudioManager::Instance()->PlayMusic();
}

// In another window all music rests already, and comes back now.
void MusicRest::OnAppFocus(bool isFocused)
{
    if (isFocused && !m_HasPaused && IsActiveAndEnabled())
        OnEnable();
}
}
