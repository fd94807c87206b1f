#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/IAudioFilter.h"
#include "engine/audio/Mixer.h"
#include "tests/support/GameTest.h"

namespace game
{
// A world whose sound is kept: m_Heard has the left ear's samples from the beginning on.
class AudioSourceTest : public GameTest
{
protected:
    AudioSourceTest()
    {
        Mixer::Current().m_Record = [this](std::span<const float> samples)
        {
            for (std::size_t i = 0; i < samples.size(); i += 2)
            {
                m_Heard.push_back(samples[i]);
                m_HeardRight.push_back(samples[i + 1]);
            }
        };
    }

    // Each sample tells its own place: 1/10000, 2/10000, …
    static Held<AudioClip> Ramp(int count)
    {
        std::vector<float> samples;
        for (int i = 1; i <= count; ++i)
            samples.push_back(float(i) / 10000);
        return AudioClip::Make("ramp", samples);
    }
    // The number of the clip's sample that was heard at this moment; 0 for silence.
    long At(std::size_t moment) const { return std::lround(m_Heard.at(moment) * 10000); }
    // 480 samples.
    void RunBlock(int times = 1) { Run(times, 0.01f); }

    std::vector<float> m_Heard, m_HeardRight;
    Ref<AudioSource> m_Source = Make<AudioSource>("source");
};

TEST_F(AudioSourceTest, PlaysFromTheFirstSampleToTheLast)
{
    const Held<AudioClip> clip = Ramp(1000);
    EXPECT_FLOAT_EQ(clip->Length(), 1000 / 48000.0f);
    m_Source->SetClip(clip);
    m_Source->Play();
    RunBlock();
    EXPECT_TRUE(m_Source->IsPlaying());
    EXPECT_EQ(m_Source->SamplePosition(), 480);
    RunBlock(2);
    EXPECT_FALSE(m_Source->IsPlaying());
    EXPECT_EQ(m_Source->SamplePosition(), 0);
    EXPECT_EQ(At(0), 1);
    EXPECT_EQ(At(999), 1000);
    EXPECT_EQ(At(1000), 0);
}
}
