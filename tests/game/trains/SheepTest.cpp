/*
 * Drives an engine up to the sheep and waits until it is held, then until it is released.
 */
#include "tests/support/BoardTest.h"

namespace game
{
TEST_F(BoardTest, ASheepStopsATrainForAWhile)
{
    Lay("Railway/Sheep", 4, 2);
    LayStraight(2);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Go();
    EXPECT_TRUE(RunUntil([&] { return engine->IsHeld(); }));
    EXPECT_TRUE(RunUntil([&] { return !engine->IsHeld(); }));
}
}
