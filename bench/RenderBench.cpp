// The fullest layout, as it is drawn.
#include "bench/Measure.h"
#include "engine/Engine.h"
#include "engine/render/Painter.h"
#include "tests/engine/render/LookScene.h"
#include "window/Window.h"

namespace game
{
using namespace bench;

// Counts draw calls and times frames of toys drawn into an offscreen window. Taking the draw calls
// also empties the counter, so both measurements take it once and drop the result before the
// frames that they count. The first frame stays out of the steady figures.
MEASURE(ColourfulToys)
{
    World world;
    Window window({.m_Width = 1280, .m_Height = 720, .m_IsOffscreen = true});
    MakeColourfulToys();
    world.Step(0.02f);
    GraphicsCard::TakeDrawCalls();
    world.Step(0.02f);
    Report("draw calls for 100 toys of 100 colours", GraphicsCard::TakeDrawCalls(), "", 10);
}

MEASURE(Drawing)
{
    World world;
    Window window({.m_Width = 1280, .m_Height = 720, .m_IsOffscreen = true});
    LookScene scene(20, 12);
    // Sixteen toys fill a row: the last, i = 99, stands in column 5 and row 8, within the 20 by 12
    // tiles.
    for (int i = 0; i < 100; ++i)
        scene.Add(i % 3 ? "Toys/RoundTree" : "Toys/Cottage1", scene.Tile(float(2 + i % 16), float(2 + i / 16)), float(i * 40),
                  i % 2 ? "4FA45B" : "E5493A");
    const auto camera = scene.AddCamera();
    const auto frame = [&] { return Time([&] { world.Step(0.02f); }); };
    Report("first picture of 240 tiles and 100 toys", frame(), "ms");
    GraphicsCard::TakeDrawCalls();
    const double drawn = Median(11, frame);
    // The median runs 11 frames, whose calls have all gathered in the counter.
    Report("draw calls for 240 tiles and 100 toys", GraphicsCard::TakeDrawCalls() / 11.0, "", 600);
    Report("one frame of them, drawn by " + GraphicsCard::Name(), drawn, "ms");
    Report("finding and sorting what is drawn", Median(101, [&] { return Time([&] { DrawList(*camera).Collect(); }); }), "ms", 0.5);
}
}
