#include "tests/game/track/RailwayTest.h"

namespace game
{
class HeldTrainTest : public RailwayTest
{
protected:
    static constexpr float FRAME = 1 / 60.0f;
};

TEST_F(HeldTrainTest, ATrainStandsAsLongAsAnybodyHoldsIt)
{
    LayStraight(2);
    const Ref<Engine> engine = PutEngine(1, 2);
    engine->Hold("gate");
    engine->Hold("gate");
    engine->Hold("sheep");
    Go();
    const auto hasMoved = [=, place = engine->Owner()->Position()] { return engine->Owner()->Position() != place; };
    EXPECT_FALSE(RunUntil(hasMoved, 30, FRAME));
    engine->Release("gate");
    EXPECT_FALSE(RunUntil(hasMoved, 30, FRAME));
    engine->Release("sheep");
    EXPECT_TRUE(RunUntil(hasMoved, 30, FRAME));
}
}
