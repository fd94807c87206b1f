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
        m_Ear.Take();
        engine->CrashTrain();
        RunFor(0.2f);
        const Ear::Sounds heard = m_Ear.Take();
        for (const char* const splash : {"QVBX_Nav_CrashWater", "QVBX_Nav_CrashLava"})
            EXPECT_EQ(heard.contains(splash), std::string_view(splash) == sound) << ground << " " << splash;
        DestroyNow(engine->GetGridObject()->Owner());
        RunFor(3);
    }
}

TEST_F(TrainSoundsTest, ALoopGrindsOnlyWhileSomebodyIsInIt)
{
    Lay("StandardLoopHorizontal", Above(9, 1));
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", {6, 0, 1}, EAST);
    Go();
    ASSERT_TRUE(RunUntil([&] { return engine->CurrentState() == eTrainState::ACTION; }, 200, FRAME));
    RunFor(0.5f);
    EXPECT_GT(Count("QVBX_Nav_RailGrind_LOOP"), 0);
    ASSERT_TRUE(RunUntil([&] { return engine->CurrentState() == eTrainState::DRIVING; }, 300, FRAME));
    RunFor(1);
    m_Ear.Take();
    RunFor(0.5f);
    EXPECT_EQ(Count("QVBX_Nav_RailGrind_LOOP"), 0);
}
}
