/*
 * Checks how clips get their samples and how long they keep them: from a file, from a list in
 * memory, or piece by piece while they sound. Written samples are compared with those read back,
 * and weak pointers tell when the sample data has gone, as they don't keep it alive themselves.
 * Broken files must be reported and give no clip, while a file that is cut short still gives what
 * is left of it.
 */
#include "engine/audio/AudioClip.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/ClipSamples.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/Wave.h"
#include "tests/support/GameTest.h"

namespace game
{
class AudioClipTest : public GameTest
{
protected:
    // So many seconds of two channels, in which each sample tells its own place.
    static std::vector<float> Counted(int seconds)
    {
        std::vector<float> samples;
        // 8000 samples a second for two channels. The values are multiples of 1/32767, the step of
        // a 16-bit sample, so that they can be compared exactly after writing and reading; 30000
        // keeps them below 1.
        for (int i = 0; i < seconds * 8000 * 2; ++i)
            samples.push_back(float(i % 30000) * (1 / 32767.0f));
        return samples;
    }
};

TEST_F(AudioClipTest, IsReadFromItsFileTheLongPartMeanwhile)
{
    const std::vector<float> written = Counted(20);
    ReplaceResource("Audio/Long.wav", EncodeWave(written, 2, 8000));
    const auto clip = Load<AudioClip>("Audio/Long");
    ASSERT_TRUE(clip);
    EXPECT_EQ(clip->Name(), "Long");
    EXPECT_FLOAT_EQ(clip->Length(), 20);
    EXPECT_EQ(clip->SampleRate(), 8000);
    const auto read = [&]
    {
        const auto samples = clip->Samples();
        // A first part must be there at once, so that playing could begin; the rest may still be
        // on its way.
        EXPECT_GE(samples->Ready(), 4000);
        samples->WaitUntilReady();
        std::vector<float> all(written.size());
        samples->Copy(0, samples->Count(), all.data());
        return all;
    };
    EXPECT_EQ(read(), written);

    // It goes while it is silent, and is read again.
    const std::weak_ptr<const ClipSamples> first = clip->Samples();
    const auto source = Make<AudioSource>("source");
    source->SetClip(clip);
    source->Play();
    // A playing source still needs the samples, so this must not drop them.
    ReleaseUnused();
    Run(2);
    EXPECT_FALSE(first.expired());
    source->Stop();
    Run(2);
    // Now nothing plays the clip any more. Releasing comes after two frames, which let the stopped
    // sound leave the mixer.
    ReleaseUnused();
    Run(2);
    EXPECT_TRUE(first.expired());
    EXPECT_EQ(read(), written);
}

// It may stay known for long, such as what somebody has just heard.
TEST_F(AudioClipTest, ADestroyedOneKeepsNoSamples)
{
    const Held<AudioClip> clip = AudioClip::Make("voice", Counted(1), 2, 8000);
    const std::weak_ptr<const ClipSamples> samples = clip->Samples();
    // The handle is still held afterwards, yet destroying the clip frees its samples.
    m_World->DestroyNow(*clip);
    EXPECT_TRUE(samples.expired());
}

TEST_F(AudioClipTest, AFileThatIsNoSoundIsReportedAndMissing)
{
    ReplaceResource("Audio/Broken.ogg", "OggS and then nothing of use");
    EXPECT_FALSE(Load<AudioClip>("Audio/Broken"));
    const auto logged = TakeLogged();
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_NE(logged[0].find("Broken"), std::string::npos);

    // A few bytes that claim to hold hours: 2 to the 35 samples.
    const std::string endless("fLaC\x80\0\0\x22\x10\0\x10\0\0\0\0\0\0\0\x0A\xC4\x42\xF8\0\0\0\0", 26);
    ReplaceResource("Audio/Endless.ogg", endless + std::string(117, '\0'));
    EXPECT_FALSE(Load<AudioClip>("Audio/Endless"));
    EXPECT_EQ(TakeLogged().size(), 1u);

    // What a damaged one lacks is silent.
    std::string cut = EncodeWave(Counted(10), 2, 8000);
    cut.resize(cut.size() / 2);
    ReplaceResource("Audio/Cut.wav", cut);
    const auto clip = Load<AudioClip>("Audio/Cut");
    ASSERT_TRUE(clip);
    clip->Samples()->WaitUntilReady();
    // Half the bytes of ten seconds give about five; the tolerance leaves room for the file's
    // header.
    EXPECT_NEAR(clip->Length(), 5, 0.1);
}

TEST_F(AudioClipTest, CanBeFilledWhileItPlays)
{
    std::vector<float> heard;
    // Keeps the first left sample of each block, which is enough to tell the appended pieces
    // apart.
    Mixer::Current().m_Record = [&](std::span<const float> samples) { heard.push_back(samples[0]); };
    // 960 samples for each of two channels, which last two frames of 480.
    const Held<AudioClip> clip = AudioClip::MakeEmpty("video", 960, 2, 48000);
    const auto source = Make<AudioSource>("source");
    source->SetClip(clip);
    source->Play();
    // Fewer than the 480 that the first frame plays, so the source runs ahead of what has been
    // filled in.
    clip->Append(std::vector(2 * 400, 0.5f));
    Run(1, 0.01f);
    // Goes on from 400, where the first piece ended, and not from the playing place. Just 560
    // places are left, so the rest of the 1000 doesn't fit. The second block begins at 480 and
    // hears 0.25.
    clip->Append(std::vector(2 * 1000, 0.25f));
    EXPECT_EQ(source->SamplePosition(), 480);
    Run(2, 0.01f);
    EXPECT_NEAR(heard[0], 0.5f, 1e-3);
    EXPECT_NEAR(heard[1], 0.25f, 1e-3);
    EXPECT_FALSE(source->IsPlaying());
}
}
