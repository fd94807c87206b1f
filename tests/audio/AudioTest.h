#pragma once

#include "audio/AudioManager.h"
#include "engine/audio/Mixer.h"
#include "tests/support/GameTest.h"

namespace game
{
// Hears what the mixer gives. Its clips are steady levels instead of tones, so that the sum tells which of them sound, and
// how loud.
class AudioTest : public GameTest
{
protected:
    AudioTest()
    {
        Mixer::Current().m_Record = [this](std::span<const float> samples)
        {
            for (std::size_t i = 0; i < samples.size(); i += 2)
                m_Heard.push_back(samples[i]);
        };
    }

    Ref<AudioClip> Clip(std::string name, float level, float seconds = 60)
    {
        m_Clips.push_back(AudioClip::Make(std::move(name), std::vector<float>(std::size_t(seconds * OUTPUT_RATE), level)));
        return m_Clips.back();
    }
    // The same as a packaged file.
    void Package(const std::string& path, float level, float seconds = 1);

    // In thousandths, after another frame.
    long Level()
    {
        Run(1, 0.01f);
        return std::lround(m_Heard.back() * 1000);
    }
    void RunSeconds(float seconds) { Run(int(std::lround(seconds * 50)), 0.02f); }

    std::vector<float> m_Heard;
    std::vector<Held<AudioClip>> m_Clips;
    Ref<AudioManager> m_Manager = AudioManager::Instance();
};
}
