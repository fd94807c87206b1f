// What it costs the game to tell what happens.
#include "bench/Measure.h"
#include "engine/Engine.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/net/Network.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/reports/RTKTelemetryHandler.h"
#include "modules/ModuleInitializer.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
using namespace bench;

namespace
{
// With this document for the collector, or the packaged one.
void Start(const std::string& document)
{
    // An empty text leaves the packaged document in force. Any other is written below the data
    // folder, which then joins the resources. That has to come before the modules are initialised
    // below, so that they can find it.
    if (!document.empty())
    {
        WriteFile(DataRoot() / "resources/Configs/ProductAnalytics.json", document);
        PackagedResources().Add(DataRoot() / "resources");
    }
    SaveManager::PrewarmInstance();
    WinnableObjectManager::Instance()->LoadWinnableItems();
    for (const char* const module : {"PemboTelemetryWrapper", "ProductAnalytics"})
        Load<ModuleInitializer>(std::string("Initialization/Modules/") + module)->Initialize();
    // One frame passes here, so that work left over from the start does not fall into the first
    // measured call.
    World::Current().Step(1 / 60.0);
}

// Microseconds.
template <class Call>
double Each(Call call)
{
    constexpr int TIMES = 200;
    return Median(11,
                  [&]
                  {
                      // Turns the milliseconds of 200 calls into microseconds of one: 2 ms become
                      // 2 * 5 = 10 us. The division is one of whole numbers and exact only while
                      // TIMES divides 1000; with 300 the factor would be 3 instead of 3.33.
                      return 1000 / TIMES *
                             Time(
                                 [&]
                                 {
                                     for (int i = 0; i < TIMES; ++i)
                                         call();
                                 });
                  });
}

void LogEvent() { PemboTelemetry::LogEvent("PlacedToy", {{"custom", "True"}, {"item", "Cottage1"}, {"row", "3"}}); }
}

// Nothing of it may run in a frame in which nothing happens.
MEASURE(FrameWithReports)
{
    // Each call has a world of its own that ends with it, so the run without reports leaves no
    // objects to the one with them.
    const auto frame = [](bool hasTelemetry)
    {
        World world;
        SaveManager::PrewarmInstance();
        if (hasTelemetry)
            Start("");
        // A hundred frames let the start settle before any is timed.
        for (int i = 0; i < 100; ++i)
            world.Step(1 / 60.0);
        return 1000 * Median(2001, [&] { return Time([&] { world.Step(1 / 60.0); }); });
    };
    const double without = frame(false);
    const double with = frame(true);
    Report("an idle frame without reports", without, "us");
    // The limit moves with the machine: 20 us without reports allow 22 with them.
    Report("the same with reports as packaged", with, "us", without + 2);
}

MEASURE(ReportsAsPackaged)
{
    World world;
    Start("");
    Report("an event that nobody hears", Each(LogEvent), "us", 10);
    Report("a gear, which changes what is known of the player", Each(RTKTelemetryHandler::UpdateCustomUserProperties), "us", 500);
}

MEASURE(ReportsToACollector)
{
    World world;
    Start(R"({"Enabled": true, "TelemetryEnabled": true, "ServerUrlOverride": "http://127.0.0.1:1"})");
    Report("an event that waits on the disk for its collector", Each(LogEvent), "us", 500);
    // Ten seconds later fifty leave together.
    Network::SetConnection(eNetwork::LOCAL);
    // The longest frame is kept because the events leave in few of these frames, and a median
    // would hide them. Twenty steps of one second reach well past the delay.
    double longest = 0;
    for (int second = 0; second < 20; ++second)
        longest = std::max(longest, Time([&] { world.Step(1); }));
    Report("the longest frame while they leave", longest, "ms", 5);
}
}
