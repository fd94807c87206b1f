/*
 * Checks how the mixer keeps the audio time and what it does when paused. Each test plays the
 * sound device itself by calling Take, and moves the frames separately with Run, so the two clocks
 * can drift apart on purpose.
 */
#include "engine/audio/Mixer.h"

#include "engine/audio/AudioSource.h"
#include "tests/support/GameTest.h"

namespace game
{
using MixerTest = GameTest;

TEST_F(MixerTest, ItsTimeIsThatOfTheFramesWhileThereIsNoDevice)
{
    Run(3, 0.0123f);
    const double before = AudioTime();
    Mixer::Current();
    EXPECT_NEAR(AudioTime(), before, 1e-4);
    Run(1000, 1 / 60.0f);
    EXPECT_NEAR(AudioTime(), RealTime(), 1e-4);
}

TEST_F(MixerTest, ADeviceMovesItsTimeUntilItStopsTaking)
{
    Mixer& mixer = Mixer::Current();
    mixer.SetHasOutput(true);
    // Two floats make one frame, so 4800 frames at 48000 a second are 0.1 s. The audio time stays
    // there though Run has moved 0.2 s.
    std::vector<float> samples(2 * 4800);
    mixer.Take(samples);
    Run(2, 0.1f);
    EXPECT_DOUBLE_EQ(AudioTime(), 0.1);
    // Unplugged, and nobody has said so yet.
    Run(20, 0.1f);
    // The wide margin leaves room for a wait before the frames take over the time.
    EXPECT_NEAR(AudioTime(), 2.1, 0.61);
    const double late = AudioTime();
    Run(10, 0.1f);
    EXPECT_NEAR(AudioTime(), late + 1, 1e-4);
}

TEST_F(MixerTest, APausedAppIsSilentAndGoesOnWhereItWas)
{
    const Held<AudioClip> clip = AudioClip::Make("even", std::vector(48000, 0.5f));
    const auto source = Make<AudioSource>("source");
    source->SetClip(clip);
    source->Play();
    Mixer& mixer = Mixer::Current();
    std::vector<float> samples(2 * 1024);
    mixer.Take(samples);
    mixer.SetPaused(true);
    mixer.Take(samples);
    // The first block after pausing starts loud and fades to zero by its end.
    EXPECT_GT(samples[0], 0.4f);
    EXPECT_EQ(samples.back(), 0);
    const std::int64_t position = source->SamplePosition();
    for (int i = 0; i < 100; ++i)
        mixer.Take(samples);
    EXPECT_EQ(samples, std::vector<float>(samples.size()));
    EXPECT_EQ(source->SamplePosition(), position);
    mixer.SetPaused(false);
    mixer.Take(samples);
    EXPECT_EQ(source->SamplePosition(), position + 1024);
    EXPECT_NEAR(samples.back(), 0.5f, 1e-3);
}
}
