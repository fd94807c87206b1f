/*
 * Launches the benchmark flow, waits until it has led on to the splash screen, and compares the
 * level kept in the preferences with the one the painter draws in.
 */
#include "app/device/Benchmark.h"

#include "app/flow/FlowManager.h"
#include "engine/render/Painter.h"
#include "settings/UserPreferences.h"
#include "tests/support/GameTest.h"

namespace game
{
class BenchmarkTest : public GameTest
{
protected:
    void Measure()
    {
        FlowManager::Instance()->Launch("Flow/Benchmark", "BENCHMARK");
        EXPECT_TRUE(RunUntil(IsOver));
    }
    static bool IsOver()
    {
        const Ref<View> view = FlowManager::Instance()->CurrentView();
        return view && view->Key() == "SPLASH";
    }
    // -1 means that no level was kept, which no measurement in these tests leaves behind.
    int Kept() { return UserPreferences::Load(Benchmark::ANDROID_QUALITY_KEY, -1); }
};

TEST_F(BenchmarkTest, PicturesASecondMakeTheLevel)
{
    using enum Benchmark::eBenchmarkQuality;
    // Each bound belongs to the upper level: 2000 is already MID and 2700 already HIGH.
    EXPECT_EQ(Benchmark::GetBenchmarkResult(1999), LOW);
    EXPECT_EQ(Benchmark::GetBenchmarkResult(2000), MID);
    EXPECT_EQ(Benchmark::GetBenchmarkResult(2699), MID);
    EXPECT_EQ(Benchmark::GetBenchmarkResult(2700), HIGH);
}

// Here a second passes within some fifty pictures.
TEST_F(BenchmarkTest, AWeakDeviceIsMeasuredOnceARunAndDrawsSimply)
{
    // Starts from another level, so "Simple" has to come from the measurement.
    Painter::SetQuality(2);
    Measure();
    EXPECT_EQ(Kept(), 0);
    EXPECT_EQ(Painter::QualityNames()[std::size_t(Painter::Quality())], "Simple");

    bool isShown = false;
    // The splash screen is still current here, so IsOver alone would end the wait before the
    // benchmark had opened.
    FlowManager::Instance()->TriggerAction("BENCHMARK", {}, [&] { isShown = true; });
    EXPECT_TRUE(RunUntil([&] { return isShown && IsOver(); })) << "it leads on all the same";
}

TEST_F(BenchmarkTest, AStrongDeviceIsNotAskedAgain)
{
    // The test above measures 0 on the same machine, so a 2 that stays shows that nothing was
    // measured.
    UserPreferences::Save(Benchmark::ANDROID_QUALITY_KEY, 2);
    Measure();
    EXPECT_EQ(Kept(), 2);
    EXPECT_EQ(Painter::QualityNames()[std::size_t(Painter::Quality())], "Beautiful");
}
}
