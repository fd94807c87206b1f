/*
 * Tests the cutting of outlines into triangles and the component that shows such an outline. The
 * static functions are tried on bare lists of points. After that a component on a scene object
 * gives one mesh to both the renderer and the collider, and Refresh is called after its place or
 * corners change, before it is asked about points.
 */
#include "core/maths/Polygon.h"

#include "engine/physics/MeshCollider.h"
#include "tests/support/GameTest.h"

namespace game
{
class PolygonTest : public GameTest
{
protected:
    // A square with the corner at (1, 1) pushed in.
    const std::vector<Vector2> m_Arrow{{0, 0}, {2, 0}, {0.5f, 0.5f}, {0, 2}};
    Ref<SceneObject> m_Object = m_World->Create("Lake");
};

TEST_F(PolygonTest, IsCutIntoTriangles)
{
    // Both directions of the outline give the same clockwise triangles: 3, 2, 1 stands for (0, 1),
    // (1, 1), (1, 0) here, as 0, 1, 2 does for the reversed list below.
    EXPECT_EQ(Polygon::Triangulate({{0, 0}, {1, 0}, {1, 1}, {0, 1}}), (std::vector<std::uint32_t>{3, 2, 1, 1, 0, 3}));
    EXPECT_EQ(Polygon::Triangulate({{0, 1}, {1, 1}, {1, 0}, {0, 0}}), (std::vector<std::uint32_t>{0, 1, 2, 2, 3, 0}));
    EXPECT_EQ(Polygon::Triangulate(m_Arrow).size(), 6u);
    // No points, too few, three on one line, and an outline that crosses itself: each gives an
    // empty list.
    for (const std::vector<Vector2>& none :
         {std::vector<Vector2>{}, {{0, 0}, {1, 1}}, {{0, 0}, {1, 1}, {2, 2}}, {{0, 0}, {1, 1}, {1, 0}, {0, 1}}})
        EXPECT_TRUE(Polygon::Triangulate(none).empty());
    // The area carries a sign: positive for a counter-clockwise outline, negative for a clockwise
    // one.
    EXPECT_EQ(Polygon::ComputeArea({{0, 0}, {1, 0}, {1, 1}, {0, 1}}), 1);
    EXPECT_EQ(Polygon::ComputeArea({{0, 1}, {1, 1}, {1, 0}, {0, 0}}), -1);
    EXPECT_EQ(Polygon::GenerateUnitCircle(4), (std::vector<Vector3>{{1, 0, 0}, {0, 1, 0}, {-1, 0, 0}, {0, -1, 0}}));
}

TEST_F(PolygonTest, ShowsItselfAndKnowsItsInside)
{
    const auto renderer = m_Object->AddComponent<MeshRenderer>();
    const auto collider = m_Object->AddComponent<MeshCollider>();
    const auto lake = m_Object->AddComponent<Polygon>();
    EXPECT_FALSE(renderer->IsEnabled());
    lake->SetRender(true);
    EXPECT_TRUE(renderer->IsEnabled());
    EXPECT_EQ(renderer->SharedMesh()->Triangles().size(), 3u);
    EXPECT_EQ(collider->GetMesh(), renderer->SharedMesh());

    m_Object->SetPosition({10, 0, 3});
    lake->Refresh();
    // Points are given in world space and their depth is ignored, so 99 does as well as 3.
    EXPECT_TRUE(lake->IsInside({10, 0, 99}));
    EXPECT_FALSE(lake->IsInside({0, 0, 3}));
    for (int i = 0; i < 20; ++i)
    {
        // A random point may lie on the very edge, so it is drawn a little towards the centre at x
        // = 10: 10.5 becomes 10.4995, while 10 stays 10.
        const Vector2 point = lake->GetRandomPoint();
        EXPECT_TRUE(lake->IsInside({point.x * 0.999f + 0.01f, point.y * 0.999f, 0}));
    }
    for (int i = 0; i < 3; ++i)
        lake->SetVertice(i, {float(i), 0});
    lake->SetVertice(3, {0, 0});
    lake->Refresh();
    EXPECT_FALSE(lake->IsValid());
    EXPECT_FALSE(lake->IsInside({10, 0, 3}));
    EXPECT_TRUE(std::isnan(lake->GetRandomPoint().x));
    // The corners at 0, 1 and 2 give 1 + 1; the way back to the first is not counted.
    EXPECT_EQ(lake->Length(), 2);

    const Ref<Mesh> mesh = renderer->SharedMesh();
    Destroy(m_Object);
    Run(2);
    EXPECT_FALSE(mesh) << "it goes with whoever showed it";
}

TEST_F(PolygonTest, CanBeABlockToCollideWith)
{
    const auto block = Instantiate(Load<SceneObject>("Core/Block"));
    const Ref<Mesh> mesh = block->Get<MeshCollider>()->GetMesh();
    EXPECT_EQ(mesh->LocalBounds().Size(), (Vector3{2, 1, 4}));
    // Front, back, and two triangles for each of four edges.
    EXPECT_EQ(mesh->Triangles().size(), 3u * (2 + 2 + 8));
}
}
