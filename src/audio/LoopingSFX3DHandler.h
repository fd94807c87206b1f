#pragma once

#include "audio/AudioSourceData.h"

#include <array>

namespace game
{
// One of the things in the world that looping sounds come from. It has a source each for the beginning, the loop and the end.
class LoopingSFX3DHandler : public Component
{
    ENGINE_CLASS(LoopingSFX3DHandler, Component)

public:
    Ref<AudioSource> BeginAudioSource() const { return m_BeginAudioSource; }
    Ref<AudioSource> LoopingAudioSource() const { return m_LoopingAudioSource; }
    Ref<AudioSource> EndAudioSource() const { return m_EndAudioSource; }
    std::array<Ref<AudioSource>, 3> Sources() const { return {m_BeginAudioSource, m_LoopingAudioSource, m_EndAudioSource}; }
    const AudioSourceData& GetAudioSourceData() const { return m_CurrentAudioSourceData; }

    // The first that is heard.
    Ref<AudioSource> CurrentAudioSource() const;
    // Also of one that is paused; empty when there is none.
    std::string CurrentAudioClipName() const;

    // Silent, and back under the parent.
    void ResetHandler(Ref<SceneObject> parent);
    // Whether a source repeats is left to what it is for.
    void ApplyAudioSourceData(const AudioSourceData& data);

private:
    void SetLoops();

    Ref<AudioSource> m_BeginAudioSource, m_LoopingAudioSource, m_EndAudioSource;
    AudioSourceData m_CurrentAudioSourceData;
};
}
