#pragma once

#include "audio/AudioManager.h"

namespace game
{
// A looping sound that somebody switches on and off again and again, by the paths of its clips.
struct LoopingSFXHelper
{
    std::string m_StartSFXName;
    std::string m_LoopingSFXName;
    std::string m_EndSFXName;
    std::string m_TagName;

    void PlayLoopingSFX(bool isStoppingPresent) const
    {
        if (isStoppingPresent)
            StopLoopingSFX();
        if (const Ref<AudioManager> sounds = AudioManager::Instance())
            sounds->PlayLoopingSFX(m_TagName, m_StartSFXName, m_LoopingSFXName, m_EndSFXName, 1, true);
    }
    // Also while the app ends.
    void StopLoopingSFX() const
    {
        if (!AudioManager::IsInstanceNull())
            AudioManager::Instance()->StopLoopingSFX(m_TagName, false);
    }
};
}
