// What a long list on a screen for grown-ups costs.
#include "bench/Measure.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/DrawList.h"
#include "ui/toolkit/PUIButton.h"

namespace game
{
using namespace bench;

namespace
{
// Measures a canvas with a list of 200 button rows: building it up to its first frame, a frame at
// rest, and gathering what is drawn. FillList copies one row template into the content and gives
// each copy its own number. The list from the last build stays open, and the later figures are
// taken on it.
void FillList(Ref<SceneObject> content)
{
    const Ref<PUIButton> row = Load<PUIButton>("Bench/Row");
    for (int i = 0; i < 200; ++i)
        Instantiate(row, content)->GetText()->SetValue("The little red engine " + std::to_string(i));
}
}

MEASURE(Toolkit)
{
    World world;
    const auto camera = world.Create("camera")->AddComponent<Camera>();
    camera->SetOrthographic(true);
    const auto canvas = world.Create("canvas")->AddComponent<Canvas>();
    canvas->SetWorldCamera(camera);
    canvas->SetMode(eCanvasMode::CAMERA);
    world.Create("events", canvas->Owner())->AddComponent<PUIEventSystem>();
    // Its files are read once in a run, whatever the list.
    DestroyNow(Instantiate(Load<SceneObject>("Bench/Row"), canvas->Owner()));
    world.Step(1 / 60.0);

    Ref<SceneObject> list;
    const auto open = [&]
    {
        // The list of the pass before goes before the timer starts, so its removal is not counted.
        // In the first pass there is none.
        if (list)
            DestroyNow(list);
        return Time(
            [&]
            {
                list = Instantiate(Load<SceneObject>("Canvas/List"), canvas->Owner());
                FillList(list->Child("Hole/Content"));
                // The frame belongs to the time, as the new rows are laid out and shown in it.
                world.Step(1 / 60.0);
            });
    };
    Report("200 rows of keys made, laid out and shown", Median(11, open), "ms", 16);
    const double bare = Median(201, [&] { return Time([&] { world.Step(1 / 60.0); }); });
    Report("a frame in which they rest", bare, "ms", 0.05);
    const auto draw = [&]
    {
        // A new list each time, so that entries do not pile up from pass to pass.
        DrawList drawn(*camera);
        canvas->Draw(drawn);
    };
    draw();
    Report("drawn, without the graphics card", Median(51, [&] { return Time(draw); }), "ms", 2);
}
}
