/*
 * Attaches a virtual SDL joystick and checks that its buttons and left stick come out of Input as
 * keys. Each change goes through Next, which has SDL turn it into events, hands these to
 * GameControllers and runs one frame. PlugIn comes before Press and Lean, since both act on the
 * joystick it opens.
 */
#include "engine/input/Input.h"
#include "tests/support/GameTest.h"
#include "window/GameControllers.h"

#include <SDL2/SDL.h>

namespace game
{
// A controller that exists only here.
class ControllerTest : public GameTest
{
protected:
    ControllerTest()
    {
        // Without this hint SDL drops joystick events while no window of the program has the
        // focus, and a test can't count on having it.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
        m_Controllers.emplace();
    }
    ~ControllerTest() override { SDL_JoystickClose(m_Joystick); }

    void PlugIn()
    {
        m_Device = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
        ASSERT_GE(m_Device, 0) << SDL_GetError();
        m_Joystick = SDL_JoystickOpen(m_Device);
        Next();
    }
    void Next()
    {
        SDL_JoystickUpdate();
        for (SDL_Event event; SDL_PollEvent(&event);)
            m_Controllers->Handle(event);
        Run(1);
    }
    void Press(SDL_GameControllerButton button, bool isDown) { SDL_JoystickSetVirtualButton(m_Joystick, button, isDown), Next(); }
    void Lean(SDL_GameControllerAxis axis, float way)
    {
        // The range of way is -1 to 1, as more would not fit a Sint16: 0.9 becomes 29490 of 32767.
        SDL_JoystickSetVirtualAxis(m_Joystick, axis, Sint16(way * SDL_JOYSTICK_AXIS_MAX)), Next();
    }

    // Optional, so that it is built in the constructor's body, after the hint is set.
    std::optional<GameControllers> m_Controllers;
    int m_Device = -1;
    SDL_Joystick* m_Joystick = nullptr;
};

TEST_F(ControllerTest, OneThatIsPluggedInLaterSteersLikeKeys)
{
    // One round without a controller, so that the device is added while GameControllers is already
    // at work.
    Next();
    PlugIn();
    for (const auto& [button, key] : {std::pair(SDL_CONTROLLER_BUTTON_DPAD_UP, eKey::UP),
                                      {SDL_CONTROLLER_BUTTON_DPAD_LEFT, eKey::LEFT},
                                      {SDL_CONTROLLER_BUTTON_A, eKey::CONFIRM},
                                      {SDL_CONTROLLER_BUTTON_B, eKey::BACK}})
    {
        Press(button, true);
        EXPECT_TRUE(Input::IsKeyDown(key)) << int(key);
        Press(button, false);
        EXPECT_TRUE(Input::IsKeyUp(key)) << int(key);
    }
    Lean(SDL_CONTROLLER_AXIS_LEFTY, 0.9f);
    EXPECT_TRUE(Input::IsKeyHeld(eKey::DOWN));
    // A hand that trembles is one step.
    Lean(SDL_CONTROLLER_AXIS_LEFTY, 0.5f), Lean(SDL_CONTROLLER_AXIS_LEFTY, 0.7f);
    // The stick went from 0.9 to 0.5 and on to 0.7. Had 0.5 counted as a release, 0.7 could have
    // been a second press.
    EXPECT_FALSE(Input::IsKeyDown(eKey::DOWN));
    EXPECT_TRUE(Input::IsKeyHeld(eKey::DOWN));
    Lean(SDL_CONTROLLER_AXIS_LEFTY, -0.9f);
    EXPECT_TRUE(Input::IsKeyHeld(eKey::UP));
    EXPECT_FALSE(Input::IsKeyHeld(eKey::DOWN));

    // Pulled out, it holds nothing any more.
    SDL_JoystickDetachVirtual(m_Device);
    Next(), Next();
    EXPECT_FALSE(Input::IsKeyHeld(eKey::UP));
}
}
