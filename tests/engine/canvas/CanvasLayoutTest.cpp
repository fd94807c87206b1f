/*
 * Checks how layout groups, fitters and the layout pass place and size rectangles. The helpers
 * build groups and children with known sizes, Run or a direct call lets the pass happen, and
 * Places writes the result as text. Changes mostly show only after a pass, so a check right after
 * a setter would read the old places. The last test follows the calls that one component gets
 * during a pass.
 */
#include "engine/canvas/Fitters.h"
#include "engine/canvas/GridLayoutGroup.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/RowLayoutGroup.h"
#include "tests/support/GameTest.h"

namespace game
{
class CanvasLayoutTest : public GameTest
{
protected:
    template <class Group>
    Ref<Group> MakeGroup(Vector2 size, Ref<SceneObject> parent = {})
    {
        const auto rect = Make<RectTransform>("group", parent);
        // With the pivot in the lower left corner, the local position of a child is its corner
        // measured from that of the group.
        rect->SetPivot({0, 0});
        rect->SetSize(size);
        return rect->Owner()->AddComponent<Group>();
    }
    Ref<LayoutElement> MakeChild(Ref<Component> group, float width, float height)
    {
        const auto rect = Make<RectTransform>("child", group->Owner());
        rect->SetPivot({0, 0});
        const auto element = rect->Owner()->AddComponent<LayoutElement>();
        element->SetPreferredWidth(width);
        element->SetPreferredHeight(height);
        return element;
    }
    // The lower left corners and sizes of all children.
    static std::string Places(Ref<Component> group)
    {
        // Each child is written as x,y:width x height. Fractions are cut off, so 17.5 reads as 17,
        // and inactive children are left out.
        std::string places;
        for (std::size_t i = 0; i < group->Owner()->ChildCount(); ++i)
        {
            const auto child = group->Owner()->Child(i);
            const Vector2 size = child->Get<RectTransform>()->Size();
            if (child->IsActive())
                places += std::to_string(int(child->LocalPosition().x)) + "," + std::to_string(int(child->LocalPosition().y)) + ":" +
                          std::to_string(int(size.x)) + "x" + std::to_string(int(size.y)) + " ";
        }
        return places;
    }
};

TEST_F(CanvasLayoutTest, ARowSharesItsRoom)
{
    const auto row = MakeGroup<HorizontalLayoutGroup>({300, 100});
    row->SetSpacing(10);
    row->SetPadding({.m_Left = 20, .m_Bottom = 5});
    row->SetChildExpand(false, false);
    const auto first = MakeChild(row, 50, 30), second = MakeChild(row, 100, 200);
    Run(1);
    // The first begins at the padding of 20 and hangs from the top: 100 - 30 = 70. The second
    // follows at 20 + 50 + 10 = 80, and its height of 200 is cut to the 95 above the bottom
    // padding.
    EXPECT_EQ(Places(row), "20,70:50x30 80,5:100x95 ");
    row->SetChildAlignment(eTextAnchor::LOWER_RIGHT);
    Run(1);
    // Both and the gap need 160, so the row begins at 300 - 160 = 140.
    EXPECT_EQ(Places(row), "140,5:50x30 200,5:100x95 ");
    second->SetFlexibleWidth(1);
    Run(1);
    // The flexible one takes all that is left: 300 - 20 - 50 - 10 = 220.
    EXPECT_EQ(Places(row), "20,5:50x30 80,5:220x95 ");

    // Too little room takes the same part from each.
    second->SetFlexibleWidth(-1);
    // After padding and gap, 125 is left for a wish of 150. The second may not go below 100, so
    // the first gets the other 25, half of its 50.
    second->SetMinWidth(100);
    row->Get<RectTransform>()->SetSize({155, 100});
    Run(1);
    EXPECT_EQ(Places(row), "20,5:25x30 55,5:100x95 ");

    // What is inactive, ignored or gone takes no room.
    first->Owner()->SetActive(false);
    Run(1);
    // Alone at the right edge, it begins at 155 - 100 = 55.
    EXPECT_EQ(Places(row), "55,5:100x95 ");
    first->Owner()->SetActive(true);
    second->SetIgnored(true);
    Run(1);
    // The ignored one keeps its last place, and the other is laid out as if it were alone: 155 -
    // 50 = 105.
    EXPECT_EQ(Places(row), "105,5:50x30 55,5:100x95 ");
    Destroy(second->Owner());
    // As the first child, the new one goes before the older one. Together they need 60 + 10 + 50 =
    // 120, so they begin at 35.
    MakeChild(row, 60, 30)->Owner()->SetChildIndex(0);
    Run(1);
    EXPECT_EQ(Places(row), "35,5:60x30 105,5:50x30 ");
}

TEST_F(CanvasLayoutTest, AColumnBeginsAtTheTopAndLeavesSizesThatAreNotItsOwn)
{
    const auto column = MakeGroup<VerticalLayoutGroup>({100, 300});
    column->SetChildExpand(true, false);
    // The height is not controlled, so the children keep their own 40 and 60, and the preferred 30
    // is not used.
    column->SetChildControl(true, false);
    MakeChild(column, 50, 30)->Get<RectTransform>()->SetSize({1, 40});
    MakeChild(column, 50, 30)->Get<RectTransform>()->SetSize({1, 60});
    Run(1);
    EXPECT_EQ(Places(column), "0,260:100x40 0,200:100x60 ");
    column->SetChildExpand(true, true);
    Run(1);
    // The spare 200 is shared, so the first slot is 40 + 100 = 140 high. The second begins at 160
    // from below and its child hangs from there, down to 100.
    EXPECT_EQ(Places(column), "0,260:100x40 0,100:100x60 ");
}

TEST_F(CanvasLayoutTest, AGridFillsRows)
{
    const auto grid = MakeGroup<GridLayoutGroup>({100, 100});
    grid->SetCellSize({30, 20});
    grid->SetSpacing({5, 10});
    for (int i = 0; i < 4; ++i)
        MakeChild(grid, 1, 1);
    Run(1);
    // Three cells and two gaps need exactly 100, so the fourth cell starts a new row, 20 + 10
    // lower.
    EXPECT_EQ(Places(grid), "0,80:30x20 35,80:30x20 70,80:30x20 0,50:30x20 ");
    grid->SetConstraint(eGridConstraint::FIXED_COLUMN_COUNT, 2);
    grid->SetChildAlignment(eTextAnchor::LOWER_CENTER);
    Run(1);
    // Two columns are 65 wide, which leaves 17.5 on either side. The two rows are 50 high and
    // stand on the bottom.
    EXPECT_EQ(Places(grid), "17,30:30x20 52,30:30x20 17,0:30x20 52,0:30x20 ");
    EXPECT_EQ(CanvasLayout::PreferredSize(grid->Get<RectTransform>(), eAxis::HORIZONTAL), 65);
}

TEST_F(CanvasLayoutTest, ListsGrowWithWhatIsInThem)
{
    // A list in a list: the inner one decides the height of the outer one in one pass.
    const auto outer = MakeGroup<VerticalLayoutGroup>({200, 10});
    outer->SetChildExpand(true, false);
    outer->Owner()->AddComponent<ContentSizeFitter>()->SetFit(eFit::UNCONSTRAINED, eFit::PREFERRED_SIZE);
    MakeChild(outer, 10, 40);
    const auto inner = MakeGroup<VerticalLayoutGroup>({1, 1}, outer->Owner());
    inner->SetPadding({.m_Top = 5});
    const auto line = MakeChild(inner, 10, 20);
    MakeChild(inner, 10, 20);
    Run(1);
    // The inner list needs 5 + 20 + 20 = 45, and with the 40 above it that makes 85. The width
    // stays as it was because its fit is unconstrained.
    EXPECT_EQ(outer->Get<RectTransform>()->Size(), (Vector2{200, 85}));
    line->SetPreferredHeight(100);
    // Rebuild works at once, without a frame: 40 + 5 + 100 + 20 = 165.
    CanvasLayout::Rebuild(outer->Get<RectTransform>());
    EXPECT_EQ(outer->Get<RectTransform>()->Size(), (Vector2{200, 165}));

    // Switched off, layouts keep the last sizes.
    outer->SetEnabled(false);
    inner->SetEnabled(false);
    outer->Get<ContentSizeFitter>()->SetEnabled(false);
    line->SetPreferredHeight(10);
    Run(1);
    EXPECT_EQ(outer->Get<RectTransform>()->Size(), (Vector2{200, 165}));
}

TEST_F(CanvasLayoutTest, ShapesAreKept)
{
    const auto parent = Make<RectTransform>("parent");
    parent->SetSize({400, 100});
    const auto rect = Make<RectTransform>("picture", parent->Owner());
    const auto fitter = rect->Owner()->AddComponent<AspectRatioFitter>();
    fitter->SetAspectRatio(2);
    // The parent is 400 by 100 and the ratio is 2. Fitting in gives 200 by 100, as the height is
    // the limit, and covering gives 400 by 200, as the width is.
    const std::pair<eAspectMode, Vector2> cases[] = {
        {eAspectMode::NONE, {60, 100}},
        {eAspectMode::WIDTH_CONTROLS_HEIGHT, {60, 30}},
        {eAspectMode::HEIGHT_CONTROLS_WIDTH, {200, 100}},
        {eAspectMode::FIT_IN_PARENT, {200, 100}},
        {eAspectMode::ENVELOPE_PARENT, {400, 200}},
    };
    for (const auto& [mode, size] : cases)
    {
        // Switched off first, so the mode of the previous case cannot change the size that is set
        // next.
        fitter->SetMode(eAspectMode::NONE);
        rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        rect->SetSize({60, 100});
        fitter->SetMode(mode);
        EXPECT_EQ(rect->Size(), size) << int(mode);
    }
    parent->SetSize({400, 300});
    Run(1);
    // The last mode still covers the parent. A width of 400 would give only 200 in height, so the
    // height of 300 decides.
    EXPECT_EQ(rect->Size(), (Vector2{600, 300}));
}

// Writes down the calls that it gets.
class PassProbe : public Component, public ICanvasElement
{
    ENGINE_CLASS(PassProbe, Component)

public:
    // A digit for each stage, then L when the layout is done and G when the graphics are.
    std::string m_Calls;
    void OnRebuild(eLayoutStage stage) override { m_Calls += std::to_string(int(stage)); }
    void OnLayoutCompleted() override { m_Calls += "L"; }
    void OnGraphicsCompleted() override { m_Calls += "G"; }

protected:
    void OnEnable() override { CanvasLayout::Ask(this); }
    void OnDisable() override { CanvasLayout::Forget(this); }
};
ENGINE_FIELDS(PassProbe)

TEST_F(CanvasLayoutTest, ComponentsHearOfThePassThatTheyAskFor)
{
    const auto probe = Make<PassProbe>("probe");
    // It has asked already on being enabled. Asking twice still gives one pass, and the second
    // frame adds no other.
    CanvasLayout::Ask(&*probe);
    Run(2);
    EXPECT_EQ(probe->m_Calls, "012LG");
    probe->SetEnabled(false);
    probe->SetEnabled(true);
    // Runs the pass directly, without a frame.
    CanvasLayout::Update();
    EXPECT_EQ(probe->m_Calls, "012LG012LG");
    probe->SetEnabled(false);
    probe->SetEnabled(true);
    // Disabling takes the request back before the pass comes, so nothing is added to the calls.
    probe->SetEnabled(false);
    Run(1);
    EXPECT_EQ(probe->m_Calls, "012LG012LG");
}
}
