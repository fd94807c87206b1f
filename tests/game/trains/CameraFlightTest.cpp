#include "game/trains/camera/InterCameraTransitionBehaviour.h"
#include "tests/support/GameTest.h"

namespace game
{
using CameraFlightTest = GameTest;

// Whoever leaves an engine in a spiral sees the world aslant: it straightens on the way, not at once. Nor is it turned round at once
// for those who drove towards the board's eye.
TEST_F(CameraFlightTest, ACameraFliesOffWithoutAJerk)
{
    const auto make = [this](const char* name, Vector3 place, Vector3 angles)
    {
        const Ref<Camera> camera = Make<Camera>(name);
        camera->Owner()->SetPosition(place);
        camera->Owner()->SetRotation(Quaternion::FromAngles(angles));
        return camera;
    };
    const Ref<Camera> board = make("Board", {4, 9, -6}, {55, 0, 0});
    const Ref<InterCameraTransitionBehaviour> flight = Make<InterCameraTransitionBehaviour>("Flight");
    for (const Vector3 angles : {Vector3{10, 30, 120}, Vector3{25, 180, 0}, Vector3{25, 160, 0}})
    {
        const Ref<Camera> flying = make("Flying", {4, 1, 0}, angles);
        flight->StartTransitionSequence(flying, board);
        Quaternion before = flying->Owner()->Rotation();
        float largest = 0;
        for (int i = 0; i < 130; ++i)
        {
            Run(1, 0.01f);
            largest = std::max(largest, Quaternion::Angle(before, flying->Owner()->Rotation()));
            before = flying->Owner()->Rotation();
        }
        EXPECT_LT(largest, 12) << angles.y;
        EXPECT_LT(Quaternion::Angle(before, board->Owner()->Rotation()), 0.1f);
        EXPECT_FALSE(flight->IsTransitionActive());
    }
}
}
