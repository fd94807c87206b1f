/*
 * Checks that reports survive a game that is killed at any moment. The test forks a game that logs
 * numbered events, kills it after a random time and repeats this on the same data folder, while
 * the server in the parent process gathers the bodies. A last run, which logs nothing, delivers
 * what is left; then each number may have arrived once at most, and no more than one may be
 * missing for each kill. The counter lies in shared memory, since it has to outlive the games.
 */
#include "core/json/PemboJson.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/net/Network.h"
#include "engine/net/Uri.h"
#include "telemetry/collector/CollectorClient.h"
#include "tests/engine/net/TestServer.h"
#include "tests/support/GameTest.h"

#include <sys/mman.h>
#include <sys/wait.h>

#include <atomic>
#include <csignal>
#include <mutex>
#include <random>
#include <set>

namespace game
{
// A game that reports all the time and is ended at any moment, and a server that now and then hangs up before it has answered.
class CollectorKillTest : public GameTest
{
protected:
    CollectorKillTest() : m_Server([this](TestCaller& caller) { Serve(caller); }) {}

    // The body is noted before the hang-up, so on requests 3, 6, 9 and so on the client hears
    // nothing although its batch has arrived. It has to send again, and the set swallows the
    // repetition only if it is the same byte for byte. The lock guards m_Bodies and m_Requests
    // against CountEvents and other connections.
    void Serve(TestCaller& caller)
    {
        for (std::string request; !(request = caller.ReadRequest()).empty();)
        {
            const std::lock_guard lock(m_Mutex);
            // As collectors do that know what they have.
            m_Bodies.insert(request.substr(request.find("\r\n\r\n") + 4));
            if (++m_Requests % 3 == 0)
                return;
            caller.Send(AnswerWith(R"({"result":"Success"})"));
        }
    }
    std::map<std::string, int> CountEvents()
    {
        const std::lock_guard lock(m_Mutex);
        std::map<std::string, int> counts;
        for (const std::string& body : m_Bodies)
        {
            // Eight is the length of "&events=". If the field is the last one, find gives npos,
            // the length becomes larger than the rest, and substr stops at the end.
            const std::size_t begin = body.find("&events=") + 8;
            for (const JsonValue& event :
                 PemboJson::arrayListFromJson(PercentDecode(body.substr(begin, body.find('&', begin) - begin))).value_or(ArrayList()))
                ++counts[event.As<Hashtable>()->GetValue("key", "")];
        }
        return counts;
    }
    // The root is set before the client is made, so that each run finds the files of the one
    // before.
    static Ref<CollectorClient> Begin(const std::filesystem::path& root, const std::string& server)
    {
        SetDataRoot(root);
        Network::SetConnection(eNetwork::LOCAL);
        const Ref<CollectorClient> client = CollectorClient::Make("Test");
        client->Start({.m_Address = server, .m_AppKey = "key", .m_PlayerId = "someone"});
        return client;
    }
    // Each frame is a second for it, so that much is under way.
    [[noreturn]] static void Play(const std::filesystem::path& root, const std::string& server, std::atomic<int>& count)
    {
        g_LogListener = [](eLog, const std::string&) {};
        World world;
        // The number is raised only after the frame, so a kill in between leaves an event logged
        // under a number that still counts as free.
        for (const Ref<CollectorClient> client = Begin(root, server);; ++count)
        {
            client->LogEvent(std::to_string(count), {});
            world.Step(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    std::mutex m_Mutex;
    std::set<std::string> m_Bodies;
    int m_Requests = 0;
    TestServer m_Server;
};

TEST_F(CollectorKillTest, EachEventArrivesOnce)
{
    constexpr int KILLS = 12;
    // The parent gives up its world before forking, as the child makes one of its own.
    m_World = nullptr;
    const std::filesystem::path root = std::filesystem::path(testing::TempDir()) / ("reports" + std::to_string(getpid()));
    // Ordinary memory would be copied by fork, and the parent would never see the child count.
    void* const shared = mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    auto& count = *new (shared) std::atomic<int>(0);
    std::mt19937 chance(std::random_device{}());
    for (int kill = 0; kill < KILLS; ++kill)
    {
        const pid_t game = fork();
        if (game == 0)
            Play(root, m_Server.Address(""), count);
        std::this_thread::sleep_for(std::chrono::milliseconds(std::uniform_int_distribution(100, 900)(chance)));
        ::kill(game, SIGKILL);
        // Once the child is gone nobody else touches the counter or the folder. Raising the number
        // here keeps the next game from using it again; if the event was never written, it is the
        // one that may be missing.
        waitpid(game, nullptr, 0);
        // The last one may be on the disk.
        ++count;
    }

    StartAnew();
    Begin(root, m_Server.Address(""));
    EXPECT_TRUE(RunUntil(
        []
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return ListFiles(DataFolder() / "Telemetry").empty();
        },
        20000, 1));
    const std::map<std::string, int> events = CountEvents();
    int missing = 0;
    for (int i = 0; i < count; ++i)
        missing += !events.contains(std::to_string(i));
    // Twelve of these numbers come from the parent's own counting, so more than 24 means that the
    // games really got to play.
    EXPECT_GT(count, 2 * KILLS);
    EXPECT_LE(missing, KILLS) << "only what was being written";
    for (const auto& [name, times] : events)
        EXPECT_EQ(times, 1) << name;
    m_World = nullptr;
    DeleteFolder(root);
    munmap(shared, sizeof(std::atomic<int>));
    StartAnew();
}
}
