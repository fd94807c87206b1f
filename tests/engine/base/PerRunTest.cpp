#include "engine/base/PerRun.h"

#include <gtest/gtest.h>

namespace game
{
namespace
{
// Asks for the one of the run at its own end.
struct sLamp
{
    ~sLamp();
    int m_Light = 0;
};
engine::PerRun<sLamp> s_Lamp;
int s_EndsLeft = 2;

sLamp::~sLamp()
{
    if (--s_EndsLeft > 0)
        ++s_Lamp->m_Light;
    EXPECT_EQ(m_Light, s_EndsLeft > 0 ? 7 : 1);
}
}

TEST(PerRunTest, WhoeverAsksForAValueThatGoesGetsANewOne)
{
    s_Lamp->m_Light = 7;
    engine::EndRun();
    EXPECT_EQ(s_EndsLeft, 0);
}
}
