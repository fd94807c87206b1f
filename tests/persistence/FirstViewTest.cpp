/*
 * Counts the frames from launch to the first view, once without a network and once with a data
 * server that accepts the question and stays silent. Equal counts show that the start doesn't
 * depend on an answer.
 */
#include "engine/net/Network.h"
#include "tests/engine/net/TestServer.h"
#include "tests/persistence/DataServerTest.h"
#include "ui/flow/FlowManager.h"

#include <gmock/gmock.h>

#include <atomic>

namespace game
{
class FirstViewTest : public DataServerTest
{
protected:
    // Of a new run whose data server is at this address.
    int FramesToFirstView(const std::string& server)
    {
        StartAnew();
        BelieveServer(server);
        Network::SetConnection(server.empty() ? eNetwork::NONE : eNetwork::LOCAL);
        m_World->Launch(m_World->ScenePath(0));
        int frames = 0;
        // The limit of 1000 ends the loop when no view ever comes, and the test then fails on that
        // number.
        while (frames < 1000 && !(FlowManager::Instance() && FlowManager::Instance()->CurrentView()))
        {
            Run(1);
            ++frames;
        }
        return frames;
    }
};

TEST_F(FirstViewTest, NeverWaitsForTheNetwork)
{
    // Atomic, because the server's handler counts while the test's thread reads.
    std::atomic<int> questions = 0;
    TestServer silent(
        [&](TestCaller& caller)
        {
            caller.ReadRequest();
            ++questions;
            // Keeps the connection open without a word, which is harder on a client than a
            // refusal.
            caller.WaitForEnd();
        });
    const int alone = FramesToFirstView("");
    EXPECT_GT(alone, 5);
    EXPECT_LT(alone, 1000);
    EXPECT_EQ(FramesToFirstView(silent.Address("/")), alone);
    EXPECT_TRUE(WaitUntil([&] { return questions > 0; }, 0.01f)) << "it was asked, and has not answered yet";
    EXPECT_THAT(TakeLogged(), testing::Each(testing::HasSubstr("The time server can't be found")));
}
}
