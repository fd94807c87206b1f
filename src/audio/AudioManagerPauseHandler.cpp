/*
 * Passes a pause of the game and its end on to the manager's effects, looping sounds and voice.
 * The calls for music, the narrator and videos are left out on purpose of scope.
 */
#include "audio/AudioManagerPauseHandler.h"

#include "audio/AudioManager.h"

namespace game
{
ENGINE_FIELDS(AudioManagerPauseHandler)

void AudioManagerPauseHandler::OnCreate() { m_AudioManager = Get<AudioManager>(); }

void AudioManagerPauseHandler::OnPaused()
{
    if (!m_AudioManager)
        return;
    m_AudioManager->PauseSFX();
    m_AudioManager->PauseAllLoopingSFX();
    m_AudioManager->PauseVOSFX();
}

void AudioManagerPauseHandler::OnResumed()
{
    if (!m_AudioManager)
        return;
    m_AudioManager->ResumeSFX();
    m_AudioManager->PlayAllLoopingSFX();
    m_AudioManager->ResumeVOSFX();
}
}
