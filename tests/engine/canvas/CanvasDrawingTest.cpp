/*
 * Draws small canvases and reads single pixels back to check order, transparency, masks, image
 * types and what is left out behind opaque cards. The fixture sets up a camera and a canvas of 4
 * by 4 units, MakeImage fills places on it, and Colours renders and turns pixels into letters.
 * Most expectations are therefore short strings, read from left to right. The last test compares a
 * whole page with a stored picture.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/OpaqueImage.h"
#include "engine/canvas/Text.h"
#include "engine/render/Painter.h"
#include "tests/engine/render/DrawingTest.h"
#include "tests/engine/render/Look.h"

namespace game
{
class CanvasDrawingTest : public DrawingTest
{
protected:
    CanvasDrawingTest()
    {
        m_Camera = MakeCamera(64);
        m_Canvas = Make<Canvas>("canvas");
        m_Canvas->SetWorldCamera(m_Camera);
        m_Canvas->Get<RectTransform>()->SetSize({4, 4});
    }
    // The place is given by its lower left corner and its size, measured from the middle of the
    // parent: {-1, -1, 2, 2} goes from -1 to 1. Without a parent the image goes right below the
    // canvas.
    Ref<Image> MakeImage(Colour colour, Rect place, Ref<SceneObject> parent = {})
    {
        const auto image = Make<Image>("image", parent ? parent : m_Canvas->Owner());
        image->SetColour(colour);
        RectOf(image->Owner())->SetSize(place.Size());
        RectOf(image->Owner())->SetAnchoredPosition(place.Centre());
        return image;
    }
    // The colours at these places along the middle of the picture, a letter each.
    std::string Colours(std::initializer_list<float> places)
    {
        m_Camera->Render();
        std::string colours;
        for (const float x : places)
        {
            const Colour32 c = PixelAt(m_Camera, {x, 0.01f, 0});
            // Yellow means that red and green are both above 100, so it is asked first. The limit
            // is low enough for a half clear colour to count.
            colours += c.r > 100 ? (c.g > 100 ? 'y' : 'r') : c.g > 100 ? 'g' : c.b > 100 ? 'b' : '.';
        }
        return colours;
    }

    Ref<Camera> m_Camera;
    Ref<Canvas> m_Canvas;
};

TEST_F(CanvasDrawingTest, LaterOnesLieOnEarlierOnes)
{
    const auto red = MakeImage({1, 0, 0}, {-1, -1, 2, 2});
    MakeImage({0, 1, 0}, {0, -1, 2, 2});
    // Made last, but as a child of the red one it is drawn right after it and before the green
    // one. That is why 0.25 shows green and -0.25 blue.
    MakeImage({0, 0, 1}, {-0.5f, -1, 1, 2}, red->Owner());
    EXPECT_EQ(Colours({-1.5f, -0.75f, -0.25f, 0.25f, 1.5f}), ".rbgg");
    // However far away the camera sees each of them.
    m_Camera->SetOrthographic(false);
    // The middle of the green one lies to the right, so one turn brings it nearer and the other
    // takes it farther away. Sorting by distance would fail in one of them.
    m_Canvas->Owner()->SetLocalAngles({0, 50, 0});
    EXPECT_EQ(Colours({0.25f}), "g");
    m_Canvas->Owner()->SetLocalAngles({0, -50, 0});
    EXPECT_EQ(Colours({0.25f}), "g");
}

TEST_F(CanvasDrawingTest, GroupsAndTintsMakeThingsClear)
{
    const auto red = MakeImage({1, 0, 0}, {-1, -1, 2, 2});
    const auto green = MakeImage({0, 1, 0}, {-1, -1, 2, 2}, red->Owner());
    const auto group = green->Owner()->AddComponent<CanvasGroup>();
    EXPECT_EQ(Colours({0}), "g");
    // Half of the green lies over the red, so both pass the limit and read as yellow.
    group->SetAlpha(0.5f);
    EXPECT_EQ(Colours({0}), "y");
    group->SetAlpha(0);
    EXPECT_EQ(Colours({0}), "r");
    // A fade that takes no time is there at once. The green one is already clear through its
    // group, so nothing is left.
    red->FadeAlphaTo(0, 0);
    EXPECT_EQ(Colours({0}), ".");
}

TEST_F(CanvasDrawingTest, MasksCutWhatIsBelowThem)
{
    // One unit wide, the hole shows its child from -0.5 to 0.5 only.
    const auto hole = Make<RectTransform>("hole", m_Canvas->Owner());
    hole->SetSize({1, 1});
    const auto mask = hole->Owner()->AddComponent<RectMask>();
    MakeImage({1, 0, 0}, {-2, -2, 4, 4}, hole->Owner());
    EXPECT_EQ(Colours({-1, -0.25f, 0.25f, 1}), ".rr.");
    // The hole now goes from 0.5 to 1.5. Its child moves along and covers -1 to 3, which shows
    // once the mask is off.
    hole->Owner()->SetLocalPosition({1, 0, 0});
    EXPECT_EQ(Colours({-0.25f, 0.25f, 1}), "..r");
    mask->SetEnabled(false);
    EXPECT_EQ(Colours({-0.25f, 0.25f, 1}), "rrr");

    // The left half of the picture is clear.
    const Held<Texture> half = Texture::Make(2, 1);
    half->SetPixel(0, 0, {255, 255, 255, 0});
    // Without smoothing the clear and the solid pixel meet in a sharp edge at the middle of the
    // window.
    half->SetSmooth(false);
    const auto window = MakeImage(WHITE, {-1, -1, 2, 2});
    window->SetSprite({.m_Texture = half});
    // The white window itself is not drawn, yet its solid half still decides where its children
    // are seen.
    window->Owner()->AddComponent<Mask>()->SetShowsGraphic(false);
    MakeImage({0, 0, 1}, {-2, -2, 4, 4}, window->Owner());
    // Its red child covers the same places and would be seen around the window.
    hole->Owner()->SetActive(false);
    EXPECT_EQ(Colours({-1.5f, -0.5f, 0.5f, 1.5f}), "..b.");
    // Letters too: a bar across everything.
    const auto text = Make<Text>("text", window->Owner());
    RectOf(text->Owner())->SetSize({40, 40});
    text->SetFontData({.m_FontSize = 30, .m_Alignment = eTextAnchor::MIDDLE_CENTER, .m_AlignByGeometry = true});
    text->SetText("—");
    text->SetColour({1, 0, 0});
    EXPECT_EQ(Colours({-1.5f, -0.5f, 0.5f, 1.5f}), "..r.");
}

TEST_F(CanvasDrawingTest, PicturesFillTheirRectangles)
{
    // Three pixels, one each of red, green and blue, so a letter tells which part of the picture
    // lies at a place.
    const Held<Texture> stripes = Texture::Make(3, 1);
    stripes->SetPixels(3, 1, {{255, 0, 0}, {0, 255, 0}, {0, 0, 255}});
    stripes->SetSmooth(false);
    const auto image = MakeImage(WHITE, {-2, -2, 4, 4});
    image->SetSprite({.m_Texture = stripes, .m_Frame = {.m_Left = 1, .m_Right = 1}});
    const auto places = {-1.5f, -0.9f, -0.5f, 0.5f, 0.9f, 1.5f};
    EXPECT_EQ(Colours(places), "rrggbb");
    // The borders keep their own size of one unit, and the green between them takes the other two.
    // Unsliced, each stripe was 4/3 wide.
    image->SetType(eImageType::SLICED);
    EXPECT_EQ(Colours(places), "rggggb");
    image->SetType(eImageType::FILLED);
    // With borders, the picture is squeezed into the filled half from -2 to 0. The two borders use
    // up both units, so no green is left.
    image->SetFillAmount(0.5f);
    EXPECT_EQ(Colours(places), "rbb...");
    // Without borders the picture keeps its full size and is cut at 0 instead.
    image->SetSprite({.m_Texture = stripes});
    EXPECT_EQ(Colours(places), "rrg...");
    image->SetFillMethod(eFillMethod::RADIAL);
    EXPECT_EQ(Colours(places), "...gbb");
    image->SetType(eImageType::SIMPLE);
    image->SetPreservesAspect(true);
    // A picture of 3 to 1 in a width of 1.5 is 0.5 high, and each stripe is 0.5 wide from -0.75
    // on.
    RectOf(image->Owner())->SetSize({1.5f, 4});
    EXPECT_EQ(Colours({-0.9f, -0.6f, 0, 0.6f}), ".rgb");
}

TEST_F(CanvasDrawingTest, WhatACardHidesIsNotDrawn)
{
    constexpr int CARDS = 5;
    const Ref<Camera> world = MakeCamera();
    for (const Ref<Camera>& camera : {world, m_Camera})
        camera->SetTarget({});
    // The world camera sees everything but the cards, and the canvas camera sees only them. It
    // draws second and clears depth alone, so the world stays visible around the card.
    world->SetMask(~(1u << CARDS));
    m_Camera->SetMask(1u << CARDS);
    m_Camera->SetDepth(1);
    m_Camera->SetClear(eClear::DEPTH);
    m_Canvas->Owner()->SetLayer(CARDS);
    const auto card = MakeImage({1, 0, 0}, {-1, -1, 2, 2});
    card->Owner()->AddComponent<OpaqueImage>();
    MakeQuad({0, 1, 0}, {0, 0, 0});
    MakeQuad({0, 1, 0}, {1, 0, 0});

    const auto draw = [&](Colour colour)
    {
        card->SetColour(colour);
        // Taking the count also starts it anew, so what was drawn before is not counted here.
        Painter::TakeTriangles();
        Screen::Draw();
        return Painter::TakeTriangles();
    };
    const auto green = [&](float x)
    {
        const Vector3 at = world->WorldToScreen({x, 0, 0});
        // The pixels lie row by row, so the row is multiplied by the width.
        return Screen::Picture()->Pixels().at(std::size_t(at.y) * std::size_t(Screen::Width()) + std::size_t(at.x)).g;
    };
    // The card and what looks out beside it.
    EXPECT_EQ(draw({1, 0, 0}), 4);
    // The card and the right square have two triangles each. The square at 0 lies wholly behind
    // the card and is left out, while the one at 1 looks out beside it.
    EXPECT_EQ(green(0), 0);
    EXPECT_EQ(green(1.25f), 255);
    // Through a clear one all is seen.
    EXPECT_EQ(draw({1, 0, 0, 0.5f}), 6);
    // Half clear, the card no longer hides anything, so all three shapes with two triangles each
    // are drawn.
    EXPECT_GT(green(0), 100);
    // One that has gone hides nothing.
    card->Owner()->SetActive(false);
    // Again 4, but now they are the two squares and not the card.
    EXPECT_EQ(draw({1, 0, 0}), 4);
    EXPECT_EQ(green(0), 255);
}

TEST_F(CanvasDrawingTest, AllWidgetsTogether)
{
    const auto camera = Make<Camera>("GUI camera");
    camera->SetOrthographic(true);
    Screen::SetPictureSize(1920, 1080);
    camera->SetBackground(*Colour::Parse("BFE3F5"));
    // The canvas of the fixture is not part of the page and must not show in the picture.
    m_Canvas->Owner()->SetActive(false);
    const auto page = Instantiate(Load<SceneObject>("Canvas/Widgets"));
    page->Get<Canvas>()->SetWorldCamera(camera);
    const auto list = page->Child("Right/Languages/Hole/Content");
    // The lines bring together Latin, Cyrillic, Chinese, Japanese, Korean, Thai and Devanagari
    // letters, so the stored picture covers them all.
    for (const char* line : {"English: Where does this track lead?", "Deutsch: Wohin führt dieses Gleis?", "Русский: Куда ведёт этот путь?",
                             "Français: Où mène cette voie ?", "中文：这条铁路通向哪里？", "日本語：この線路はどこへ続くの？",
                             "한국어: 이 선로는 어디로 갈까요?", "ไทย: รางนี้ไปที่ไหน", "हिन्दी: यह पटरी कहाँ जाती है?",
                             "Türkçe: Bu ray nereye gidiyor?", "Polski: Dokąd prowadzi ten tor?"})
    {
        const auto text = Make<Text>("line", list);
        text->SetText(line);
        text->SetColour(*Colour::Parse("4A3B2E"));
        text->SetFontData(&sFontData::m_FontSize, 30);
    }
    // The layout needs frames to place the new lines before the picture is compared.
    Run(3);
    ExpectLook(*Screen::Picture(), "widgets", "content/canvas/widgets.png");

    // What lies in the panels has come to its place.
    const auto corner = [&](const char* path) { return page->Child(path)->Get<RectTransform>()->WorldCorners()[0]; };
    EXPECT_LT(corner("Left/Rows/Buttons/Build").x, corner("Left/Rows/Buttons/Drive").x);
    EXPECT_GT(corner("Left/Rows/Buttons").y, corner("Left/Rows/Speed").y);
    EXPECT_GT(list->Get<RectTransform>()->Size().y, 400);
}
}
