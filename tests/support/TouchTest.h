#pragma once

#include "core/touch/TouchManager.h"
#include "engine/physics/Physics.h"
#include "engine/render/Screen.h"
#include "tests/support/GameTest.h"

namespace game
{
// A game with a finger. The camera looks along z at a world measured in pixels, with (0, 0) in the middle of the screen.
class TouchTest : public GameTest
{
protected:
    TouchTest()
    {
        m_Camera->SetOrthographic(true);
        m_Camera->SetHalfHeight(Screen::HEIGHT / 2.0f);
        m_Camera->Owner()->SetPosition({0, 0, -100});
        TouchManager::Instance()->AddCamera(m_Camera);
    }

    static Vector2 OnScreen(float x, float y = 0) { return {Screen::Width() / 2.0f + x, Screen::HEIGHT / 2.0f + y}; }

    // Each takes a frame, and gives what `Heard` tells after it.
    std::string Press(float x, float y = 0, int finger = 0)
    {
        Input::PressFinger(finger, OnScreen(x, y));
        return Next();
    }
    std::string Move(float x, float y = 0, int finger = 0)
    {
        Input::MoveFinger(finger, OnScreen(x, y));
        return Next();
    }
    std::string Lift(int finger = 0)
    {
        Input::LiftFinger(finger);
        return Next();
    }
    std::string Next()
    {
        Run(1);
        return Heard();
    }
    virtual std::string Heard() { return {}; }

    Ref<Camera> m_Camera = m_World->Create("Camera")->AddComponent<Camera>();
};
}
