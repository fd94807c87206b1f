/*
 * Puts events into SDL's queue as if the system had reported them and reads from Input what became
 * of them. Between the two stands Next: the shared window handles the queue, then one frame runs.
 * The remaining tests ask the same window for its smallest size, the colour beside the picture and
 * whether the screen saver may start.
 */
#include "engine/data/Picture.h"
#include "engine/device/StayAwake.h"
#include "engine/input/Input.h"
#include "engine/resources/ResourceFolders.h"
#include "tests/engine/render/DrawingTest.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

namespace game
{
// What the system reports, as the game sees it.
class WindowInputTest : public GameTest
{
protected:
    // Without one, nothing is reported.
    WindowInputTest() { SharedWindow(); }

    // The part is the member of the SDL_Event union that belongs to the type, so the two have to
    // match.
    template <class Part>
    void Report(SDL_EventType type, Part SDL_Event::* part, Part values)
    {
        SDL_Event event{};
        event.*part = values;
        // Has to follow the copy: the type shares its memory with the part, whose own type field
        // is 0 here and would wipe it out.
        event.type = type;
        SDL_PushEvent(&event);
    }
    // Only the symbol is filled in and the scancode stays 0, so the window has to go by the
    // symbol.
    void Key(SDL_EventType type, SDL_Keycode key) { Report(type, &SDL_Event::key, SDL_KeyboardEvent{.keysym = {.sym = key}}); }
    void Next()
    {
        SharedWindow().HandleEvents();
        Run(1);
    }
};

TEST_F(WindowInputTest, FingersMouseAndKeysArrive)
{
    Report(SDL_FINGERDOWN, &SDL_Event::tfinger, SDL_TouchFingerEvent{.fingerId = 99, .x = 0.5f, .y = 0.25f});
    Next();
    ASSERT_EQ(Input::Touches().size(), 1u);
    // Fingers come as fractions of the window, counted from the top: 0.5 * 1280 is 640, and 0.25
    // from the top is 0.75 * 720 = 540 from below.
    EXPECT_EQ(Input::Touches()[0].m_Position, (Vector2{640, 540}));
    Report(SDL_FINGERUP, &SDL_Event::tfinger, SDL_TouchFingerEvent{.fingerId = 99, .x = 0.5f, .y = 0.25f});
    Next();
    // A lifted finger is still listed in the frame of its end.
    EXPECT_EQ(Input::Touches()[0].m_Phase, eTouchPhase::ENDED);

    Report(SDL_MOUSEBUTTONDOWN, &SDL_Event::button, SDL_MouseButtonEvent{.button = SDL_BUTTON_LEFT, .x = 100, .y = 700});
    Next();
    EXPECT_EQ(Input::Touches().size(), 1u);
    // Row 700 from the top is 720 - 700 = 20 from below.
    EXPECT_EQ(Input::MousePosition(), (Vector2{100, 20}));
    Report(SDL_MOUSEBUTTONUP, &SDL_Event::button, SDL_MouseButtonEvent{.button = SDL_BUTTON_LEFT});
    Next();
    Report(SDL_MOUSEWHEEL, &SDL_Event::wheel, SDL_MouseWheelEvent{.y = 1, .preciseY = 1});
    Next();
    // The mouse button was let go a frame earlier, so both touches come from the wheel.
    EXPECT_EQ(Input::Touches().size(), 2u);

    Key(SDL_KEYDOWN, SDLK_ESCAPE);
    Next();
    EXPECT_TRUE(Input::IsKeyHeld(eKey::BACK));
    Key(SDL_KEYUP, SDLK_ESCAPE);
    Next();
    EXPECT_TRUE(Input::IsKeyUp(eKey::BACK));
}

TEST_F(WindowInputTest, ItHasAnIconAndStaysLargeEnoughForItsButtons)
{
    int width = 0, height = 0;
    SDL_GetWindowMinimumSize(SDL_GL_GetCurrentWindow(), &width, &height);
    EXPECT_EQ(std::pair(width, height), std::pair(640, 360));
    // Desktops cut larger ones down, and show what lies behind its corners.
    const Picture icon = ReadPicture(ResourceFolders().front() / "Icon.png");
    EXPECT_EQ(std::pair(icon.m_Width, icon.m_Height), std::pair(256, 256));
    // The first pixel is a corner and must be clear; row 128, column 128 is the middle and must be
    // solid.
    EXPECT_EQ(icon.m_Pixels.front().a, 0);
    EXPECT_EQ(icon.m_Pixels[128 * 256 + 128].a, 255);
}

TEST_F(WindowInputTest, WhatLiesBesideThePictureHasTheColourOfTheRoom)
{
    SharedWindow().Show();
    const Ref<Texture> picture = Screen::Picture();
    // The picture covers the columns from 100 to 1180 of 1280, which leaves a strip of 100 on each
    // side. The pixel read at 50, 50 lies in the left one.
    GraphicsCard::Present(*picture->TargetOnCard(), {100, 0, 1080, 720}, 1280, 720, Colour(Colour32{255, 235, 196}));
    Colour32 pixel;
    // Framebuffer 0 is the window's own; with another one bound, the pixel would come from there.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    glReadPixels(50, 50, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    EXPECT_EQ(pixel, (Colour32{255, 235, 196}));
}

TEST_F(WindowInputTest, TheScreenMayRestUnlessSomebodyNeedsIt)
{
    Next();
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
    {
        const StayAwake film;
        // Optional, so that it can end before the block does, while film holds on until the brace.
        std::optional<StayAwake> room(std::in_place);
        Next();
        EXPECT_FALSE(SDL_IsScreenSaverEnabled());
        room.reset();
        Next();
        EXPECT_FALSE(SDL_IsScreenSaverEnabled()) << "the other one still does";
    }
    Next();
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
}
}
