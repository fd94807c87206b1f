/*
 * Loads the sounds that ship with the game and checks their samples rather than the code that
 * plays them. Listen turns a clip into the plain numbers of one channel, and both tests judge
 * loudness, clicks and loop seams from these. The name of the clip or its path goes into each
 * message, so a failure points at the sound that has to be made again.
 */
#include "engine/audio/AudioClip.h"
#include "engine/audio/ClipSamples.h"
#include "engine/resources/ResourceFolders.h"
#include "tests/support/GameTest.h"

namespace game
{
// The first channel, from -1 to 1.
static std::vector<float> Listen(const AudioClip& clip)
{
    // Samples may still be on their way after loading, so the wait has to come before the copy.
    // The channels lie interleaved, which is why the loop steps by their number.
    const auto samples = clip.Samples();
    samples->WaitUntilReady();
    std::vector<float> all(std::size_t(samples->Count() * samples->Channels()));
    samples->Copy(0, samples->Count(), all.data());
    std::vector<float> first;
    for (std::size_t i = 0; i < all.size(); i += std::size_t(samples->Channels()))
        first.push_back(all[i]);
    return first;
}

static float LargestStep(std::span<const float> samples)
{
    // Fewer than two samples leave this at 0.
    float largest = 0;
    for (std::size_t i = 1; i < samples.size(); ++i)
        largest = std::max(largest, std::abs(samples[i] - samples[i - 1]));
    return largest;
}

using PackagedSoundsTest = GameTest;

TEST_F(PackagedSoundsTest, AreGentle)
{
    // The voice folders are read from the disk, so a new language is checked without a change
    // here.
    std::vector<std::string> folders{"Audio/SFX/", "Audio/Music/"};
    for (const auto& language : std::filesystem::directory_iterator(engine::ResourceFolders().front() / "Audio/VO"))
        folders.push_back("Audio/VO/" + language.path().filename().string() + "/");
    for (const std::string& folder : folders)
    {
        const auto clips = LoadAll<AudioClip>(folder);
        EXPECT_FALSE(clips.empty()) << folder;
        for (const Ref<AudioClip>& clip : clips)
        {
            const std::vector<float> samples = Listen(*clip);
            const auto [lowest, highest] = std::minmax_element(samples.begin(), samples.end());
            EXPECT_LT(std::max(-*lowest, *highest), 0.85f) << clip->Name() << " is too loud";
            EXPECT_GT(*highest, 0.05f) << clip->Name() << " is hardly heard";
            EXPECT_LT(std::abs(samples.front()), 0.01f) << clip->Name() << " begins with a click";
            EXPECT_LT(std::abs(samples.back()), 0.01f) << clip->Name() << " ends with a click";
        }
    }
}

TEST_F(PackagedSoundsTest, RepeatWithoutAGap)
{
    for (const char* path : {"Audio/Music/RT_Main_Menu", "Audio/Music/RT_Driver_Mode_1", "Audio/Music/RT_Driver_Mode_2",
                             "Audio/SFX/QVBX_Nav_Layer_1", "Audio/SFX/QVBX_Nav_Layer_2", "Audio/SFX/QVBX_Nav_Layer_3"})
    {
        const auto clip = Load<AudioClip>(path);
        ASSERT_TRUE(clip) << path;
        const std::vector<float> samples = Listen(*clip);
        // When the clip repeats, its first sample follows its last. That jump must stay under a
        // quarter of the largest step within the clip, so that it is lost among the others.
        EXPECT_LT(std::abs(samples.front() - samples.back()), LargestStep(samples) / 4) << path;
        // A beat follows at once, without a rest that was left over when the file was made.
        const float highest = *std::max_element(samples.begin(), samples.end());
        EXPECT_GT(*std::max_element(samples.begin(), samples.begin() + clip->SampleRate() / 10), highest / 8) << path;
    }
}
}
