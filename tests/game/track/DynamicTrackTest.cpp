/*
 * Tests meshes that are built along a path at run time: the outline of the section that is drawn
 * along it, the sleepers baked into a few meshes, and the joints between neighbouring rails.
 * MakePath writes a template with a path of a chosen length and the wanted looks, creates it and
 * refreshes its mesh; OutlineOf does the like for a section made by hand. The last test uses the
 * real FreeDrive scene instead, since its rails have to fit each other.
 */
#include "game/track/meshes/DynamicTrack.h"

#include "engine/render/MeshRenderer.h"
#include "game/track/TrackController.h"
#include "game/track/meshes/DynamicMeshTrackPath.h"
#include "game/track/meshes/DynamicTrackMesh.h"
#include "tests/support/GameTest.h"

namespace game
{
// Tracks that draw themselves along their paths.
class DynamicTrackTest : public GameTest
{
protected:
    // A path straight ahead, of this length.
    Ref<DynamicMeshTrackPath> MakePath(float length, std::string looks)
    {
        // The template is replaced before it is loaded below. Four points lie in a line at 0, 1,
        // length - 1 and length, for example 0, 1, 11.5 and 12.5; the length must be above 2 to
        // keep them in this order.
        ReplaceResource("Test/Path.template", R"({ "components": [{ "type": "DynamicMeshTrackPath", "m_PathRenderer": "./Looks",
            "m_CurveDefinition": "DISTANCE", "m_PointDistance": 0.01, "m_AreTipsInitialized": true,
            "m_Points": [[0, 0, 0], [0, 0, 1], [0, 0, )" +
                                                  std::to_string(length - 1) + "], [0, 0, " + std::to_string(length) + R"(]] }],
            "children": [{ "name": "Looks", )" + looks +
                                                  " }] }");
        const auto path = Instantiate(Load<DynamicMeshTrackPath>("Test/Path"));
        Run(1);
        path->RefreshMesh();
        return path;
    }
    // Returns the keys of the edges that the renderer finds for a section with these corners and
    // triangles.
    std::vector<std::string> OutlineOf(std::vector<Vector3> corners, std::vector<std::uint32_t> triangles)
    {
        std::vector<sVertex> vertices;
        for (const Vector3 corner : corners)
            vertices.push_back({.m_Position = corner});
        // Sections are packaged; this one is lent to the renderer of a copy.
        const auto section = Load<Mesh>("Models/Shapes/RailSection");
        // This changes the loaded mesh itself, so it has to happen before the object that uses it
        // is created.
        section->Set(vertices, triangles);
        const auto renderer = Instantiate(Load<SceneObject>("Prefabs/Track/OwnRails"))->GetBelow<MeshExtrusionRenderer>();
        std::vector<std::string> keys;
        for (const auto& edge : renderer->Edges())
            keys.push_back(edge.GetKey());
        return keys;
    }
};

// Only edges that belong to a single triangle are sides. The square is cut along 0-2, which both
// triangles share, so four sides remain, and they follow one another. A key has the smaller number
// first, and so the side from 3 back to 0 is called "0-3". Two squares side by side have eight
// sides, of which the seam takes away two.
TEST_F(DynamicTrackTest, TheOutlineOfASectionGoesOnceAround)
{
    EXPECT_EQ(OutlineOf({{0, 0, 0}, {1, 0, 0}, {1, 1, 0}, {0, 1, 0}}, {0, 1, 2, 0, 2, 3}),
              (std::vector<std::string>{"0-1", "1-2", "2-3", "0-3"}));
    // Two halves with corners of their own where they meet: the seam is no side.
    EXPECT_EQ(OutlineOf({{0, 0, 0}, {1, 0, 0}, {1, 1, 0}, {0, 1, 0}, {1, 0, 0}, {2, 0, 0}, {2, 1, 0}, {1, 1, 0}},
                        {0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7})
                  .size(),
              6u);
}

// Checks how sleepers are grouped into meshes, where the last group lies, and that baking again
// replaces the old meshes.
TEST_F(DynamicTrackTest, ThingsStandAlongTheWholePathInFewMeshes)
{
    const auto path = MakePath(12.5f, R"("template": "Prefabs/Track/OwnRails")");
    const auto mesh = Cast<DynamicTrackMesh>(path->PathRenderer());
    mesh->BakeProps({});
    // Entries that point to nothing are left out, so meshes that have been destroyed don't count.
    const auto count = [&] { return std::ranges::count_if(mesh->PropContainers(), [](const auto& made) { return bool(made); }); };
    // 45 sleepers, every quarter of a tile: 20, 20 and 5, and what holds the three.
    EXPECT_EQ(count(), 4);
    // The last group holds sleepers 41 to 45. The first of them is 40 steps of 0.25 behind the
    // start, which is 10, and the fifth 1 further on. The box is 1.1 long: four steps, and 0.1 for
    // the thickness of a sleeper.
    const Bounds last = mesh->PropContainers().back()->Get<Renderer>()->WorldBounds();
    EXPECT_NEAR(last.m_Max.z, 11.17f, 0.05f);
    EXPECT_NEAR(last.m_Min.z, 10.07f, 0.05f);
    // Baking a second time must not leave the first four meshes beside the new ones.
    mesh->BakeProps({});
    EXPECT_EQ(count(), 4) << "the old ones went";
}

// The next path begins where the last step of this one ends.
TEST_F(DynamicTrackTest, StepsGoOnFromPathToPath)
{
    // With an end ratio of 1 the steps run up to the very end of the path, so that the remainder
    // depends on its length alone.
    const auto path =
        MakePath(12.5f, R"("template": "Prefabs/Track/OwnRails", "override": { "./Sleepers:TrackPropsData": { "m_EndRatio": 1 } })");
    const auto carried = Cast<DynamicTrackMesh>(path->PathRenderer())->BakeProps({});
    // What is carried over is the part of a step that still has to be covered on the next path. A
    // path of 12.4 would leave 0.15 after its last whole step, and so 0.1 would be carried. The
    // length is asked of the path itself and not taken from the 12.5 above.
    EXPECT_NEAR(carried.at("Sleeper"), 0.25f - std::fmod(path->Length(), 0.25f), 0.01f);
}

TEST_F(DynamicTrackTest, TheRailsOfTheFreeDriveMeetWithoutAGap)
{
    LoadScene("FreeDrive");
    Run(2);
    // The rails hang below the owner of the path, one renderer for each.
    const auto railsOf = [](const char* id)
    { return Cast<DynamicMeshTrackPath>(TrackController::Instance()->GetTrackPath(id))->Owner()->GetAllBelow<MeshExtrusionRenderer>(); };
    // Two neighbouring tracks of the scene, found by their ids.
    const auto left = railsOf("1,2:Track"), right = railsOf("0,2:Track");
    ASSERT_EQ(left.size(), 2u);
    for (const auto& rail : left)
    {
        // Stops here if a rail has no mesh, as its border is read below.
        ASSERT_TRUE(rail->GetMesh());
        // Each corner of its first or last slice lies exactly at one of the neighbour's.
        bool doMeet = false;
        // Either path may run in either direction, and it isn't known which rail continues which.
        // So both ends of this rail are held against both ends of each rail on the other side, and
        // one match is enough.
        for (const bool isStart : {false, true})
            for (const auto& other : right)
                for (const bool isOtherStart : {false, true})
                {
                    const auto border = rail->GetBorderVertices(true, isStart), its = other->GetBorderVertices(true, isOtherStart);
                    doMeet |= std::ranges::all_of(border,
                                                  [&](const auto& corner)
                                                  {
                                                      // The order of corners may differ between the two
                                                      // meshes, so each corner looks for a partner
                                                      // anywhere in the other slice, at most a
                                                      // ten-thousandth away.
                                                      return std::ranges::any_of(
                                                          its, [&](const auto& one)
                                                          { return Vector3::Distance(one.second, corner.second) < 1e-4f; });
                                                  });
                }
        EXPECT_TRUE(doMeet);
    }
    // The scene as a whole has to keep its number of track pieces too.
    EXPECT_EQ(FindFirst<DynamicTrack>()->TrackPieces().size(), 15u);
}
}
