#include "tests/engine/render/DrawingTest.h"

namespace game
{
// The camera of the show flies all around the layout, and the wall stands nearer than that.
TEST_F(DrawingTest, TheRoomsWallIsSeenFromItsFrontOnly)
{
    constexpr Vector3 BELOW_TITLE{0, -1, 0};
    const Ref<SceneObject> room = Instantiate(Load<SceneObject>("Prefabs/BuilderModeTray/RoomBG"));
    room->SetLocalAngles({0, 90, 0});
    const Ref<Camera> camera = MakeCamera();
    camera->Render();
    EXPECT_NE(PixelAt(camera, BELOW_TITLE).r, 0);
    camera->Owner()->SetLocalPosition({0, 0, 15});
    camera->Owner()->SetLocalAngles({0, 180, 0});
    camera->Render();
    EXPECT_EQ(PixelAt(camera, BELOW_TITLE).r, 0);
}
}
