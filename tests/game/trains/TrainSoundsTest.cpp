/*
 * Drives trains past a listener and checks which clips are heard, how often and when they stop.
 * Ear gathers the sounds and Take hands them over and starts afresh, so a check covers only the
 * time since the last Take. That is why many tests throw away one Take before the stretch they
 * want to judge. Loops get some time to die away before silence is expected.
 */
#include "engine/audio/AudioListener.h"
#include "tests/support/BoardTest.h"
#include "tests/support/Ear.h"

namespace game
{
class TrainSoundsTest : public BoardTest
{
protected:
    TrainSoundsTest()
    {
        OpenEmpty({20, 3});
        LayStraight(1);
        // Above the middle of the track.
        Make<AudioListener>("Child")->Owner()->SetPosition({9, 2, 1});
    }
    // How many of one were heard at once.
    int Count(const std::string& clip) { return m_Ear.Take()[clip]; }

    Ear m_Ear;
};

TEST_F(TrainSoundsTest, ACarIsHeardAsItIsCoupled)
{
    PutEngine("CHUFFO_CLASSIC", {4, 0, 1}, EAST);
    PutWagon("ICE_CREAM", {7, 0, 1}, EAST);
    Go();
    // After one second the engine hasn't yet covered the three units to the wagon. After three it
    // has, and the sound must have come exactly once.
    RunFor(1);
    EXPECT_EQ(Count(Wagon::COUPLING_CLIP_NAME), 0);
    RunFor(2);
    EXPECT_EQ(Count(Wagon::COUPLING_CLIP_NAME), 1);
}

// Both hear of it, and each would give its sound.
TEST_F(TrainSoundsTest, TwoTrainsThatMeetSoundOnce)
{
    PutEngine("CHUFFO_CLASSIC", {6, 0, 1}, EAST);
    PutEngine("SAFFRA_SWEET", {12, 0, 1}, WEST);
    Go();
    RunFor(4);
    EXPECT_EQ(Count("QVBX_Nav_EngineHit"), 1);
}

TEST_F(TrainSoundsTest, ACrashSoundsLikeTheGroundBelow)
{
    const std::pair<const char*, const char*> CASES[] = {
        {"Water", "QVBX_Nav_CrashWater"}, {"BeachWater", "QVBX_Nav_CrashWater"}, {"Lava", "QVBX_Nav_CrashLava"}, {"Sand", ""}};
    for (const auto& [ground, sound] : CASES)
    {
        Drop(ground, 9, 1);
        const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", {9, 0, 1}, EAST);
        // Drops whatever was heard while the engine was being placed.
        m_Ear.Take();
        engine->CrashTrain();
        RunFor(0.2f);
        // Kept in a variable because both splashes are looked up in it. A second Take would come
        // back empty.
        const Ear::Sounds heard = m_Ear.Take();
        for (const char* const splash : {"QVBX_Nav_CrashWater", "QVBX_Nav_CrashLava"})
            EXPECT_EQ(heard.contains(splash), std::string_view(splash) == sound) << ground << " " << splash;
        DestroyNow(engine->GetGridObject()->Owner());
        // Gives the sounds of this crash time to end before the next ground is tried.
        RunFor(3);
    }
}

TEST_F(TrainSoundsTest, AStuntIsHeardOnlyWhileSomebodyIsInIt)
{
    const std::pair<const char*, const char*> CASES[] = {{"StandardLoopHorizontal", "QVBX_Nav_RailGrind_LOOP"},
                                                         {"WhirlpoolTube", "QVBX_Nav_UnderWater_LOOP"},
                                                         {"SpookyMansion", "QVBX_Nav_Cave_LOOP"},
                                                         {"Volcano", "QVBX_Nav_Coaster_LOOP"},
                                                         {"SkyscraperDropRail", "QVBX_Nav_Coaster_LOOP"}};
    for (const auto& [id, sound] : CASES)
    {
        Lay(id, Above(9, 1));
        const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", {6, 0, 1}, EAST);
        Go();
        ASSERT_TRUE(RunUntil([&] { return engine->Owner()->Position().x > 9; }, 300, FRAME)) << id;
        // The engine is held just past the middle of the stunt. The word given here is the key,
        // and the same one must be used to let it go again.
        Trains()->StopTrainMovement("flight", engine);
        Run(2);
        // What was heard on the way in doesn't count, only what still sounds while the engine
        // stands.
        m_Ear.Take();
        RunFor(0.3f);
        EXPECT_EQ(Count(sound), 0) << id << ", it stands";
        Trains()->ResumeTrainMovement("flight");
        ASSERT_TRUE(RunUntil([&] { return engine->Owner()->Position().x > 12; }, 300, FRAME)) << id;
        // Covers the way from where it was held to x = 12, as nothing has been taken since.
        EXPECT_GT(Count(sound), 0) << id;
        RunFor(1);
        m_Ear.Take();
        RunFor(0.5f);
        EXPECT_EQ(Count(sound), 0) << id;
        DestroyNow(engine->GetGridObject()->Owner());
    }
}

// It still lies where the rail begins to screech.
TEST_F(TrainSoundsTest, AWreckInALoopIsSilent)
{
    Lay("StandardLoopHorizontal", Above(9, 1));
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", {6, 0, 1}, EAST);
    Go();
    ASSERT_TRUE(RunUntil([&] { return engine->Owner()->Position().x > 9; }, 300, FRAME));
    // The rail must be heard first, or the silence after the crash would prove nothing.
    EXPECT_GT(Count("QVBX_Nav_RailGrind_LOOP"), 0);
    engine->CrashTrain();
    RunFor(1);
    m_Ear.Take();
    RunFor(0.5f);
    EXPECT_EQ(Count("QVBX_Nav_RailGrind_LOOP"), 0);
}

TEST_F(TrainSoundsTest, WhatATrainDrivesThroughIsHeardOnce)
{
    const std::pair<const char*, const char*> CASES[] = {{"GrassHillTunnelVertical", "QVBX_Nav_Tunnel"},
                                                         {"FunHouse", "QVBX_Nav_Tunnel"},
                                                         {"WoodenBridgeVertical", "QVBX_Nav_Bridge"}};
    for (const auto& [id, sound] : CASES)
    {
        Lay(id, Above(9, 1), {0, 90, 0});
        const std::vector<Ref<BasicTrain>> cars = PutTrain({6, 0, 1}, EAST);
        m_Ear.Take();
        Go();
        // The last of the four cars has to be through, so that each had its chance to set off the
        // sound.
        ASSERT_TRUE(RunUntil([&] { return cars[3]->Owner()->Position().x > 10; }, 300, FRAME)) << id;
        int count = 0;
        // Clips are matched by how their names begin, so variants of one sound are added up. The
        // whole train may cause one in all.
        for (const auto& [clip, heard] : m_Ear.Take())
            count += clip.starts_with(sound) ? heard : 0;
        EXPECT_EQ(count, 1) << id;
        for (const Ref<BasicTrain>& car : cars)
            DestroyNow(car->GetGridObject()->Owner());
    }
}

TEST_F(TrainSoundsTest, ACoasterRattlesWhileATrainRunsOnIt)
{
    // Forgets the past and listens for 0.3 seconds, so the answer is about now.
    const auto rattles = [&]
    {
        m_Ear.Take();
        RunFor(0.3f);
        return Count("QVBX_Nav_Coaster_LOOP") > 0;
    };
    Lay("RollerCoaster1", Above(9, 1));
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", {6, 0, 1}, EAST);
    Go();
    // Above 0.8 the engine has climbed and is surely on the coaster, not on the flat track before
    // it.
    ASSERT_TRUE(RunUntil([&] { return engine->Owner()->Position().y > 0.8f; }, 200, FRAME));
    EXPECT_TRUE(rattles());
    Trains()->SetTargetSpeedWithUIUpdate(0);
    RunFor(1);
    EXPECT_FALSE(rattles()) << "it stands";
    Go();
    RunFor(0.5f);
    EXPECT_TRUE(rattles());
    ASSERT_TRUE(RunUntil([&] { return engine->Owner()->Position().x > 11; }, 200, FRAME));
    RunFor(1);
    EXPECT_FALSE(rattles());
}

TEST_F(TrainSoundsTest, EachCarPlaysTheNextNoteOfTheRainbow)
{
    Lay("RainbowBridgeVertical", Above(9, 1), {0, 90, 0});
    PutTrain({6, 0, 1}, EAST);
    Go();
    std::string notes;
    for (int frame = 0; frame < 150; ++frame)
    {
        // The ear is emptied after every frame, because the order of the notes would be lost if
        // several frames were taken together.
        Run(1, FRAME);
        for (const auto& [clip, count] : m_Ear.Take())
            if (const std::string note = "QVBX_Nav_Rainbow_"; clip.starts_with(note) && notes.find(clip.back()) == std::string::npos)
                notes += clip.back();
    }
    // Four cars, four notes, in rising order as they were first heard.
    EXPECT_EQ(notes, "2345");
}
}
