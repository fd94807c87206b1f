/*
 * Checks how a rectangle gets its place and size from its anchors, pivot and offsets, and that
 * these follow when the parent or the position changes. Most tests hang a rectangle on m_Screen,
 * 1000 by 600 with its middle at 0, and compare exact numbers. Places and sizes are right as soon
 * as a setter returns. Only the first report of a size needs a frame.
 */
#include "engine/canvas/RectTransform.h"

#include "tests/support/GameTest.h"

namespace game
{
// Keeps a count of its changes of size, and may answer with one of its own.
class SizeProbe : public Component
{
    ENGINE_CLASS(SizeProbe, Component)

public:
    int m_Changes = 0;
    std::function<void()> m_Do;

protected:
    void OnRectChanged() override
    {
        // Counted before m_Do runs, so changes that m_Do makes are counted as well.
        ++m_Changes;
        if (m_Do)
            m_Do();
    }
};
ENGINE_FIELDS(SizeProbe)

class RectTransformTest : public GameTest
{
protected:
    Ref<RectTransform> MakeRect(std::string name, Ref<RectTransform> parent = {})
    {
        return Make<RectTransform>(std::move(name), parent ? parent->Owner() : nullptr);
    }
    const Ref<RectTransform> m_Screen = MakeRect("screen");

    RectTransformTest() { m_Screen->SetSize({1000, 600}); }
};

TEST_F(RectTransformTest, FollowsThePointsOfItsParent)
{
    const auto close = MakeRect("close", m_Screen), title = MakeRect("title", m_Screen);
    close->SetAnchors({1, 1}, {1, 1});
    close->SetPivot({1, 1});
    close->SetAnchoredPosition({-10, -10});
    title->SetAnchors({0, 1}, {1, 1});
    // The offsets are distances of the lower left and upper right corners from their anchors. The
    // width is 1000 - 50 - 150 = 800. With a parent of 500 it becomes 300 while the offsets stay.
    title->SetOffsets({50, -80}, {-150, 0});
    // The pivot is the upper right corner, 10 inside that of the parent: 500 - 10 = 490 and 300 -
    // 10 = 290.
    EXPECT_EQ(close->Owner()->LocalPosition(), (Vector3{490, 290, 0}));
    EXPECT_EQ(title->Size(), (Vector2{800, 80}));

    m_Screen->SetSize({500, 300});
    EXPECT_EQ(close->Owner()->LocalPosition(), (Vector3{240, 140, 0}));
    EXPECT_EQ(close->AnchoredPosition(), (Vector2{-10, -10}));
    EXPECT_EQ(title->Size(), (Vector2{300, 80}));
    EXPECT_EQ(title->OffsetMin(), (Vector2{50, -80}));
    // Only the left edge moves, so the width is 500 - 100 - 150 = 250.
    title->SetOffsetMin({100, -80});
    EXPECT_EQ(title->OffsetMax(), (Vector2{-150, 0}));
    EXPECT_EQ(title->Size(), (Vector2{250, 80}));

    // Lower left, upper left, upper right, lower right.
    const auto corners = close->WorldCorners();
    EXPECT_EQ(corners[0], (Vector3{140, 40, 0}));
    EXPECT_EQ(corners[1], (Vector3{140, 140, 0}));
    EXPECT_EQ(corners[3], (Vector3{240, 40, 0}));
}

TEST_F(RectTransformTest, SizesCanBeSetWhateverTheAnchorsAre)
{
    const auto rect = MakeRect("rect", m_Screen);
    rect->SetAnchors({0, 0}, {1, 0.5f});
    rect->SetSize({200, 100});
    EXPECT_EQ(rect->Size(), (Vector2{200, 100}));
    // The anchors span 1000 by 300. The delta is what the size adds to that: 200 - 1000 = -800 and
    // 100 - 300 = -200.
    EXPECT_EQ(rect->SizeDelta(), (Vector2{-800, -200}));
    rect->SetSize(eAxis::VERTICAL, 50);
    EXPECT_EQ(rect->Size(), (Vector2{200, 50}));
}

TEST_F(RectTransformTest, OtherWaysToMoveItCount)
{
    const auto rect = MakeRect("rect", m_Screen);
    rect->SetAnchors({1, 0}, {1, 0});
    rect->Owner()->SetPosition({0, 0, 5});
    // The anchor is the lower right corner at 500, -300, and the middle is 500 left of it and 300
    // above. When the parent shrinks to 800 the corner moves to 400, and the rectangle goes along
    // to -100.
    EXPECT_EQ(rect->AnchoredPosition(), (Vector2{-500, 300}));
    m_Screen->SetSize({800, 600});
    EXPECT_EQ(rect->Owner()->Position(), (Vector3{-100, 0, 5}));
}

TEST_F(RectTransformTest, HiddenOnesAndCopiesLieRightToo)
{
    const auto panel = MakeRect("panel", m_Screen);
    panel->Owner()->SetActive(false);
    const auto rect = MakeRect("rect", panel);
    rect->SetAnchors({0, 0}, {0, 0});
    rect->SetAnchoredPosition({20, 20});
    // The parent is inactive and gets its size last. The child still follows: its corner is at
    // -200, and 20 further is -180.
    panel->SetSize({400, 400});
    EXPECT_EQ(rect->Owner()->LocalPosition(), (Vector3{-180, -180, 0}));

    rect->Owner()->SetLocalPosition({-100, -100, 0});
    const auto copy = Instantiate(rect, m_Screen->Owner());
    EXPECT_EQ(copy->AnchoredPosition(), (Vector2{100, 100}));
    // The copy keeps its distance of 100 from the corner, which is at -500, -300 in the new
    // parent.
    EXPECT_EQ(copy->Owner()->LocalPosition(), (Vector3{-400, -200, 0}));

    // Here the place in the world is kept instead, so the distance from the new corner is worked
    // out anew: -100 + 500 = 400 and -100 + 300 = 200.
    rect->Owner()->AttachKeepingWorld(m_Screen->Owner());
    EXPECT_EQ(rect->Owner()->Position(), (Vector3{-100, -100, 0}));
    EXPECT_EQ(rect->AnchoredPosition(), (Vector2{400, 200}));
}

TEST_F(RectTransformTest, ChangesOfSizeAreToldAtOnceAndEndAlthoughHandlersDisagree)
{
    const auto rect = MakeRect("rect", m_Screen);
    const auto probe = rect->Owner()->AddComponent<SizeProbe>();
    // Also the first one, once the object is there.
    Run(1);
    EXPECT_EQ(probe->m_Changes, 1);
    rect->SetSize({10, 10});
    EXPECT_EQ(probe->m_Changes, 2);
    // The same size again, or a mere move, is no change of size and isn't told.
    rect->SetSize({10, 10});
    rect->SetAnchoredPosition({3, 3});
    EXPECT_EQ(probe->m_Changes, 2);

    // The answer settles: it makes 40 by 20, and asked again it sets the same size, which ends it.
    probe->m_Do = [&] { rect->SetSize({rect->Size().x, rect->Size().x / 2}); };
    rect->SetSize({40, 40});
    EXPECT_EQ(rect->Size(), (Vector2{40, 20}));
    // This answer never agrees with itself, as each change asks for double the size. The test
    // passes if the calls return at all, so no size is checked.
    probe->m_Do = [&] { rect->SetSize(rect->Size() * 2); };
    rect->SetSize({1, 1});
    Run(2);
}
}
