/*
 * Plays a hand on the screen: positions become finger events, and the game runs a frame after each
 * so that the controls can answer. Press, Move and Lift are the single events, and Tap and Drag
 * are put together from them. OnScreen converts each position through the GUI camera. Drag leaves
 * its finger down, so a test that wants the release calls Lift with the same finger afterwards.
 */
#pragma once

#include "core/touch/TouchManager.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "tests/support/GameTest.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
// Fingers on the controls. Places are units of the screen, from its middle; each step takes a frame.
class WidgetTest : public GameTest
{
protected:
    WidgetTest() { TouchManager::PrewarmInstance(); }

    void Press(float x, float y = 0, int finger = 0)
    {
        Input::PressFinger(finger, OnScreen(x, y));
        Run(1, m_FrameTime);
    }
    void Move(float x, float y = 0, int finger = 0)
    {
        Input::MoveFinger(finger, OnScreen(x, y));
        Run(1, m_FrameTime);
    }
    void Lift(int finger = 0)
    {
        Input::LiftFinger(finger);
        Run(1, m_FrameTime);
    }
    void Tap(float x, float y = 0)
    {
        Press(x, y);
        Lift();
    }
    // In steps of a frame each.
    void Drag(Vector2 from, Vector2 to, int steps = 10, int finger = 0)
    {
        Press(from.x, from.y, finger);
        for (int i = 1; i <= steps; ++i)
        {
            // With 10 steps from x 0 to x 100 the finger stops at 10, 20 and so on. The last
            // factor is 1, so it ends on the target; with 0 steps it stays at the start.
            const Vector2 place = Lerp(from, to, float(i) / float(steps));
            Move(place.x, place.y, finger);
        }
    }

    // An object that fingers meet.
    Ref<SceneObject> MakeTouchable(std::string name, Vector3 size, Ref<SceneObject> parent = {}) const
    {
        const Ref<SceneObject> object = m_World->Create(std::move(name), parent);
        object->SetLayer(LayerNumber("GUI"));
        object->AddComponent<BoxCollider>()->SetSize(size);
        return object;
    }

    float m_FrameTime = 0.05f;
    Ref<Camera> m_Camera = CameraManager::Instance()->GUICamera();

private:
    Vector2 OnScreen(float x, float y) const
    {
        const Vector3 place = m_Camera->WorldToScreen({x, y, 0});
        return {place.x, place.y};
    }
};
}
