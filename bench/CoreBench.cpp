// What the core library computes: JSON text and paths.
#include "bench/Measure.h"
#include "core/json/PemboJson.h"
#include "core/maths/BezierPath.h"

#include <nlohmann/json.hpp>

namespace game
{
using namespace bench;

namespace
{
// As a large layout is stored: many pieces, each with a few numbers and texts.
std::string LayoutText()
{
    ArrayList pieces;
    // Piece 5 lies at 1.25, 0 and 1.666…, is turned by 90 and is no ghost. The thirds give numbers
    // with many digits, the quarters short ones.
    for (int i = 0; i < 5000; ++i)
        pieces.push_back(Hashtable{{"id", "TRACK_CURVE_" + std::to_string(i)},
                                   {"position", ArrayList{i * 0.25, 0, i / 3.0}},
                                   {"rotation", i % 4 * 90},
                                   {"isGhost", i % 2 == 0},
                                   {"skin", nullptr}});
    return PemboJson::jsonEncode(Hashtable{{"version", 3}, {"objects", std::move(pieces)}}, true);
}
}

MEASURE(Json)
{
    World world;
    const std::string text = LayoutText();
    // The value that was read is dropped within the timed call, here and for the other library, so
    // freeing it counts for both.
    const double read = Median(51, [&] { return Time([&] { PemboJson::jsonDecode(text); }); });
    const double other = Median(51, [&] { return Time([&] { return nlohmann::json::parse(text); }); });
    // Thousands of bytes per millisecond are megabytes per second: 1,000,000 bytes in 10 ms give
    // 1000 / 10 = 100 MB/s.
    Report("JSON text read", double(text.size()) / 1e3 / read, "MB/s");
    // A ratio of two times from the same machine and the same text, so the limit of 2 does not
    // hang on how fast the machine is.
    Report("time for it", read / other, "times nlohmann-json", 2);

    // Both are read once outside the clock, so that the times below are for writing alone.
    const JsonValue value = PemboJson::jsonDecode(text);
    const nlohmann::json otherValue = nlohmann::json::parse(text);
    const double write = Median(51, [&] { return Time([&] { PemboJson::jsonEncode(value); }); });
    const double otherWrite = Median(51, [&] { return Time([&] { return otherValue.dump(); }); });
    Report("JSON text written, time for it", write / otherWrite, "times nlohmann-json");
}

MEASURE(Paths)
{
    World world;
    const auto path = world.Create("Path")->AddComponent<BezierPath>();
    // Done ahead, so that this preparation is not in either figure.
    path->PreCalculatePoints();
    float sum = 0;
    const auto sample = [&]
    {
        for (int i = 0; i < 100000; ++i)
            sum += path->GetPointOnPath(float(i) / 100000, eSpace::WORLD).x;
    };
    const auto search = [&]
    {
        for (int i = 0; i < 1000; ++i)
            sum += path->GetNearestPoint({float(i) / 1000, 1, 0}, 0.01f, eSpace::WORLD);
    };
    // 10 ms for 100,000 points allow 100 nanoseconds for one. The same limit below allows 10
    // microseconds for one search.
    Report("100,000 points on a path", Median(21, [&] { return Time(sample); }), "ms", 10);
    Report("1,000 nearest points", Median(21, [&] { return Time(search); }), "ms", 10);
}
}
