/*
 * Checks how the speed of drawing becomes a quality level, how that level is kept in the
 * preferences and when it is measured again. The first fixture runs the benchmark as a view of the
 * flow, which leads on to SPLASH when it is done. The second has it run unseen as an object in the
 * world, where the result is kept at once but is only applied when the known quality is next asked
 * for.
 */
#include "ui/loading/Benchmark.h"

#include "engine/render/Painter.h"
#include "persistence/saving/UserPreferences.h"
#include "tests/engine/render/DrawingTest.h"
#include "ui/flow/FlowManager.h"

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
    // The -1 tells "nothing kept yet" from the lowest level, which is 0.
    int Kept() { return UserPreferences::Load(Benchmark::ANDROID_QUALITY_KEY, -1); }
};

TEST_F(BenchmarkTest, PicturesASecondMakeTheLevel)
{
    using enum Benchmark::eBenchmarkQuality;
    // Each bound belongs to the level above it: 1999 is still LOW, 2000 to 2699 is MID, and HIGH
    // begins at 2700.
    EXPECT_EQ(Benchmark::GetBenchmarkResult(1999), LOW);
    EXPECT_EQ(Benchmark::GetBenchmarkResult(2000), MID);
    EXPECT_EQ(Benchmark::GetBenchmarkResult(2699), MID);
    EXPECT_EQ(Benchmark::GetBenchmarkResult(2700), HIGH);
    // The second argument is the time taken: 700 pictures in a quarter of a second are 2800 a
    // second, which is above 2700.
    EXPECT_EQ(Benchmark::GetBenchmarkResult(700, 0.25), HIGH);
}

// Here a second passes within some fifty pictures.
TEST_F(BenchmarkTest, AWeakDeviceIsMeasuredOnceARunAndDrawsSimply)
{
    // Starts from another level than the expected one, so that "Simple" can only come from the
    // measurement.
    Painter::SetQuality(2);
    Measure();
    EXPECT_EQ(Kept(), 0);
    EXPECT_EQ(Painter::QualityNames()[std::size_t(Painter::Quality())], "Simple");

    bool isShown = false;
    FlowManager::Instance()->TriggerAction("BENCHMARK", {}, [&] { isShown = true; });
    EXPECT_TRUE(RunUntil([&] { return isShown && IsOver(); })) << "it leads on all the same";
}

TEST_F(BenchmarkTest, AStrongDeviceIsNotAskedAgain)
{
    // With a level of 2 already kept, the view leads on without writing a new one, although this
    // surroundings would measure 0.
    UserPreferences::Save(Benchmark::ANDROID_QUALITY_KEY, 2);
    Measure();
    EXPECT_EQ(Kept(), 2);
    EXPECT_EQ(Painter::QualityNames()[std::size_t(Painter::Quality())], "Beautiful");
}

class UnseenBenchmarkTest : public DrawingTest
{
protected:
    int Kept() { return UserPreferences::Load(Benchmark::ANDROID_QUALITY_KEY, -1); }
};

TEST_F(UnseenBenchmarkTest, TheFirstStartMeasuresAndTheNextDrawsSo)
{
    Painter::SetQuality(1);
    Benchmark::UseKnownQuality();
    EXPECT_EQ(Kept(), -1);
    // The result is written while drawing still goes on at 1, and the measuring object is gone a
    // frame later.
    EXPECT_TRUE(RunUntil([&] { return Kept() == 0; }));
    EXPECT_EQ(Painter::Quality(), 1) << "nothing changes before the child's eyes";
    Run(1);
    EXPECT_FALSE(m_World->Find("UnseenBenchmark"));
    // The second call applies the kept 0. It starts no further measurement, even though 0 is the
    // level that is measured again after a new start.
    Benchmark::UseKnownQuality();
    EXPECT_EQ(Painter::Quality(), 0);
    EXPECT_FALSE(m_World->Find("UnseenBenchmark")) << "once a run";
}

TEST_F(UnseenBenchmarkTest, OnlyAWeakDeviceIsMeasuredAgainAtTheNextStart)
{
    for (const int known : {0, 1})
    {
        // A new start for each level, because a measurement happens once a run and the first round
        // would otherwise decide the second.
        StartAnew();
        Screen::SetFramesPerPicture(1);
        UserPreferences::Save(Benchmark::ANDROID_QUALITY_KEY, known);
        Benchmark::UseKnownQuality();
        EXPECT_EQ(bool(m_World->Find("UnseenBenchmark")), known == 0);
    }
}
}
