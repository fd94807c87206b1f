/*
 * Checks that random numbers are spread evenly within their range and that a saved state repeats
 * them. The seeds are fixed, so the results are the same in each run.
 */
#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <array>

namespace engine
{
TEST(RandomTest, NumbersAreEvenAndKeepToTheirEnds)
{
    Random random(7);
    std::array<int, 6> counts{};
    // The upper end is left out, so -2 to 3 become the places 0 to 5. A number outside would make
    // at() throw.
    for (int i = 0; i < 60000; ++i)
        ++counts.at(std::size_t(random.Int(-2, 4) + 2));
    for (const int count : counts)
        EXPECT_NEAR(count, 10000, 500);
    EXPECT_EQ(random.Int(5, 5), 5);
    float lowest = 9, highest = 0;
    for (int i = 0; i < 100000; ++i)
    {
        const float number = random.Float(2, 3);
        lowest = std::min(lowest, number);
        highest = std::max(highest, number);
    }
    EXPECT_GE(lowest, 2);
    EXPECT_LE(highest, 3);
    EXPECT_LT(lowest, 2.001f);
    EXPECT_GT(highest, 2.999f);
    EXPECT_NE(Random(1).Int(0, 1000000), Random(2).Int(0, 1000000));
}

TEST(RandomTest, ASavedStateGivesTheSameNumbersAgain)
{
    Random random(7);
    // One number is drawn first, so the saved state is not just the seed.
    random();
    const std::uint64_t state = random.State();
    const auto first = random(), second = random();
    random.SetState(state);
    EXPECT_EQ(random(), first);
    EXPECT_EQ(random(), second);
}
}
