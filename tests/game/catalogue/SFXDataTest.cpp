/*
 * Checks which sounds SFXData plays and how loud they are. The noise of moving trains is made of
 * three looping layers, whose volumes follow the number of trains and whose clips can be rerolled
 * while they run. The tests read those volumes from the audio manager, or take samples from the
 * mixer on another thread. The sounds of placed things are checked by the clip that plays
 * afterwards.
 */
#include "game/catalogue/tables/SFXData.h"

#include "tests/audio/AudioTest.h"

#include <thread>

namespace game
{
using Global::SFXData;

class SFXDataTest : public AudioTest
{
protected:
    static constexpr const char* LAYERS[] = {"TrainMovingLayer1", "TrainMovingLayer2", "TrainMovingLayer3"};
    // The volumes come in the order of LAYERS, which the expected lists rely on.
    std::vector<float> Volumes()
    {
        std::vector<float> volumes;
        for (const char* const layer : LAYERS)
            volumes.push_back(m_Manager->GetLoopingSFXVolume(layer));
        return volumes;
    }
};

TEST_F(SFXDataTest, MoreTrainsAreHeardInMoreLayers)
{
    // All variants are packaged, so that whichever clip a reroll picks is there.
    for (const char* const clip : {"1", "2", "2_2", "2_3", "2_4", "3", "3_2", "3_3", "3_4"})
        Package("Audio/SFX/QVBX_Nav_Layer_" + std::string(clip), 0.1f, 1);
    SFXData::SetTrainNavigationSFX(true, true, false);
    // Each train opens one more layer, up to three: five trains sound like three, and none leaves
    // all layers at 0.
    const std::pair<int, std::vector<float>> CASES[] = {{0, {0, 0, 0}}, {1, {0.5f, 0, 0}}, {2, {0.5f, 0.5f, 0}}, {5, {0.5f, 0.5f, 0.5f}}};
    for (const auto& [trains, volumes] : CASES)
    {
        SFXData::AdjustTrainNavigationSFXVolume(trains, 0.5f);
        EXPECT_EQ(Volumes(), volumes) << trains;
    }
    // With two trains some layers are loud and one is silent, so a reroll that resets the volumes
    // or raises them all would show.
    SFXData::AdjustTrainNavigationSFXVolume(2, 0.5f);
    SFXData::RerollTrainNavigationSFX();
    EXPECT_EQ(Volumes(), (std::vector{0.5f, 0.5f, 0.0f})) << "another noise is as loud as the last";
    m_Manager->MuteSFX(true);
    SFXData::AdjustTrainNavigationSFXVolume(5, 0.5f);
    EXPECT_EQ(Volumes(), (std::vector{0.0f, 0.0f, 0.0f}));
    // A reroll while muted must not keep the layers from coming back once the sound is on again.
    SFXData::RerollTrainNavigationSFX();
    m_Manager->MuteSFX(false);
    SFXData::AdjustTrainNavigationSFXVolume(2, 0.5f);
    EXPECT_EQ(Volumes(), (std::vector{0.5f, 0.5f, 0.0f})) << "they are heard again";
}

// A device doesn't wait for the end of a frame.
TEST_F(SFXDataTest, NothingIsHeardOfStandingTrainsWhenTheirNoiseChanges)
{
    for (const char* const clip : {"1", "2", "2_2", "2_3", "2_4", "3", "3_2", "3_3", "3_4"})
        Package("Audio/SFX/QVBX_Nav_Layer_" + std::string(clip), 0.1f, 1);
    SFXData::SetTrainNavigationSFX(true, true, false);
    // Shared between two threads, hence atomic. They are declared before the thread, which is
    // stopped and joined before they go.
    std::atomic<bool> isListening = false, isHeard = false;
    std::jthread device(
        [&](std::stop_token isOver)
        {
            while (!isOver.stop_requested())
            {
                std::array<float, 2> samples{};
                Mixer::Current().Take(samples);
                // Once true it stays true, so a single sample that isn't zero is remembered to the
                // end.
                isHeard = isHeard || samples[0] != 0;
                isListening = true;
            }
        });
    // Without this wait all rerolls could be over before the device has taken its first samples,
    // and the silence would mean nothing.
    while (!isListening)
        std::this_thread::yield();
    // The volume was never raised for any train, so each change of clips has to stay silent. Many
    // rounds give a short burst a chance to be caught.
    for (int i = 0; i < 100; ++i)
        SFXData::RerollTrainNavigationSFX();
    EXPECT_FALSE(isHeard);
}

TEST_F(SFXDataTest, WhatIsPlacedSoundsLikeItself)
{
    // GRIMBLE_COWBOY also contains COW and must still get its own clip. Cottage1 gets the general
    // DecoOn, and an empty clip means that nothing may play.
    const std::tuple<eGridObjectType, const char*, const char*> CASES[] = {
        {eGridObjectType::TRAIN, "GRIMBLE_COWBOY", "QVBX_Builder_CowboySkin"},
        {eGridObjectType::TRAIN, "GRIMBLE_COW", "QVBX_Builder_CowSkin"},
        {eGridObjectType::TRAIN, "SAFFRA_NIGHT_TIME", ""},
        {eGridObjectType::TOY, "Carousel", "QVBX_Builder_Carousel"},
        {eGridObjectType::TOY, "Cottage1", "QVBX_Builder_DecoOn"},
        {eGridObjectType::STUNT, "Volcano", ""},
    };
    for (const auto& [type, id, clip] : CASES)
        if (*clip)
            Package("Audio/SFX/" + std::string(clip), 0.1f, 0.1f);
    for (const auto& [type, id, clip] : CASES)
    {
        SFXData::PlayCreationSFX(type, id);
        const Ref<AudioSource> source = m_Manager->GetCurrentSFXAudioSource();
        // No source at all and a source that has stopped both count as silence.
        EXPECT_EQ(source && source->IsPlaying() ? source->Clip()->Name() : "", clip) << id;
        // Lets the clip run out, or it would be taken for the sound of the next case, which may
        // expect none.
        RunSeconds(0.2f);
    }
}
}
