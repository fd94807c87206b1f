#pragma once

#include "engine/Engine.h"
#include "engine/audio/IAudioFilter.h"

#include <vector>

namespace game
{
// Spreads a sound that is the same in both ears: the right one hears it a block of samples later, some 5 ms.
class SimulatedStereoAudio : public Component, public IAudioFilter
{
    ENGINE_CLASS(SimulatedStereoAudio, Component)

public:
    void OnFilterSound(std::span<float> samples, int channels) override;

private:
    // What the right ear is still to hear. Only the mixing thread touches it.
    std::vector<float> m_Late;
    std::size_t m_Place = 0;
};
}
