/*
 * Checks how long timed events are measured, when their end is reported and what is written down
 * about them. The fixture owns a TimedEventsManager and a listener that notes each reported end
 * with its rounded seconds, while Run moves the time on by a number of frames of a given length.
 * Tests read the noted ends, the CSV table of the manager's logger or the saved timers. The last
 * test goes through PemboTelemetry instead and reads the files kept on a developer's device.
 */
#include "core/json/PemboJson.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/PemboTelemetryWrapperConfiguration.h"
#include "telemetry/services/DebugTelemetryService.h"
#include "telemetry/timers/TimedEventsManager.h"
#include "tests/support/GameTest.h"
#include "tests/support/RecordedTelemetry.h"

#include <gmock/gmock.h>

namespace game
{
using testing::ElementsAre;
using testing::EndsWith;

class TimedEventsTest : public GameTest
{
protected:
    TimedEventsTest() { Begin(); }

    // Also stands for a restart: the new manager is built before the old one is destroyed. The
    // listener is added only after construction, so ends reported by the constructor are missing
    // from m_Ended and have to be looked up in Table().
    void Begin()
    {
        m_Manager = std::make_unique<TimedEventsManager>("Times");
        m_Manager->OnEventEnded.Add(
            m_Manager.get(), [this](const TelemetryTimer& timer)
            { m_Ended.push_back(timer.EventName() + " " + std::to_string(int(std::lround(timer.AccumulatedTime())))); });
    }
    // Empties the list as well, so each check sees only what ended since the one before.
    std::vector<std::string> TakeEnded() { return std::exchange(m_Ended, {}); }
    std::string Table() const { return FileExists(m_Manager->Logger().LogFilePath()) ? ReadText(m_Manager->Logger().LogFilePath()) : ""; }

    std::unique_ptr<TimedEventsManager> m_Manager;
    std::vector<std::string> m_Ended;
};

TEST_F(TimedEventsTest, EachEndIsReported)
{
    m_Manager->StartTimedEvent("Menu", {{"from", "GAME \"1\""}, {"age", "5"}});
    // 4 frames of half a second make the 2 seconds reported below.
    Run(4, 0.5f);
    m_Manager->StartTimedEvent("Menu");
    EXPECT_THAT(TakeEnded(), ElementsAre("Menu 2")) << "a second beginning ends the first";
    Run(6, 0.5f);
    m_Manager->EndTimedEvent("Menu");
    // Ending a timer that has already ended, or one that was never started, does nothing.
    m_Manager->EndTimedEvent("Menu");
    m_Manager->EndTimedEvent("Unknown");
    EXPECT_THAT(TakeEnded(), ElementsAre("Menu 3"));
    const std::string table = Table();
    EXPECT_THAT(table, testing::StartsWith("\"2024/05/14\",\""));
    EXPECT_THAT(table, testing::HasSubstr("\"Menu\",\"2\",\""));
    // Parameters are sorted by name and joined with semicolons, and quotes inside a field are
    // doubled as CSV demands. The second timer was started without parameters, so its field is
    // empty.
    EXPECT_THAT(table, testing::HasSubstr("_0\",\"age: 5; from: GAME \"\"1\"\"\"\n"));
    EXPECT_THAT(table, EndsWith("_1\",\"\"\n"));

    // The third row exceeds the limit of 2, and the oldest one, "Menu" with 2 seconds, makes way
    // for it.
    m_Manager->Logger().m_MaxLogLineCount = 2;
    m_Manager->StartTimedEvent("Last");
    m_Manager->EndTimedEvent("Last");
    EXPECT_EQ(Table().find("\"Menu\",\"2\""), std::string::npos);
    EXPECT_EQ(std::ranges::count(Table(), '\n'), 2);
}

TEST_F(TimedEventsTest, ShortOnesGoOnAndLongOnesAreReportedMeanwhile)
{
    m_Manager->m_FlushThreshold = 10;
    m_Manager->StartTimedEvent("Ride");
    Run(4, 1);
    // 4 seconds are below the threshold, so the timer is only paused and keeps them. The 20
    // seconds that follow don't count.
    m_Manager->EndTimedEvent("Ride");
    Run(20, 1);
    EXPECT_THAT(TakeEnded(), ElementsAre());
    m_Manager->StartTimedEvent("Ride");
    // 4 + 7 = 11 passes the threshold of 10 and is reported while the timer still runs. It then
    // starts again from nothing, so the 2 seconds after that are too few to report.
    Run(7, 1);
    EXPECT_THAT(TakeEnded(), ElementsAre("Ride 11"));
    Run(2, 1);
    m_Manager->EndTimedEvent("Ride");
    EXPECT_THAT(TakeEnded(), ElementsAre());
}

TEST_F(TimedEventsTest, HitchesDontCountAndMistakesAreDropped)
{
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    m_Manager->StartTimedEvent("Ride");
    // A single frame of 1.5 seconds is left out of the timer and reported for debugging, while the
    // frames of 1 second below are counted.
    Run(1, 1.5f);
    EXPECT_EQ(telemetry->Text(), "DEBUG.Timer.DeltaTime: AccumulatedTime=0 EventName=Ride UnscaledDeltaTime=1.5 ");
    Run(3, 1);
    // The cutoff is read when the timer ends, so it applies to the 3 seconds already gathered, and
    // the event is dropped with a log line.
    PemboTelemetry::Configuration()->TimerCutoff = 2;
    m_Manager->EndTimedEvent("Ride");
    EXPECT_THAT(TakeEnded(), ElementsAre());
    EXPECT_THAT(TakeLogged(), ElementsAre("Removed timed event Ride (over cutoff: 3 / 2)."));
}

TEST_F(TimedEventsTest, WhatRanWhenTheGameEndedIsReportedAtTheNextStart)
{
    SaveManager::PrewarmInstance();
    m_Manager->StartTimedEvent("Menu");
    Run(60, 0.1f);
    const std::string saved = SaveManager::Instance()->Load("Times", "");
    Begin();
    // 6 seconds were played but only about 5 had been saved, so what ran after the last save is
    // lost. The other pattern allows for rounding in the sum of tenths.
    EXPECT_THAT(Table(), testing::ContainsRegex("\"Menu\",\"(5|4.99)"));
    EXPECT_EQ(SaveManager::Instance()->Load("Times", ""), "{}");

    // One added space is enough to make the saved text disagree with its hash. Nothing is then
    // reported except the failure itself.
    SaveManager::Instance()->Save("Times", saved + " ");
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    m_Manager->FlushSavedTimers();
    EXPECT_THAT(TakeEnded(), ElementsAre()) << "somebody has changed it";
    EXPECT_EQ(telemetry->Text(), "DEBUG: TYPE=Failed to load timed events. Invalid hash. ");
}

// On a developer's device.
TEST_F(TimedEventsTest, DevelopersCanReadWhatIsReported)
{
    PemboTelemetry::LogEvent("Early");
    PemboTelemetry::Initialize();
    PemboTelemetry::LogEvent("Other");
    EXPECT_FALSE(FileExists(DebugTelemetryService::EventsFile())) << "a player's device keeps nothing";

    StartAnew();
    // The presence of this file marks a developer's device, so it is written before the first
    // event is logged.
    WriteFile(DataRoot() / "shared/.PemboGameFiles/internaldevice.json", "{}");
    PemboTelemetry::LogEvent("Early");
    PemboTelemetry::Initialize();
    // The line break in the value becomes a space, so that each event stays on one line of the
    // file.
    PemboTelemetry::LogEvent("Later", {{"size", "3\n4"}, {"type", "toy"}});
    PemboTelemetry::StartTimedEvent("Menu");
    Run(20, 0.5f);
    PemboTelemetry::EndTimedEvent("Menu");
    const std::string lines = ReadText(DebugTelemetryService::EventsFile());
    // "Early" was logged before Initialize and still reaches the file.
    EXPECT_THAT(lines, testing::ContainsRegex("[0-9:]+ Early\n"));
    EXPECT_THAT(lines, testing::ContainsRegex("[0-9:]+ Later size=3 4 type=toy\n"));
    EXPECT_THAT(ReadText(DataFolder() / "Telemetry/TimedTelemetryEvents.csv"), testing::HasSubstr("\"Menu\",\"10\""));
    // This manager dates from before StartAnew. It is let go here and not left to the fixture's
    // destructor, which runs after TearDown.
    m_Manager.reset();
}
}
