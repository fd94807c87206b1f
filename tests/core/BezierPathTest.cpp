/*
 * Checks curves made of anchors and handles: how they become points, how a ratio leads to a place
 * and back, and how anchors are added, removed or generated. TestPath sets a curve and computes
 * its points in one step, so that the tests can ask about it right away. Several expected values
 * come from a straight path of length 10, where they can be followed by hand. A tween path and a
 * helper bound to a key are checked at the end.
 */
#include "core/maths/BezierPath.h"

#include "core/animation/TweenPath.h"
#include "core/maths/BezierHelperFunction.h"
#include "tests/support/GameTest.h"

#include <sanitizer/allocator_interface.h>

namespace game
{
// Lets a test say how the curve becomes points.
class TestPath : public BezierPath
{
    ENGINE_CLASS(TestPath, BezierPath)

public:
    // Writes the fields directly, so it has to announce the change itself before the points are
    // computed from them.
    void Set(std::vector<Vector3> points, eCurveDefinition definition, float distance = 1, int segments = 50)
    {
        m_Points = std::move(points);
        m_CurveDefinition = definition;
        m_PointDistance = distance;
        m_SegmentCount = segments;
        OnPathUpdated();
        PreCalculatePoints();
    }
};
ENGINE_FIELDS(TestPath)

class BezierPathTest : public GameTest
{
protected:
    // Ten long, along x; the handles divide it evenly, so that the ratio runs evenly too.
    const std::vector<Vector3> m_Straight{{0, 0, 0}, {10.0f / 3, 0, 0}, {20.0f / 3, 0, 0}, {10, 0, 0}};
    // Seven points are two segments that share the anchor (4, 0, 0). The handles on both sides of
    // it lie on one line with it, so the curve passes without a kink.
    const std::vector<Vector3> m_TwoSegments{{0, 0, 0}, {0, 4, 0}, {4, 4, 0}, {4, 0, 0}, {4, -4, 0}, {8, -4, 2}, {8, 0, 5}};
    Ref<SceneObject> m_Object = m_World->Create("Path");
    Ref<TestPath> m_Path = m_Object->AddComponent<TestPath>();
};

TEST_F(BezierPathTest, ANewPathIsAnArch)
{
    EXPECT_EQ(m_Path->Points(), (std::vector<Vector3>{{0, 0, 0}, {0.25f, 1, 0}, {0.75f, 1, 0}, {1, 0, 0}}));
    m_Path->PreCalculatePoints();
    EXPECT_EQ(m_Path->PathPoints().size(), 51u);
    EXPECT_EQ(m_Path->PathPoints()[25], (Vector3{0.5f, 0.75f, 0}));
    // One of the hundred chords is not counted.
    EXPECT_NEAR(m_Path->Length(), 1.87763f, 1e-4f);
}

TEST_F(BezierPathTest, PointsLieADistanceApart)
{
    m_Path->Set(m_Straight, eCurveDefinition::DISTANCE);
    ASSERT_EQ(m_Path->PathPoints().size(), 11u);
    for (int i = 0; i <= 10; ++i)
        EXPECT_NEAR(m_Path->PathPoints()[i].x, i, 1e-4f);

    m_Path->Set(m_TwoSegments, eCurveDefinition::DISTANCE, 0.1f);
    const auto& points = m_Path->PathPoints();
    // The last gap is left out, as it takes whatever length remains.
    for (std::size_t i = 1; i + 1 < points.size(); ++i)
        EXPECT_NEAR(Vector3::Distance(points[i - 1], points[i]), 0.1f, 1e-3f);
    const float last = Vector3::Distance(points[points.size() - 2], points.back());
    EXPECT_GT(last, 1e-5f);
    EXPECT_LE(last, 0.1f + 1e-4f);

    m_Path->Set(m_TwoSegments, eCurveDefinition::SEGMENT, 1, 20);
    EXPECT_NEAR(double(m_Path->PathPoints().size()), 21, 1);
    m_Path->Set(m_TwoSegments, eCurveDefinition::SEGMENT, 1, 0);
    EXPECT_EQ(m_Path->PathPoints().size(), 2u);
    m_Path->Set(m_TwoSegments, eCurveDefinition::LEGACY, 1, 1);
    EXPECT_EQ(m_Path->PathPoints().size(), 2u);
}

TEST_F(BezierPathTest, RatiosLeadAlongThePath)
{
    m_Object->SetPosition({0, 5, 0});
    m_Path->Set(m_Straight, eCurveDefinition::LEGACY);
    const float length = m_Path->Length();
    EXPECT_NEAR(length, 9.9f, 1e-3f);
    // Ratios run on the counted length of 9.9, so 0.25 leads to 2.475, but 1 leads to the true end
    // at 10. Below 0 and above 1 the ends hold.
    for (const auto& [ratio, x] :
         std::vector<std::pair<float, float>>{{-0.5f, 0}, {0, 0}, {0.25f, length / 4}, {0.5f, length / 2}, {1, 10}, {1.5f, 10}})
    {
        EXPECT_NEAR(m_Path->GetPointOnPath(ratio, eSpace::SELF).x, x, 1e-3f) << ratio;
        EXPECT_EQ(m_Path->GetPointOnPath(ratio, eSpace::WORLD).y, 5) << ratio;
    }
    EXPECT_NEAR(m_Path->GetNearestPoint({length / 2, 9, 3}, 0.01f, eSpace::WORLD), 0.5f, 1e-4f);
    // 1 is no multiple of 0.3, yet the end itself has to be found.
    EXPECT_EQ(m_Path->GetNearestPoint({99, 0, 0}, 0.3f, eSpace::SELF), 1);
    EXPECT_NEAR(m_Path->GetPointDistance(0.5f, BezierPath::RATIO_INCREMENT), length / 2, 0.11f);
}

TEST_F(BezierPathTest, APathWithoutLengthIsAPlace)
{
    // All points are the same, so dividing by the length would give NaN, which equals nothing and
    // would fail the check.
    m_Path->Set(std::vector<Vector3>(4), eCurveDefinition::LEGACY);
    EXPECT_EQ(m_Path->GetPointOnPath(0.5f, eSpace::SELF), Vector3());
}

TEST_F(BezierPathTest, QuestionsAllocateNothing)
{
    m_Path->Set(m_TwoSegments, eCurveDefinition::DISTANCE, 0.05f);
    static long s_Allocations = 0;
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { ++s_Allocations; }, [](const volatile void*) {});
    // This copy allocates once and proves that the hooks count; without it a number that stays put
    // would mean nothing.
    const std::vector<Vector3> counted = m_Path->PathWorldPoints();
    ASSERT_EQ(s_Allocations, 1);

    float sum = 0;
    for (float ratio = 0; ratio <= 1; ratio += 0.1f)
    {
        const Vector3 point = m_Path->GetPointOnPath(ratio, eSpace::WORLD);
        sum += m_Path->GetNearestPoint(point, 0.01f, eSpace::WORLD);
    }
    const long allocations = s_Allocations;
    EXPECT_EQ(allocations, 1);
    EXPECT_GT(sum, 0);
}

TEST_F(BezierPathTest, AnAnchorMoreKeepsTheShape)
{
    m_Path->Set(m_TwoSegments, eCurveDefinition::LEGACY, 1, 10);
    const Vector3 on = m_Path->PathPoints()[13];
    const float length = m_Path->Length();
    // Slightly beside the path, yet the new anchor lands on it. It comes with two handles, so 7
    // points become 10, and its index of 6 shows that it split the second segment.
    m_Path->Add(on + Vector3{0, 0, 0.01f});
    ASSERT_EQ(m_Path->Points().size(), 10u);
    EXPECT_EQ(m_Path->Points()[6], on);
    EXPECT_NEAR(m_Path->Length(), length, 0.1f);
    m_Path->PreCalculatePoints();
    const float halfway = m_Path->GetNearestPoint(on, 0.001f, eSpace::SELF);
    EXPECT_NEAR(Vector3::Distance(m_Path->GetPointOnPath(halfway, eSpace::SELF), on), 0, 0.05f);
}

TEST_F(BezierPathTest, PathsGrowAndShrinkAtTheEnd)
{
    m_Path->Set(m_Straight, eCurveDefinition::LEGACY);
    m_Path->Extend();
    EXPECT_EQ(m_Path->Points().size(), 7u);
    EXPECT_EQ(m_Path->Points()[6], (Vector3{11, 0, 0}));
    m_Path->Reduce();
    // The second call finds one segment left and must keep it.
    m_Path->Reduce();
    EXPECT_EQ(m_Path->Points(), m_Straight);
    const Vector3 halfway = m_Path->GetPointOnPath(0.5f, eSpace::SELF);
    // With a ratio it splits the path there: the new anchor goes to index 3 and the old end moves
    // to 6.
    m_Path->Extend(0.5f);
    EXPECT_EQ(m_Path->Points()[3], halfway);
    EXPECT_EQ(m_Path->Points()[6], m_Straight[3]);
}

TEST_F(BezierPathTest, AnArcLeadsOverItsApex)
{
    // The handles lie two thirds of the way from their ends to the apex (1, 3), which gives x 2/3
    // and 4/3 and y 2. The curve itself peaks at 1.5.
    m_Path->GenerateFourPointBezier({{0, 0, 0}, {2, 0, 0}}, 3, eSpace::SELF);
    EXPECT_EQ(m_Path->Points(), (std::vector<Vector3>{{0, 0, 0}, {2.0f / 3, 2, 0}, {4.0f / 3, 2, 0}, {2, 0, 0}}));

    m_Object->SetPosition({1, 0, 0});
    // Here the middle point is the apex, and the object's position is taken off, which gives the
    // same curve as before.
    m_Path->GenerateFourPointBezier({{1, 0, 0}, {2, 3, 0}, {3, 0, 0}}, 0, eSpace::WORLD);
    EXPECT_EQ(m_Path->Points()[1], (Vector3{2.0f / 3, 2, 0}));

    // One point is too few and four are too many; both calls are logged and leave the path as it
    // was.
    m_Path->GenerateFourPointBezier({{0, 0, 0}}, 3, eSpace::SELF);
    m_Path->GenerateFourPointBezier(m_Straight, 3, eSpace::SELF);
    EXPECT_EQ(TakeLogged().size(), 2u);
    EXPECT_EQ(m_Path->Points()[3], (Vector3{2, 0, 0}));
}

TEST_F(BezierPathTest, PlacesOfATweenPathMayMoveWithIt)
{
    const auto path = m_Object->AddComponent<TweenPath>();
    path->SetPathPoints({{1, 0, 0}});
    m_Object->SetPosition({0, 5, 0});
    EXPECT_EQ(path->GetWorldSpaceNodes()[0], (Vector3{1, 0, 0}));
    path->SetLocal(true);
    EXPECT_EQ(path->GetWorldSpaceNodes()[0], (Vector3{1, 5, 0}));
}

TEST_F(BezierPathTest, AHelperWorksWhileItsKeyIsHeld)
{
    Vector3 found{NAN, 0, 0};
    // The place is captured by reference, so the helper sees what is set later.
    BezierHelperFunction helper(7, "Snap", [&] { return found; }, [](Vector3 position) { return position * 2; });
    helper.ProcessHelperFunction(7);
    EXPECT_FALSE(helper.IsBeingUsed()) << "there was no place";
    found = {1, 2, 3};
    helper.ProcessHelperFunction(6);
    EXPECT_FALSE(helper.IsBeingUsed());
    helper.ProcessHelperFunction(7);
    EXPECT_EQ(helper.OutputPosition(), found);
    helper.ProcessHelperFunction(Vector3{1, 1, 1});
    EXPECT_EQ(helper.OutputPosition(), (Vector3{2, 2, 2}));
    // Key 6 isn't the helper's own 7, and that ends its use.
    helper.CheckFunctionRelease(6);
    EXPECT_FALSE(helper.IsBeingUsed());
}
}
