#pragma once

#include "audio/AudioSourceData.h"

namespace game
{
// One of the sources that play short sounds in the world, and for whom. It is lent to one sound after the other.
class AudioSourceHandler : public Component
{
    ENGINE_CLASS(AudioSourceHandler, Component)

public:
    Ref<AudioSource> GetAudioSource() const { return m_AudioSource; }
    // For whom it plays.
    Ref<Component> ComponentId() const { return m_ComponentId; }
    void SetComponentId(Ref<Component> component) { m_ComponentId = component; }
    const AudioSourceData& GetAudioSourceData() const { return m_CurrentAudioSourceData; }

    // Silent, and back under the parent.
    void ResetHandler(Ref<SceneObject> parent);
    void ApplyAudioSourceData(const AudioSourceData& data);

private:
    Ref<AudioSource> m_AudioSource;
    Ref<Component> m_ComponentId;
    AudioSourceData m_CurrentAudioSourceData;
};

// At the parent's own place, upright and unscaled.
void PlaceAtOrigin(Ref<SceneObject> object, Ref<SceneObject> parent);
}
