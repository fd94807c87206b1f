/*
 * Brings the audio manager into being by asking for its instance, hands it the setting for
 * localized voices and reports success.
 */
#include "audio/AudioManagerInitializer.h"

#include "audio/AudioManager.h"
#include "audio/AudioManagerPauseHandler.h"

namespace game
{
ENGINE_FIELDS(AudioManagerSettings, m_IsVoiceoverLocalized)
ENGINE_FIELDS(AudioManagerInitializer)

void AudioManagerInitializer::InitializeModule()
{
    const Ref<AudioManager> manager = AudioManager::Instance();
    manager->SetUseLocalizedVO(m_Settings->IsVoiceoverLocalized());
    // The handler finds the manager with Get, so it goes on the same object.
    manager->Owner()->AddComponent<AudioManagerPauseHandler>();
    OnSuccess();
}

bool AudioManagerInitializer::IsModuleInitialized() const { return !AudioManager::IsInstanceNull(); }
}
