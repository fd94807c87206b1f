#pragma once

#include "engine/Engine.h"

#include <gtest/gtest.h>

namespace game
{
// A run of the game with an empty world, moved by hand. Warnings and errors are kept; a test that expects some takes
// them with TakeLogged(), any other fails on them.
class GameTest : public testing::Test
{
protected:
    GameTest()
    {
        g_LogListener = [this](eLog kind, const std::string& text)
        {
            if (kind != eLog::INFO)
                m_Logged.push_back(text);
        };
    }
    ~GameTest() override
    {
        m_World.reset();
        g_LogListener = nullptr;
        EXPECT_EQ(m_Logged, std::vector<std::string>()) << "logged without being expected";
    }

    void Run(int frames, float seconds = 0.05f)
    {
        while (frames-- > 0)
            m_World->Step(seconds);
    }
    std::vector<std::string> TakeLogged() { return std::exchange(m_Logged, {}); }

    std::vector<std::string> m_Logged;
    std::unique_ptr<World> m_World = std::make_unique<World>();
};
}
