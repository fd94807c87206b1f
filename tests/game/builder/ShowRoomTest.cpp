/*
 * Renders the room around the layout, and reads single pixels or mesh corners to check how it
 * looks. The tests cover that the wall can't be seen from behind, that the four walls are about
 * equally light, and that the walls stay within the sky. Each one builds its own scene, so they
 * don't depend on each other.
 */
#include "engine/render/Light.h"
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
        // The camera takes the height of the place, so that it looks at it straight and not at a
        // slant.
        camera->Owner()->SetLocalPosition({0, place.y, distance});
        camera->Render();
        return PixelAt(camera, place).r;
    };
    for (const Vector3 place : {BELOW_TITLE, IN_WORLDS_LIGHT})
        EXPECT_NE(brightness(place, -10), 0) << place.y;

    // Covers all that lies beyond z = 5 for a camera at z = 15. Any red in the pixel then comes
    // from something between the two, such as the back of the wall.
    MakeQuad(BLACK, {0, 0, 5}, "Unlit/Texture")->Owner()->SetLocalScale({20, 20, 1});
    camera->Owner()->SetLocalAngles({0, 180, 0});
    for (const Vector3 place : {BELOW_TITLE, IN_WORLDS_LIGHT})
        EXPECT_EQ(brightness(place, 15), 0) << "something hangs before the black sheet, at the height of " << place.y;
}
// The sun shines onto the one with the title, from before which the child builds.
TEST_F(ShowRoomTest, AllWallsAreAsLightAsTheFirstDownToTheFloor)
{
    constexpr Vector3 BESIDE_TITLE{9, -0.5f, 9};
    Instantiate(Load<SceneObject>("Prefabs/BuilderModeTray/RoomBG"))->SetLocalAngles({0, 90, 0});
    const Ref<SceneObject> sun = m_World->Create("sun");
    sun->SetLocalAngles({50, 0, 0});
    sun->AddComponent<Light>();
    const Ref<Camera> camera = MakeCamera();
    std::vector<int> brightness;
    for (const float turn : {0.0f, 90.0f, 180.0f, 270.0f})
    {
        const Quaternion way = Quaternion::FromAngles({0, turn, 0});
        camera->Owner()->SetLocalRotation(way);
        // Camera and target turn together, so each wall is seen from the same side and from 9
        // away. Only the light on it can differ.
        camera->Owner()->SetLocalPosition(way * Vector3{BESIDE_TITLE.x, BESIDE_TITLE.y, 0});
        camera->Render();
        brightness.push_back(PixelAt(camera, way * BESIDE_TITLE).r);
    }
    // Without this, four black walls would pass as equally light.
    EXPECT_GT(std::ranges::min(brightness), 0);
    EXPECT_LE(std::ranges::max(brightness) - std::ranges::min(brightness), 8) << testing::PrintToString(brightness);
}

// Where a corner of the room lay behind the sky, the walls seemed to stand apart.
TEST_F(ShowRoomTest, TheWholeRoomLiesBelowTheSky)
{
    const Ref<SceneObject> sky = Load<SceneObject>("Prefabs/Ambience/AmbienceController")->Child("Middle/Sky");
    const Ref<SceneObject> walls = Load<SceneObject>("Prefabs/BuilderModeTray/RoomBG")->Child("Room/Walls");
    // Half the width of the sky's mesh times its scale gives the radius.
    const float radius = sky->Get<MeshRenderer>()->SharedMesh()->LocalBounds().Extents().x * sky->LocalScale().x;
    float furthest = 0;
    for (const sVertex& corner : walls->Get<MeshRenderer>()->SharedMesh()->Vertices())
        if (corner.m_Position.y > 0.1f)
            furthest = std::max(furthest, corner.m_Position.Length());
    // One unit has to remain between them: with the furthest corner at 20, the radius must be more
    // than 21.
    EXPECT_GT(radius, furthest + 1);
}
}
