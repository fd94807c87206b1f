/*
 * Checks that the places where a chest may hide in track and stunt pieces are nearly free of
 * visible geometry. The test loads the prefabs from the two resource folders one after another and
 * visits the treasure anchors of those that can hold a chest. PointsInChest spreads points over
 * the triangles of a piece and counts those that fall into a box above the anchor. A piece passes
 * with fewer than 60 such points at each anchor.
 */
#include "engine/render/MeshRenderer.h"
#include "engine/resources/ResourceFolders.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/TreasureAnchorComponent.h"
#include "tests/support/GameTest.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
namespace
{
// How many points of what can be seen lie inside a chest, in places some millimetres apart.
int PointsInChest(const SceneObject& piece, const SceneObject& anchor)
{
    constexpr float GRAIN = 0.02f;
    constexpr Vector3 HALF{0.1f, 0.1f, 0.08f};
    int count = 0;
    for (const Ref<MeshRenderer>& renderer : piece.GetAllBelow<MeshRenderer>())
    {
        if (!renderer->SharedMesh())
            continue;
        const auto& corners = renderer->SharedMesh()->Vertices();
        const auto& triangles = renderer->SharedMesh()->Triangles();
        // Measured from the middle of the box, 0.13 above the anchor. With a half height of 0.1
        // the box begins 0.03 above it, so the ground the chest stands on doesn't count.
        const auto corner = [&](std::size_t i)
        { return renderer->Owner()->ToWorld(corners[triangles[i]].m_Position) - anchor.Position() - Vector3{0, 0.13f, 0}; };
        for (std::size_t i = 0; i < triangles.size(); i += 3)
        {
            const Vector3 from = corner(i), first = corner(i + 1) - from, second = corner(i + 2) - from;
            // Keeps neighbouring points closer than GRAIN along both edges. Edges of 0.05 give 3
            // steps and, with a + b at most 3, ten points within the triangle.
            const int steps = 1 + int(std::max(first.Length(), second.Length()) / GRAIN);
            for (int a = 0; a <= steps; ++a)
                for (int b = 0; a + b <= steps; ++b)
                {
                    const Vector3 at = from + first * (float(a) / float(steps)) + second * (float(b) / float(steps));
                    count += std::abs(at.x) < HALF.x && std::abs(at.y) < HALF.y && std::abs(at.z) < HALF.z;
                }
        }
    }
    return count;
}
}

using HidingPlacesTest = GameTest;

TEST_F(HidingPlacesTest, NothingStandsWhereAChestHides)
{
    AutoLoader::SetCanAutoLoadAsync(false);
    int count = 0;
    for (const char* const tray : {"Tracks/", "Stunts/"})
        for (const auto& file : std::filesystem::directory_iterator(ResourceFolders().front() / "Prefabs/GridObjects" / tray))
        {
            const Ref<GridObject> piece = Instantiate(Load<GridObject>("Prefabs/GridObjects/" + (tray + file.path().stem().string())));
            Run(2);
            if (piece->CanContainsTreasure())
                for (const TreasureAnchor& anchor : piece->GetTreasureAnchorComponent()->TreasureAnchors())
                {
                    ++count;
                    // A blade of grass may.
                    EXPECT_LT(PointsInChest(*piece->Owner(), *anchor.m_Anchor), 60) << file.path().stem() << " " << anchor.m_Anchor->Name();
                }
            Destroy(piece->Owner());
        }
    // Without this the test would also pass if the folders held no piece with an anchor.
    EXPECT_GT(count, 60);
}
}
