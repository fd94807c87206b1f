#include "audio/AudioListenerHandler.h"

#include "game/builder/ToolProvider.h"

namespace game
{
ENGINE_FIELDS(AudioListenerHandler, m_AudioListenerType, m_AudioListener)

void AudioListenerHandler::RegisterAudioListener(bool isForced)
{
    if (m_AudioListenerType != eAudioListenerType::NONE && (isForced || !ToolProvider::GetAudioListener(m_AudioListenerType)))
        ToolProvider::RegisterAudioListener(m_AudioListenerType, m_AudioListener);
    m_AudioListener->SetEnabled(ToolProvider::CurrentAudioListenerType() == m_AudioListenerType);
}
}
