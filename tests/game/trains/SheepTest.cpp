#include "tests/game/track/RailwayTest.h"

namespace game
{
TEST_F(RailwayTest, ASheepStopsATrainForAWhile)
{
    Put("Sheep", 4, 2, "Railway/");
    LayStraight(2);
    const Ref<Engine> engine = PutEngine(1, 2);
    Go();
    EXPECT_TRUE(RunUntil([&] { return engine->IsHeld(); }));
    EXPECT_TRUE(RunUntil([&] { return !engine->IsHeld(); }));
}
}
