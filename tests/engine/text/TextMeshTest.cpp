/*
 * Checks text that stands in the world as an object: its bounds, its anchor and the pixels a
 * camera draws of it. MakeText gives each test a mesh with default settings. Bounds are read right
 * after a change, while the pixel tests render first and then look at single points.
 */
#include "engine/text/TextMesh.h"

#include "engine/data/Characters.h"
#include "tests/engine/render/DrawingTest.h"

namespace game
{
class TextMeshTest : public DrawingTest
{
protected:
    Ref<TextMesh> MakeText(std::string text)
    {
        const auto mesh = Make<TextMesh>("text");
        mesh->SetText(std::move(text));
        return mesh;
    }
};

TEST_F(TextMeshTest, BoundsAreRightInTheSameCall)
{
    const auto text = MakeText("a");
    const auto width = [&] { return text->WorldBounds().Size().x; };
    const float a = width();
    text->SetText("a a");
    // At character size 1 the letters measure as at font size 4, in units of the world.
    EXPECT_NEAR(width() - 2 * a, Font::Standard()->Advance(' ', 4), 1e-4);
    text->SetText("");
    // Unlike a layout, which keeps the height of a line, an empty mesh has no bounds at all.
    EXPECT_TRUE(text->WorldBounds().IsEmpty());

    // Widths are those of the world, also of what is hidden.
    text->SetText("a");
    text->Owner()->SetActive(false);
    text->SetCharacterSize(2);
    text->Owner()->SetLocalScale({3, 1, 1});
    // Character size 2 times the scale of 3 along x makes 6. The height below only doubles, since
    // y is not scaled.
    EXPECT_NEAR(width(), 6 * a, 1e-4);
    text->SetFontStyle(eFontStyle::BOLD);
    EXPECT_NE(width(), 6 * a);
    EXPECT_NEAR(text->WorldBounds().Size().y, 2 * 4 * Font::Standard()->LineHeight(), 1e-4);
}

TEST_F(TextMeshTest, TheAnchorLiesAtTheObject)
{
    const auto text = MakeText("wide\ni");
    for (int anchor = 0; anchor < 9; ++anchor)
    {
        text->SetAnchor(eTextAnchor(anchor));
        const Bounds box = text->WorldBounds();
        // The remainder picks left, centre or right, the quotient top, middle or bottom. Anchor 5
        // has the box end at the object in x and reach half its height above it.
        EXPECT_NEAR(box.m_Min.x, -box.Size().x * float(anchor % 3) / 2, 1e-5) << anchor;
        EXPECT_NEAR(box.m_Max.y, box.Size().y * float(anchor / 3) / 2, 1e-5) << anchor;
    }
}

TEST_F(TextMeshTest, LettersAreDrawnInTheirPlace)
{
    const auto camera = MakeCamera(64);
    // A bar three units high.
    const auto text = MakeText("|");
    text->SetCharacterSize(0.75f);
    text->SetAnchor(eTextAnchor::MIDDLE_CENTER);
    text->SetFontStyle(eFontStyle::BOLD);
    text->SetColour({1, 0, 0});
    camera->Render();
    EXPECT_EQ(PixelAt(camera, {0, 0, 0}), (Colour32{255, 0, 0}));
    EXPECT_EQ(PixelAt(camera, {0.5f, 0, 0}), (Colour32{0, 0, 0}));
    text->SetAlignment(eTextAlignment::RIGHT);
    text->SetText("|\nwider");
    camera->Render();
    // Aligned right, the bar has moved to the end of the wider line below, so the middle of the
    // upper line is bare.
    EXPECT_EQ(PixelAt(camera, {0, 0.5f, 0}), (Colour32{0, 0, 0}));
}

TEST_F(TextMeshTest, AFullSheetOfLettersIsBegunAnew)
{
    const auto camera = MakeCamera(64);
    const auto text = MakeText("");
    // More characters than fit.
    std::u32string all;
    // All of them are different, so each needs a place of its own on the sheet.
    for (char32_t c = 0x4E00; c < 0x4E00 + 2500; ++c)
        all += c;
    text->SetText(ToText(all));
    camera->Render();
    text->SetText("|");
    text->SetCharacterSize(0.75f);
    text->SetAnchor(eTextAnchor::MIDDLE_CENTER);
    Run(1);
    camera->Render();
    // The ground is black, so a strong red here means that the bar was drawn again after the
    // overflow.
    EXPECT_GT(PixelAt(camera, {0, 0, 0}).r, 200);
}
}
