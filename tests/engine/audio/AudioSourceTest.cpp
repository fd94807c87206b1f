/*
 * Plays sources through the mixer and checks the very samples that come out. The fixture hooks the
 * mixer's record function in its constructor and splits the sound into left and right, so that an
 * index into m_Heard is a moment since the test began. Ramps show which sample sounded when, and
 * even clips show how loud it was. Time passes in RunBlock alone, so what is done to a source
 * between two blocks takes effect at the start of the next.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/IAudioFilter.h"
#include "engine/audio/Mixer.h"
#include "tests/support/GameTest.h"

#include <numbers>

namespace game
{
// A world whose sound is kept, from its beginning on. Frames are 480 samples long.
class AudioSourceTest : public GameTest
{
protected:
    AudioSourceTest()
    {
        Mixer::Current().m_Record = [this](std::span<const float> samples)
        {
            // Left and right samples alternate in the block.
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
        // Without further numbers a clip has one channel and 48000 samples a second.
        return AudioClip::Make("ramp", samples);
    }
    static Held<AudioClip> Even(float loudness, int count = 48000)
    {
        return AudioClip::Make("even", std::vector(std::size_t(count), loudness));
    }
    // The number of the ramp's sample that was heard at this moment; 0 for silence.
    long At(std::size_t moment) const { return std::lround(m_Heard.at(moment) * 10000); }
    // A hundredth of a second at 48000 samples a second, which is one block of 480.
    void RunBlock(int times = 1) { Run(times, 0.01f); }
    Ref<AudioSource> MakeSource(Ref<AudioClip> clip, bool isLooping = false)
    {
        const auto source = Make<AudioSource>("source");
        source->SetClip(clip);
        source->SetLooping(isLooping);
        return source;
    }

    std::vector<float> m_Heard, m_HeardRight;
};

TEST_F(AudioSourceTest, PlaysFromTheFirstSampleToTheLast)
{
    const Held<AudioClip> clip = Ramp(1000);
    EXPECT_FLOAT_EQ(clip->Length(), 1000 / 48000.0f);
    const auto source = MakeSource(clip);
    source->Play();
    RunBlock();
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(source->SamplePosition(), 480);
    // 1440 samples have passed by now, more than the clip's 1000, so it has ended and its position
    // is back at 0.
    RunBlock(2);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->SamplePosition(), 0);
    // Sample numbers begin at 1 and moments at 0, so moment 999 has the last sample and 1000 is
    // silent.
    for (const auto& [moment, sample] : {std::pair(0, 1), {1, 2}, {480, 481}, {999, 1000}, {1000, 0}})
        EXPECT_EQ(At(std::size_t(moment)), sample) << moment;
}

TEST_F(AudioSourceTest, ALoopFollowsItsBeginningWithoutAGapAndEndsWhenItShould)
{
    const Held<AudioClip> beginning = Ramp(700), loop = Ramp(300);
    const auto first = MakeSource(beginning), next = MakeSource(loop, true);
    // One silent block first, so that the sounds don't begin at moment 0: the first one covers 480
    // to 1179, and the loop starts at 1180.
    RunBlock();
    first->Play();
    next->PlayAt(first->EndTime());
    // A source that waits for its time counts as playing, with its position still at 0.
    EXPECT_TRUE(next->IsPlaying());
    EXPECT_EQ(next->SamplePosition(), 0);
    // To the largest time there is and back again, as spoken lines do while they are paused.
    next->EndAt(std::numeric_limits<double>::max());
    next->EndAt(2000 / 48000.0);
    RunBlock(4);
    // The loop of 300 begins again at 1480. Its end at 2000 lies in the middle of a block and of a
    // pass, and both must be cut there exactly.
    for (const auto& [moment, sample] : {std::pair(479, 0), {480, 1}, {1179, 700}, {1180, 1}, {1479, 300}, {1480, 1}, {2000, 0}})
        EXPECT_EQ(At(std::size_t(moment)), sample) << moment;
    // Just before its end the sound may be fading, but it isn't silent yet.
    EXPECT_GT(m_Heard[1998], 0);
    EXPECT_FALSE(next->IsPlaying());
}

TEST_F(AudioSourceTest, APauseHoldsThePlaceAndAStartThatIsStillToCome)
{
    const Held<AudioClip> clip = Ramp(4800);
    const auto source = MakeSource(clip), waiting = MakeSource(clip);
    // A source that wasn't paused isn't started by this.
    source->Unpause();
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    // 0.015 are 720 samples. One block passes before the pause, so 240 are still to wait.
    waiting->PlayAt(AudioTime() + 0.015);
    RunBlock();
    source->Pause();
    waiting->Pause();
    RunBlock(5);
    EXPECT_FALSE(source->IsPlaying() || waiting->IsPlaying());
    EXPECT_EQ(source->SamplePosition(), 480);
    // After a pause, Play goes on from the place that was held and doesn't begin again.
    source->Play();
    waiting->Unpause();
    EXPECT_TRUE(waiting->IsPlaying());
    RunBlock();
    EXPECT_EQ(source->SamplePosition(), 960);
    // The block of 480 first uses up the remaining wait of 240, then plays 240.
    EXPECT_EQ(waiting->SamplePosition(), 240);
}

TEST_F(AudioSourceTest, BeginsWhereItWasToldTo)
{
    const Held<AudioClip> clip = Ramp(4800), other = Ramp(100);
    const auto source = MakeSource(clip);
    source->SetSamplePosition(1000);
    EXPECT_EQ(source->SamplePosition(), 1000);
    source->Play();
    RunBlock();
    EXPECT_EQ(source->SamplePosition(), 1480);
    // Playing again goes back to the place that was set, 1000, and not to the clip's beginning.
    source->Play();
    EXPECT_EQ(source->SamplePosition(), 1000);
    source->SetPosition(0.05f);
    // 0.05 of a second at 48000 is 2400; a sound that is playing jumps there.
    EXPECT_EQ(source->SamplePosition(), 2400);
    source->Stop();
    EXPECT_EQ(source->SamplePosition(), 0);

    source->Play();
    // A position at the very end leaves nothing to play, so the sound ends in the next block.
    source->SetPosition(clip->Length());
    RunBlock();
    EXPECT_FALSE(source->IsPlaying());

    // Only once: from its end on it begins at the beginning again.
    source->SetSamplePosition(4700);
    source->Play();
    RunBlock();
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->SamplePosition(), 0);
    source->Play();
    RunBlock();
    EXPECT_EQ(source->SamplePosition(), 480);

    source->SetSamplePosition(50);
    source->Play();
    // Another clip stops the sound and drops the start at 50 that was set for the old one.
    source->SetClip(other);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->SamplePosition(), 0);
    source->Play();
    source->SetClip(nullptr);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioSourceTest, OneShotsSoundOverTheSourcesOwnSound)
{
    const Held<AudioClip> own = Even(0.25f), shot = Even(0.25f, 720);
    const auto source = MakeSource(own, true);
    source->PlayOneShot(shot);
    // The source counts as playing for a one-shot alone, before its own clip has begun.
    EXPECT_TRUE(source->IsPlaying());
    source->Play();
    source->PlayOneShot(shot, 0.5f);
    RunBlock(2);
    // The loop with 0.25, the first shot with 0.25 and the second at half loudness with 0.125 make
    // 0.625.
    EXPECT_NEAR(m_Heard[300], 0.625f, 1e-3);
    // Once only, although the source is a loop.
    EXPECT_NEAR(m_Heard[800], 0.25f, 1e-3);
    source->PlayOneShot(shot);
    // The volume also holds for a shot that is already sounding: 0.25 and 0.25 at half volume are
    // 0.25.
    source->SetVolume(0.5f);
    RunBlock();
    EXPECT_NEAR(m_Heard.back(), 0.25f, 1e-3);

    // What was paused goes on, and the source's own clip doesn't begin with it.
    source->Stop();
    source->PlayOneShot(shot);
    RunBlock();
    source->Pause();
    // With the source's own clip stopped, the position is that of the shot.
    EXPECT_EQ(source->SamplePosition(), 480);
    source->Play();
    RunBlock();
    // The shot's last 240 samples are over within the block. Had the looping clip begun with it,
    // the source would still be playing.
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioSourceTest, NothingThatIsDoneToASoundClicks)
{
    // Both clips are level, so any step in the sound comes from what was done to the source and
    // not from the clip. A sudden cut would be a step of 0.5.
    const Held<AudioClip> clip = Even(0.5f), other = AudioClip::Make("quiet", std::vector(48000, 0.0f));
    const auto source = MakeSource(clip, true);
    // The order matters, as each step starts from the state that the one before it left.
    const std::pair<const char*, std::function<void()>> steps[]{
        {"quieter", [&] { source->SetVolume(0.3f); }},
        {"muted", [&] { source->SetMuted(true); }},
        {"loud", [&] { source->SetMuted(false), source->SetVolume(1); }},
        {"paused", [&] { source->Pause(); }},
        {"goes on", [&] { source->Play(); }},
        {"jumps", [&] { source->SetSamplePosition(9000); }},
        {"begins anew", [&] { source->Play(); }},
        {"ends", [&] { source->EndAt(AudioTime() + 0.0151); }},
        {"begins in the middle to end at once",
         [&] { source->SetSamplePosition(9000), source->Play(), RunBlock(), source->EndAt(AudioTime()); }},
        {"begins in the middle", [&] { source->SetSamplePosition(9000), source->Play(); }},
        {"another clip", [&] { source->SetClip(other), source->Play(); }},
        {"the first again", [&] { source->SetClip(clip), source->SetSamplePosition(9000), source->Play(); }},
        {"destroyed", [&] { DestroyNow(source->Owner()); }},
    };
    // This start isn't measured: a clip that begins at its first sample comes in at full loudness,
    // as the ramps show.
    source->Play();
    RunBlock();
    for (const auto& [name, step] : steps)
    {
        const std::size_t start = m_Heard.size();
        step();
        RunBlock(2);
        float highest = 0;
        // Starts by comparing with the last sample before the step, so that the seam between the
        // blocks is measured too.
        for (std::size_t i = start; i < m_Heard.size(); ++i)
            highest = std::max(highest, std::abs(m_Heard[i] - m_Heard[i - 1]));
        // At less than 0.01 for each sample, going from 0.5 to silence takes more than 50 samples.
        EXPECT_LT(highest, 0.01f) << name;
    }
    EXPECT_EQ(m_Heard.back(), 0);
}

TEST_F(AudioSourceTest, IsHeardFromItsPlaceInTheWorld)
{
    const Held<AudioClip> clip = Even(0.5f);
    const auto source = MakeSource(clip, true);
    source->SetMinDistance(1);
    source->SetMaxDistance(5);
    source->Play();
    const auto hear = [&](eRollOff rollOff, Vector3 position, float blend = 1)
    {
        source->SetRollOff(rollOff);
        source->SetSpatialBlend(blend);
        source->Owner()->SetPosition(position);
        // Two blocks let the change of loudness settle before the last sample is read. Doubling it
        // gives the share of the clip's 0.5 that reaches the left ear.
        RunBlock(2);
        return m_Heard.back() * 2;
    };
    // A sound wholly in space needs ears to be heard, while one with blend 0 doesn't.
    EXPECT_EQ(hear(eRollOff::LINEAR, {}), 0) << "without a listener";
    EXPECT_NEAR(hear(eRollOff::LINEAR, {}, 0), 1, 1e-3);

    const auto ears = Make<AudioListener>("ears");
    EXPECT_NEAR(hear(eRollOff::LINEAR, {0, 0, 1}), 1, 1e-3);
    // Linear from full at 1 to silent at 5: (5 - 3) / (5 - 1) is 0.5. With blend 0.5, half of it
    // stays at 1, which makes 0.75.
    EXPECT_NEAR(hear(eRollOff::LINEAR, {0, 0, 3}), 0.5, 1e-3);
    EXPECT_NEAR(hear(eRollOff::LINEAR, {0, 0, 3}, 0.5f), 0.75, 1e-3);
    EXPECT_EQ(hear(eRollOff::LINEAR, {0, 0, 5}), 0);
    // Being too far away silences a source but doesn't stop it.
    EXPECT_TRUE(source->IsPlaying());
    source->SetMaxDistance(9);
    EXPECT_NEAR(hear(eRollOff::LINEAR, {0, 0, 5}), 0.5, 1e-3);
    // The smallest distance divided by the real one, 1 / 4. Beyond the largest distance it falls
    // no further, so 400 counts as 9.
    EXPECT_NEAR(hear(eRollOff::LOGARITHMIC, {0, 0, 4}), 0.25, 1e-3);
    EXPECT_NEAR(hear(eRollOff::LOGARITHMIC, {0, 0, 400}), 1 / 9.0, 1e-3);

    hear(eRollOff::LINEAR, {1, 0, 0});
    EXPECT_GT(m_HeardRight.back(), 2 * m_Heard.back());
    // With the listener turned round, what was on the right is on the left.
    ears->Owner()->SetAngles({0, 180, 0});
    RunBlock(2);
    EXPECT_GT(m_Heard.back(), 2 * m_HeardRight.back());
}

TEST_F(AudioSourceTest, SoundsTheSameAtAnyRateAndHigherWithPitch)
{
    const auto tone = [](double moment) { return 0.5 * std::sin(2 * std::numbers::pi * 440 * moment); };
    std::vector<float> samples;
    for (int i = 0; i < 22050; ++i)
        samples.push_back(float(tone(i / 22050.0)));
    const Held<AudioClip> clip = AudioClip::Make("tone", samples, 1, 22050);
    const auto source = MakeSource(clip, true);
    // A whole number of waves fits into the second, so the loop goes on as if there were no end.
    source->Play();
    // One and a half seconds, so that the seam of the loop at one second is among the samples
    // compared.
    RunBlock(150);
    for (std::size_t i = 1; i < m_Heard.size(); ++i)
        ASSERT_NEAR(m_Heard[i], tone(double(i) / 48000), 2e-3) << i;

    source->Stop();
    source->SetPitch(1.5f);
    source->Play();
    const std::size_t start = m_Heard.size();
    RunBlock(150);
    // The first 300 samples are left out, since the stopped sound may still be fading there. The
    // pitch makes the clip run 1.5 times as fast, so the seam is passed twice.
    for (std::size_t i = start + 300; i < m_Heard.size(); ++i)
        ASSERT_NEAR(m_Heard[i], tone(double(i - start) / 48000 * 1.5), 5e-3) << i;
}

TEST_F(AudioSourceTest, ManyLoudSoundsNeverCrackle)
{
    const Held<AudioClip> clip = Even(0.9f);
    const auto source = MakeSource(clip);
    // Added up plainly, the 20 shots would come to 18. The mixer must hold the sum below 1 and yet
    // not make it quieter than one of them.
    for (int i = 0; i < 20; ++i)
        source->PlayOneShot(clip);
    RunBlock();
    EXPECT_GT(m_Heard[100], 0.9f);
    EXPECT_LT(m_Heard[100], 1);
}

// Halves the left ear and keeps what it was given.
class HalvingFilter : public Component, public IAudioFilter
{
    ENGINE_CLASS(HalvingFilter, Component)

public:
    void OnFilterSound(std::span<float> samples, int channels) override
    {
        // The channels alternate, so a step of their number stays on the first one, the left.
        for (std::size_t i = 0; i < samples.size(); i += std::size_t(channels))
            samples[i] /= 2;
    }
};
ENGINE_FIELDS(HalvingFilter)

TEST_F(AudioSourceTest, AFilterChangesTheSoundOfItsObjectOnly)
{
    const Held<AudioClip> clip = Even(0.2f);
    const auto source = MakeSource(clip, true), other = MakeSource(clip, true);
    const auto filter = source->Owner()->AddComponent<HalvingFilter>();
    source->Play();
    other->Play();
    const auto hear = [&]
    {
        RunBlock(2);
        return std::pair(std::lround(m_Heard.back() * 100), std::lround(m_HeardRight.back() * 100));
    };
    // Each source gives 0.2 on both sides. The filter halves the left of its own object's source
    // alone, so left is 0.1 + 0.2 and right 0.4, here in hundredths.
    EXPECT_EQ(hear(), std::pair(30l, 40l));
    filter->SetEnabled(false);
    EXPECT_EQ(hear(), std::pair(40l, 40l));
    filter->SetEnabled(true);
    EXPECT_EQ(hear(), std::pair(30l, 40l));
    m_World->m_RemainsLimit = 0;
    Destroy(filter);
    EXPECT_EQ(hear(), std::pair(40l, 40l));

    // It may go with its source, whose sound still fades out.
    source->Owner()->AddComponent<HalvingFilter>();
    EXPECT_EQ(hear(), std::pair(30l, 40l));
    Destroy(source->Owner());
    // The other source is left, and it was never filtered, so both sides are equal again.
    EXPECT_EQ(hear(), std::pair(20l, 20l));
}
}
