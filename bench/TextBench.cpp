// Captions are measured letter by letter until they fit their signs.
#include "bench/Measure.h"
#include "engine/text/TextMesh.h"

namespace game
{
using namespace bench;

// Times three kinds of work on text: measuring a label that keeps changing, drawing a single
// character and breaking a long page into lines.
MEASURE(Texts)
{
    World world;
    const auto label = world.Create("label")->AddComponent<TextMesh>();
    const auto measure = [&]
    {
        for (int i = 0; i < 50; ++i)
        {
            // The text changes in each pass and the size in every second one, from 40 down to 16,
            // so the bounds of the pass before never fit.
            label->SetText(i % 2 ? "The little red engine" : "over the bridge");
            label->SetFontSize(40 - i / 2);
            label->WorldBounds();
        }
    };
    // One untimed round prepares what the letters need at first use.
    measure();
    Report("label measured 50 times", Median(501, [&] { return Time(measure); }), "ms", 0.2);

    const Font::sLetter letter = Font::Standard()->Letter(0x706B, false);
    Report("Chinese character drawn", Median(201, [&] { return Time([&] { letter.m_Face->Draw(letter.m_Glyph); }); }), "ms", 0.2);

    std::string page;
    for (int i = 0; i < 200; ++i)
        page += "The little red engine rolls over the bridge and <b>whistles</b>. ";
    Report("page of 11,000 letters set into lines", Median(51, [&] { return Time([&] { TextLayout(page, {.m_Width = 600}); }); }), "ms", 5);
}
}
