/*
 * Turns its object's sound down to QUIET while a voice is heard: OnFrame() leaves the answer in an
 * atomic flag for OnFilterSound() on the mixing thread.
 */
#include "audio/VoiceDucking.h"

#include "audio/VoiceoverManager.h"
#include "engine/audio/Voice.h"

namespace game
{
ENGINE_FIELDS(VoiceDucking)

namespace
{
constexpr float QUIET = 0.7f;
// Down before the first word is over, and gently up again.
constexpr float SECONDS_DOWN = 0.25f, SECONDS_UP = 0.8f;

// Going down, 0.3 in 0.25 seconds is 1.2 a second.
constexpr float PerSample(float seconds) { return (1 - QUIET) / seconds / OUTPUT_RATE; }
}

void VoiceDucking::OnFrame() { m_IsSomebodySpeaking = !VoiceoverManager::IsInstanceNull() && VoiceoverManager::Instance()->IsPlaying(); }

void VoiceDucking::OnFilterSound(std::span<float> samples, int channels)
{
    const float change = m_IsSomebodySpeaking ? -PerSample(SECONDS_DOWN) : PerSample(SECONDS_UP);
    for (std::size_t i = 0; i < samples.size(); ++i)
    {
        // Once for each group of channels, so that both ears stay equally loud.
        if (i % channels == 0)
            m_Loudness = std::clamp(m_Loudness + change, QUIET, 1.0f);
        samples[i] *= m_Loudness;
    }
}
}
