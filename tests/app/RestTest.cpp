// What moves by itself asks for no memory, or a weak tablet has no rest either.
#include "tests/support/PlayTest.h"

#include <sanitizer/allocator_interface.h>

namespace game
{
namespace
{
thread_local int s_Pieces = 0;
void Count(const volatile void*, std::size_t) { ++s_Pieces; }
void Ignore(const volatile void*) {}
}

class RestTest : public PlayTest
{
protected:
    // Frames of the next second in which it asked for some. Now and then an engine meets something, and a sound begins.
    int BusyFrames()
    {
        static const int s_IsCounting = __sanitizer_install_malloc_and_free_hooks(Count, Ignore);
        EXPECT_TRUE(s_IsCounting);
        int busy = 0;
        for (int frame = 0; frame < 60; ++frame)
        {
            const int before = s_Pieces;
            Run(1, 1 / 60.0f);
            busy += s_Pieces > before;
        }
        return busy;
    }
};

TEST_F(RestTest, HardlyAnyFrameAsksForMemory)
{
    Open("Showcase1");
    EXPECT_LT(BusyFrames(), 30) << "in a layout";
    Touch("tap Engine1/Whole/Key\nwait 4");
    EXPECT_LT(BusyFrames(), 30) << "behind an engine";
    Touch("tap Return/Key\nwait 4\ntap Return/Key");
    WaitForView("MAIN_MENU");
    RunFor(3);
    EXPECT_LT(BusyFrames(), 30) << "in the menu";
}
}
