// A screen full of widgets.
#include "bench/Measure.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Fitters.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RowLayoutGroup.h"
#include "engine/canvas/Text.h"
#include "engine/render/DrawList.h"

namespace game
{
using namespace bench;

MEASURE(Canvases)
{
    World world;
    const auto camera = world.Create("camera")->AddComponent<Camera>();
    camera->SetOrthographic(true);
    const auto canvas = world.Create("canvas")->AddComponent<Canvas>();
    canvas->SetMode(eCanvasMode::CAMERA);
    // The same camera for which the draw lists below are made.
    canvas->SetWorldCamera(camera);
    // Whoever opens a list has read something before, so the letters are there.
    const Ref<SceneObject> title = world.Create("title", canvas->Owner());
    title->AddComponent<HorizontalLayoutGroup>();
    world.Create("text", title)->AddComponent<Text>()->SetText("The little red engine 0123456789 over the bridge");
    // Without a limit, and in a frame of its own, so that the cost of the first letters stays out
    // of the figures for the list.
    Report("the first text of the game", Time([&] { world.Step(0.01); }), "ms");
    const auto list = world.Create("list", canvas->Owner());
    list->AddComponent<VerticalLayoutGroup>()->SetChildExpand(true, false);
    std::vector<Ref<Text>> texts;
    // Just the making of the objects. Their layout comes with the next step of the world, which is
    // timed separately.
    const double make = Time(
        [&]
        {
            for (int i = 0; i < 200; ++i)
            {
                const auto row = world.Create("row", list);
                row->AddComponent<Image>()->SetSprite({.m_Texture = Texture::White()});
                row->AddComponent<HorizontalLayoutGroup>();
                texts.push_back(world.Create("text", row)->AddComponent<Text>());
                texts.back()->SetText("The little red engine " + std::to_string(i));
            }
        });
    Report("200 rows with a picture and a text made", make, "ms");
    Report("their first layout", Time([&] { world.Step(0.01); }), "ms", 16);
    Report("a frame in which nothing changes", Median(101, [&] { return Time([&] { world.Step(0.01); }); }), "ms", 0.1);
    int i = 0;
    // The text is chosen before the number grows: the first call writes "over the bridge 1" into
    // text 0, the next "over the bridge 2" into text 1. The number is new each time, so no call
    // sets a text to what it already says. The time includes the frame that follows.
    const auto change = [&]
    {
        texts[std::size_t(i % 200)]->SetText("over the bridge " + std::to_string(++i));
        world.Step(0.01);
    };
    Report("a frame in which one text changes", Median(101, [&] { return Time(change); }), "ms", 2);
    // A new list each time, so every call gathers the whole canvas again.
    const auto draw = [&]
    {
        DrawList drawn(*camera);
        canvas->Draw(drawn);
    };
    // Once without the clock, so that whatever the first drawing has to prepare is not in the
    // median.
    draw();
    Report("drawn, without the graphics card", Median(101, [&] { return Time(draw); }), "ms", 2);
}
}
