#include "tests/engine/render/DrawingTest.h"

namespace game
{
using ShowRoomTest = DrawingTest;

// The camera of the show flies all around the layout, and the wall with the title stands nearer than that.
TEST_F(ShowRoomTest, TheRoomsWallIsSeenFromItsFrontOnly)
{
    constexpr Vector3 BELOW_TITLE{0, -1, 0}, IN_WORLDS_LIGHT{0, 4.6f, 0};
    const Ref<SceneObject> room = Instantiate(Load<SceneObject>("Prefabs/BuilderModeTray/RoomBG"));
    room->SetLocalAngles({0, 90, 0});
    const Ref<Camera> camera = MakeCamera();
    const auto brightness = [&](Vector3 place, float distance)
    {
        camera->Owner()->SetLocalPosition({0, place.y, distance});
        camera->Render();
        return PixelAt(camera, place).r;
    };
    for (const Vector3 place : {BELOW_TITLE, IN_WORLDS_LIGHT})
        EXPECT_NE(brightness(place, -10), 0) << place.y;

    MakeQuad(BLACK, {0, 0, 5}, "Unlit/Texture")->Owner()->SetLocalScale({20, 20, 1});
    camera->Owner()->SetLocalAngles({0, 180, 0});
    for (const Vector3 place : {BELOW_TITLE, IN_WORLDS_LIGHT})
        EXPECT_EQ(brightness(place, 15), 0) << "something hangs before the black sheet, at the height of " << place.y;
}
}
