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
}
