#include "audio/SimulatedStereoAudio.h"

namespace game
{
ENGINE_FIELDS(SimulatedStereoAudio)

void SimulatedStereoAudio::OnFilterSound(std::span<float> samples, int channels)
{
    if (channels != 2)
        return;
    if (m_Late.empty())
    {
        // The first block is heard as it is, or the right ear would begin with a gap.
        for (std::size_t i = 1; i < samples.size(); i += 2)
            m_Late.push_back(samples[i]);
        return;
    }
    for (std::size_t i = 1; i < samples.size(); i += 2)
    {
        std::swap(samples[i], m_Late[m_Place]);
        m_Place = (m_Place + 1) % m_Late.size();
    }
}
}
