/*
 * Enters a camera's listener under its kind, then opens it just when that kind is the current one.
 */
#include "audio/AudioListenerHandler.h"

namespace game
{
ENGINE_FIELDS(AudioListenerHandler, m_AudioListenerType, m_AudioListener)

void AudioListenerHandler::RegisterAudioListener(bool isForced)
{
    if (m_AudioListenerType != eAudioListenerType::NONE && (isForced || !AudioListeners::Get(m_AudioListenerType)))
        AudioListeners::Register(m_AudioListenerType, m_AudioListener);
    // Set here as well, since a listener that was not entered is not reached by AudioListeners.
    m_AudioListener->SetEnabled(AudioListeners::Current() == m_AudioListenerType);
}
}
