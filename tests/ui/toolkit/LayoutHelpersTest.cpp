/*
 * Builds small canvas parts from JSON and checks what the layout helpers make of them: sizes
 * worked out by groups and scalers, components switched off, points measured against the screen,
 * and pictures faded in and out. Most tests go the same way: MakeFrom puts a template in place,
 * instantiates it below the canvas and runs it, and the test then reads sizes or flags from the
 * components. Changes made after that need a direct rebuild or more steps before they are read.
 * The last test takes a card from the resources and asks the physics instead.
 */
#include "ui/toolkit/LayoutHelpers.h"

#include "engine/canvas/Fitters.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/physics/Physics.h"
#include "tests/engine/canvas/CanvasTest.h"
#include "ui/toolkit/GraphicFader.h"
#include "ui/toolkit/LayoutFinalizer.h"
#include "ui/toolkit/ScreenUtility.h"
#include "ui/toolkit/SpriteSwapper.h"

namespace game
{
class LayoutHelpersTest : public CanvasTest
{
protected:
    Ref<SceneObject> MakeFrom(const char* json)
    {
        // The template is stored with its ending but loaded without it. The two steps afterwards
        // let the components start and lay out, so callers can read sizes at once.
        ReplaceResource("Part.template", json);
        const auto part = Instantiate(Load<SceneObject>("Part"), m_Canvas->Owner());
        Run(2);
        return part;
    }
};

TEST_F(LayoutHelpersTest, ARowIsPartedAsItsPictureAsks)
{
    const auto row = MakeFrom(R"({
        "components": [
            { "type": "RectTransform", "m_SizeDelta": [420, 200] }, { "type": "LayoutElement" },
            { "type": "SplitLayoutGroup", "m_ParentRectTransform": ".", "m_LeftTransform": "./Left", "m_RightTransform": "./Right", "m_Spacing": 20,
              "m_LeftChildren": ["./Left/A"], "m_RightChildren": ["./Right/A", "./Right/B"], "m_WidthRatio": 0.6, "m_DefaultInverseRatio": 0.5,
              "m_ControlsWidth": false, "m_ControlsHeight": false, "m_ExpandsWidth": false }
        ],
        "children": [
            { "name": "Left", "components": [ { "type": "RectTransform" } ], "children": [ { "name": "A", "components": [ { "type": "RectTransform" } ] } ] },
            { "name": "Right", "components": [ { "type": "RectTransform" } ],
              "children": [ { "name": "A", "components": [ { "type": "RectTransform" } ] }, { "name": "B", "components": [ { "type": "RectTransform" } ] } ] }
        ] })");
    // Widths come from the 420 of the row: with both halves shown, 20 of spacing leaves 400, and
    // 0.6 of that is 240 for the left and 160 for the right. The height 120 is 240 * 0.5. With the
    // right half alone, its two children get (420 - 20) / 2 = 200 each, which makes 100 high. The
    // first case comes again at the end, since hiding a half must leave nothing behind.
    struct sCase
    {
        bool m_HasLeft, m_HasRight;
        Vector2 m_Left, m_Right;
    };
    // Alone, two in their half are as high as half of the width makes it.
    for (const sCase& one : {sCase{true, true, {240, 120}, {160, 120}},
                             {false, true, {0, 100}, {420, 100}},
                             {true, false, {420, 200}, {0, 200}},
                             {true, true, {240, 120}, {160, 120}}})
    {
        row->Child("Left/A")->SetActive(one.m_HasLeft);
        row->Child("Right/A")->SetActive(one.m_HasRight);
        row->Child("Right/B")->SetActive(one.m_HasRight);
        CanvasLayout::Rebuild(row->Get<RectTransform>());
        EXPECT_LT(Vector2::Distance(row->Child("Left")->Get<RectTransform>()->Size(), one.m_Left), 0.01f);
        EXPECT_LT(Vector2::Distance(row->Child("Right")->Get<RectTransform>()->Size(), one.m_Right), 0.01f);
    }
    // Belongs to the last case. The height is told to the LayoutElement even though
    // m_ControlsHeight is false.
    EXPECT_NEAR(row->Get<LayoutElement>()->PreferredHeight(), 120, 0.01f);
}

TEST_F(LayoutHelpersTest, CellsFillTheirColumns)
{
    const auto grid = MakeFrom(R"({ "components": [ { "type": "RectTransform", "m_SizeDelta": [600, 300] },
        { "type": "GridLayoutGroup", "m_Spacing": [10, 10], "m_Constraint": "FIXED_COLUMN_COUNT", "m_ConstraintCount": 3 },
        { "type": "GridLayoutGroupScaler", "m_ParentRectTransform": "." } ] })");
    // Cells and spacing grow by the same factor, 1.85: 100 becomes 185 and 10 becomes 18.5. Three
    // cells and two gaps then take 555 + 37 = 592 of the 600.
    EXPECT_EQ(grid->Get<GridLayoutGroup>()->CellSize(), Vector2(185, 185));
    EXPECT_EQ(grid->Get<GridLayoutGroup>()->Spacing(), Vector2(18.5f, 18.5f));
    grid->Get<GridLayoutGroupScaler>()->SetEnabled(false);
    EXPECT_EQ(grid->Get<GridLayoutGroup>()->CellSize(), Vector2(100, 100));
}

TEST_F(LayoutHelpersTest, LayoutIsSwitchedOffOnceItIsDone)
{
    const auto part =
        MakeFrom(R"({ "components": [ { "type": "RectTransform" }, { "type": "LayoutElement" }, { "type": "ContentSizeFitter" },
        { "type": "LayoutFinalizer", "m_ComponentsMask": "CONTENT_SIZE_FITTER", "m_IncludeChildren": true, "m_IncludeSelf": false } ],
        "children": [ { "name": "A", "components": [ { "type": "RectTransform" }, { "type": "LayoutElement" }, { "type": "ContentSizeFitter" } ] } ] })");
    // m_IncludeSelf spares the parent's fitter, and the mask spares the child's LayoutElement, so
    // the child's fitter alone goes off.
    EXPECT_TRUE(part->Get<ContentSizeFitter>()->IsEnabled());
    EXPECT_FALSE(part->Child("A")->Get<ContentSizeFitter>()->IsEnabled());
    EXPECT_TRUE(part->Child("A")->Get<LayoutElement>()->IsEnabled());
}

TEST_F(LayoutHelpersTest, TheScreenIsMeasuredInTheUnitsOfTheControls)
{
    const float right = ScreenUtility::ScreenWidth() / 2;
    EXPECT_EQ(ScreenUtility::ScreenHeight(), 768);
    // Points count from the middle of the screen, so half the width is its right edge. The second
    // argument widens the screen, or narrows it when negative: right - 5 lies outside an edge
    // drawn in to right - 6.
    EXPECT_TRUE(ScreenUtility::IsPointOnScreen({right + 5, 0}, 5));
    EXPECT_FALSE(ScreenUtility::IsPointOnScreen({right - 5, 0}, -6));
    using Scaler = OrientationSpecificScaler;
    EXPECT_TRUE(Scaler::IsEqualToScreenOrientation(eScreenShape::LANDSCAPE, {3, 2}));
    EXPECT_FALSE(Scaler::IsEqualToScreenOrientation(eScreenShape::PORTRAIT, {3, 2}));
    for (const auto shape : {eScreenShape::LANDSCAPE, eScreenShape::PORTRAIT})
        EXPECT_FALSE(Scaler::IsEqualToScreenOrientation(shape, {2, 2}));

    // Only the left side is cut, by 64, yet the part gives up 64 on both sides.
    Screen::SetSafeArea({64, 0, float(Screen::Width()) - 64, 720});
    const auto part =
        MakeFrom(R"({ "components": [ { "type": "RectTransform", "m_AnchorMin": [0, 0], "m_AnchorMax": [1, 1], "m_SizeDelta": [0, 0] },
        { "type": "SafeAreaPadding" } ] })");
    EXPECT_NEAR(part->Get<RectTransform>()->Size().x, float(Screen::Width()) - 128, 0.1f) << "in the middle, too";
}

TEST_F(LayoutHelpersTest, HiddenPicturesAreNotTouched)
{
    const auto part = MakeFrom(R"({ "components": [ { "type": "RectTransform" }, { "type": "Image" },
        { "type": "GraphicFader", "m_TargetGraphics": ["."], "m_IsVisibleOnAwake": false, "m_EaseInDuration": 0.2, "m_EaseOutDuration": 0.2 } ] })");
    const auto fader = part->Get<GraphicFader>();
    const auto picture = part->Get<Image>();
    EXPECT_TRUE(fader->GetAlpha() == 0 && !picture->TakesTouches());
    fader->FadeIn();
    // Two steps leave the fade on its way, and eight are enough to end it. Touches wait for the
    // full alpha.
    Run(2);
    EXPECT_TRUE(fader->GetAlpha() > 0.1f && fader->GetAlpha() < 0.9f && !picture->TakesTouches());
    // From there back, and the other way has not got to its end.
    fader->FadeOut();
    Run(8);
    EXPECT_TRUE(fader->GetAlpha() == 0 && !picture->TakesTouches());
    fader->FadeIn();
    Run(8);
    EXPECT_TRUE(fader->GetAlpha() == 1 && picture->TakesTouches());
}

TEST_F(LayoutHelpersTest, ACardKeepsFingersFromTheToysBehindIt)
{
    Instantiate(Load<SceneObject>("Templates/Places/Card"));
    Run(1);
    // The rays run along z from in front of the card. 890 and 910 lie on either side of its edge
    // at 900, so the first two must hit and the third must not.
    for (const float x : {0.0f, 890.0f, 910.0f})
        EXPECT_EQ(Physics::RayCast({{x, 390, -100}, {0, 0, 1}}).has_value(), x < 900) << x;
}
}
