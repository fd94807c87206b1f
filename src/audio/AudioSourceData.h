#pragma once

#include "engine/Engine.h"
#include "engine/audio/AudioSource.h"

namespace game
{
// How a sound in the world is heard.
struct AudioSourceData
{
    bool m_IsLooping = false;
    float m_Volume = 1;
    // 0 is the same everywhere, 1 comes from its place.
    float m_SpatialBlend = 1;
    // In the world's units: up to the first it has its full volume, at the second it fades away.
    float m_MinDistance = 0.01f;
    float m_MaxDistance = 3.5f;
    eRollOff m_VolumeRollOffMode = eRollOff::LINEAR;

    void ApplyTo(AudioSource& source) const;

    bool operator==(const AudioSourceData&) const = default;
    ENGINE_RECORD(m_IsLooping, m_Volume, m_SpatialBlend, m_MinDistance, m_MaxDistance, m_VolumeRollOffMode)
};
}
