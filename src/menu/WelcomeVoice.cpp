/*
 * Plays the greeting once per run; the flag belongs to no instance, so a second WelcomeVoice stays
 * silent.
 */
#include "menu/WelcomeVoice.h"

#include "audio/VoiceoverManager.h"

namespace game
{
ENGINE_FIELDS(WelcomeVoice, m_Voiceover)

namespace
{
PerRun<bool> s_HasWelcomed;
}

void WelcomeVoice::OnViewOpened()
{
    if (!std::exchange(*s_HasWelcomed, true))
        VoiceoverManager::Instance()->Play(m_Voiceover);
}
}
