/*
 * Sends an event and a session from the game's client to the collector and reads the table it
 * writes, where a value that begins with = or @ gets an apostrophe so that a spreadsheet takes it
 * as text.
 */
#include "telemetry/collector/CollectorClient.h"
#include "tests/server/ServerTest.h"

#include <gmock/gmock.h>

namespace game
{
using ReportsTest = ServerTest;

// Anybody can send some, and the owner opens them as a table.
TEST_F(ReportsTest, BecomeATableThatIsNoProgram)
{
    Serve("server/collector reports.csv " + m_Port);
    const Ref<CollectorClient> client = CollectorClient::Make("Test");
    client->Start({.m_Address = m_Address, .m_AppKey = "key", .m_PlayerId = "=HYPERLINK(A1)", .m_TracksSessions = true});
    client->LogEvent("@Play", {{"toys", "5"}});
    // 600 steps of 0.1 seconds are the 60 seconds of the session, which the pause below reports.
    Run(600, 0.1f);
    m_World->SetPaused(true);
    m_World->SetPaused(false);
    const auto reports = [this] { return ReadFile(m_Project / "reports.csv"); };
    EXPECT_TRUE(WaitUntil([&] { return reports().find("Session") != std::string::npos; }));
    EXPECT_THAT(reports(), testing::HasSubstr(R"(,'=HYPERLINK(A1),,'@Play,"{""toys"": ""5""}")"));
    EXPECT_THAT(reports(), testing::HasSubstr(R"(,'=HYPERLINK(A1),,Session,"{""seconds"": 60}")"));
}
}
