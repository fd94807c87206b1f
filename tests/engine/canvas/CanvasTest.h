/*
 * Sets up what the tests of widgets and events share: an orthographic camera, a canvas seen
 * through it and an event system, all built anew for each test. MakeWidget places a widget by its
 * lower left corner and its size, so {-50, -50, 100, 100} has its middle at 0. The finger helpers
 * count from the middle of the screen and run one frame after each change, so a Tap takes two
 * frames.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Text.h"
#include "engine/render/Screen.h"
#include "tests/support/GameTest.h"

namespace game
{
// A canvas that fills the game's screen, with its middle at 0, and fingers on it.
class CanvasTest : public GameTest
{
protected:
    CanvasTest()
    {
        const auto camera = Make<Camera>("camera");
        camera->SetOrthographic(true);
        m_Canvas = Make<Canvas>("canvas");
        m_Canvas->SetWorldCamera(camera);
        m_Canvas->SetMode(eCanvasMode::CAMERA);
        m_Events = Make<EventSystem>("events");
    }

    // With a picture that takes touches.
    template <class T>
    Ref<T> MakeWidget(std::string name, Rect place, Ref<SceneObject> parent = {})
    {
        const auto rect = Make<RectTransform>(std::move(name), parent ? parent : m_Canvas->Owner());
        rect->SetSize(place.Size());
        rect->SetAnchoredPosition(place.Centre());
        // An Image is its own picture, so only other types get one beside them.
        if constexpr (!std::is_same_v<T, Image>)
            rect->Owner()->AddComponent<Image>();
        return rect->Owner()->AddComponent<T>();
    }

    // From the middle of the screen.
    static Vector2 At(float x, float y) { return {float(Screen::Width()) / 2 + x, float(Screen::HEIGHT) / 2 + y}; }
    void Press(float x, float y) { Input::PressFinger(0, At(x, y)), Run(1); }
    void MoveTo(float x, float y) { Input::MoveFinger(0, At(x, y)), Run(1); }
    void Lift() { Input::LiftFinger(0), Run(1); }
    void Tap(float x, float y) { Press(x, y), Lift(); }

    Ref<Canvas> m_Canvas;
    Ref<EventSystem> m_Events;
};
}
