/*
 * Checks that a bound function passes its argument on, drops it for a method without parameters,
 * and does nothing once its object is deleted.
 */
#include "engine/base/Bind.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(BindTest, AFunctionTakesWhatIsHandedOutOrNothingUntilItsObjectIsGone)
{
    // Static because the methods of a local struct cannot reach ordinary local variables.
    static int s_Width;
    struct sGate : Object
    {
        void Open(int width) { s_Width = width; }
        void Close() { s_Width = 0; }
    };
    auto gate = std::make_unique<sGate>();
    const std::function<void(int)> open = Bind(gate.get(), &sGate::Open), close = Bind(gate.get(), &sGate::Close);
    open(3);
    EXPECT_EQ(s_Width, 3);
    close(3);
    EXPECT_EQ(s_Width, 0);
    gate.reset();
    open(3);
    EXPECT_EQ(s_Width, 0);
}
}
