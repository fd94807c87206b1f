/*
 * Passes sounds on to the AudioManager if there is an instance, and drops them otherwise.
 */
#include "audio/PlaySound.h"

#include "audio/AudioManager.h"

namespace game
{
void PlaySound(std::string_view name)
{
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->PlaySFX(name);
}

void PlaySound(Ref<AudioClip> clip)
{
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->PlaySFX(clip);
}

void PlaySoundAt(Ref<Component> source, std::string_view name)
{
    // The place is read once, so the sound doesn't follow the source, which must not be null when
    // there is an instance.
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->Play3DSFXAtPosition(source, source->Owner()->Position(), name);
}

void PlaySoundAt(Ref<Component> source, Ref<AudioClip> clip)
{
    if (!AudioManager::IsInstanceNull())
        AudioManager::Instance()->Play3DSFXAtPosition(source, source->Owner()->Position(), clip);
}
}
