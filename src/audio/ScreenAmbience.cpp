#include "audio/ScreenAmbience.h"

#include "audio/AudioManager.h"

namespace game
{
ENGINE_FIELDS(ScreenAmbience, m_Sound, m_Volume)

void ScreenAmbience::OnStart()
{
    const Ref<AudioManager> sounds = AudioManager::Instance();
    if (!sounds)
        return;
    // That of the last visit may still be fading out.
    sounds->RemoveLoopingSFX(m_Sound);
    sounds->PlayLoopingSFX(m_Sound, m_Sound, m_Volume);
}

void ScreenAmbience::OnDestroy()
{
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->StopLoopingSFX(m_Sound, true);
}
}
