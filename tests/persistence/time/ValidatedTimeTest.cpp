/*
 * Tests the game's clock against a time server that runs inside the test, on its own thread behind
 * a loopback UDP socket. Begin points the settings at that server's port, listens for changes of
 * trust and then switches the connection on; from there questions and answers travel over the
 * socket. Each server is given its list of answers beforehand, and the tests compare the resulting
 * time with NOON or with the device's clock. Frames and the device's clock are moved by hand,
 * while WaitUntil and WaitFor leave room for the server's thread.
 */
#include "persistence/time/ValidatedTime.h"

#include "engine/data/Dates.h"
#include "engine/net/Network.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/time/NtpDatagram.h"
#include "tests/support/GameTest.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <mutex>
#include <thread>

namespace game
{
namespace
{
// Gives each question the next of its answers; an empty one is silence.
class TimeServer
{
public:
    explicit TimeServer(std::vector<std::string> answers) : m_Socket(socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0))
    {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        // The port is still zero here, so the system picks a free one and getsockname reads back
        // which it was.
        bind(m_Socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(m_Socket, reinterpret_cast<sockaddr*>(&address), &size);
        m_Port = ntohs(address.sin_port);
        // recvfrom gives up after 20 ms, so Serve gets back to its stop check and the destructor's
        // join doesn't hang on a silent socket.
        const timeval timeout{0, 20000};
        setsockopt(m_Socket, SOL_SOCKET, SO_RCVTIMEO, &timeout, sizeof timeout);
        // Started last, because Serve uses the socket at once and needs it bound and with its
        // timeout set.
        m_Thread = std::jthread([this, answers = std::move(answers)](const std::stop_token& stop) { Serve(answers, stop); });
    }
    ~TimeServer()
    {
        // The thread must have ended before the close, or Serve could read from a descriptor that
        // is gone or already belongs to something else.
        m_Thread.request_stop();
        m_Thread.join();
        close(m_Socket);
    }

    int m_Port = 0;
    // Rises before the answer is sent, so a test that sees the new number may still have to wait
    // for the answer itself.
    std::atomic<int> m_Asked = 0;
    // Answers wait for as long.
    std::atomic<bool> m_IsSlow = false;
    std::string m_Question;

private:
    void Serve(const std::vector<std::string>& answers, const std::stop_token& stop)
    {
        while (!stop.stop_requested())
        {
            char data[100];
            sockaddr_in from{};
            socklen_t length = sizeof from;
            const ssize_t got = recvfrom(m_Socket, data, sizeof data, 0, reinterpret_cast<sockaddr*>(&from), &length);
            if (got < 0)
                continue;
            m_Question.assign(data, std::size_t(got));
            // m_Asked still counts the earlier questions here, so the first one gets answers[0].
            // Questions past the end of the list meet silence.
            const std::string answer = std::size_t(m_Asked) < answers.size() ? answers[std::size_t(m_Asked)] : "";
            ++m_Asked;
            while (m_IsSlow && !stop.stop_requested())
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            if (!answer.empty())
                sendto(m_Socket, answer.data(), answer.size(), 0, reinterpret_cast<sockaddr*>(&from), length);
        }
    }

    int m_Socket;
    std::jthread m_Thread;
};

// 2024-05-14 12:00:00.5, two hours after the device's clock.
constexpr std::uint32_t NOON = 3924676800;
// A sound answer unless an argument spoils it. The fraction 0x80000000 is half of 2^32, which
// makes the .5 of NOON; with zero seconds it is zero too, so the whole timestamp is empty.
std::string Answer(std::uint32_t seconds = NOON, NtpDatagram::eMode mode = NtpDatagram::eMode::SERVER, std::uint8_t stratum = 2,
                   NtpDatagram::eLeapIndicator leap = NtpDatagram::eLeapIndicator::NO_WARNING)
{
    NtpDatagram datagram(mode, NtpDatagram::eVersion::V4, leap);
    datagram.SetStratum(stratum);
    datagram.SetTransmitTimestamp(seconds, seconds ? 0x8000'0000 : 0);
    return datagram.Bytes();
}
std::string Show(UtcTime time) { return DateText(time, "yyyy-MM-dd HH:mm:ss"); }
}

class ValidatedTimeTest : public GameTest
{
protected:
    // The server's answers and m_IsSlow have to be settled before this call, since switching the
    // connection on lets the first question out.
    void Begin(const TimeServer& server)
    {
        ReplaceResource("Initialization/FrameworkSettings.asset",
                        R"({ "type": "FrameworkSettings", "m_Settings": ["Initialization/Settings/TestTime"] })");
        ReplaceResource("Initialization/Settings/TestTime.asset",
                        R"({ "type": "ValidatedTimeSettings", "m_HostName": "127.0.0.1", "m_Port": )" + std::to_string(server.m_Port) +
                            " }");
        ValidatedTime::TrustChanged().Add(Ref<Object>(m_World->Create("Listener")),
                                          [this](bool isTrusted) { m_Changes.push_back(isTrusted); });
        ValidatedTime::PrewarmInstance();
        // The start-up modules make it after the launch.
        SaveManager::PrewarmInstance();
        Network::SetConnection(eNetwork::LOCAL);
    }

    std::vector<bool> m_Changes;
};

TEST_F(ValidatedTimeTest, TheFirstSoundAnswerSetsTheClock)
{
    using enum NtpDatagram::eMode;
    // Four answers are refused: a client's mode, stratum 0, a reserved leap indicator and an empty
    // timestamp. Had one of the first three counted, the clock would show 12:00:09.
    TimeServer server({Answer(NOON + 9, CLIENT), Answer(NOON + 9, SERVER, 0),
                       Answer(NOON + 9, SERVER, 2, NtpDatagram::eLeapIndicator::RESERVED), Answer(0), Answer()});
    Begin(server);
    EXPECT_EQ(Show(ValidatedTime::UtcTime()), "2024-05-14 10:00:00");
    EXPECT_FALSE(ValidatedTime::IsTrusted());
    ASSERT_TRUE(WaitUntil([] { return ValidatedTime::IsTrusted(); }));
    EXPECT_EQ(server.m_Asked, 5);
    // 0x23 is 00 100 011 in bits: no leap warning, version 4, client mode. With 47 zeros it fills
    // the 48 bytes of a datagram.
    EXPECT_EQ(server.m_Question, std::string("\x23").append(47, '\0'));
    EXPECT_EQ(Show(ValidatedTime::UtcTime()), "2024-05-14 12:00:00");
    EXPECT_EQ(m_Changes, std::vector{true});
    EXPECT_EQ(SaveManager::Instance()->Load("UtcServerTime", ""), "05/14/2024 12:00:00");
    EXPECT_TRUE(SaveManager::Instance()->ContainsEncryptedKey("UtcServerTime"));
    // Nobody can turn it from now on.
    Clock().SetUtc(UtcTime());
    ValidatedTime::Instance()->Refresh();
    // Twenty frames of 0.1 s add two seconds to 12:00:00.5, whatever the device's clock says now.
    // The server has no sixth answer to help.
    Run(20, 0.1f);
    EXPECT_EQ(Show(ValidatedTime::UtcTime()), "2024-05-14 12:00:02");
}

TEST_F(ValidatedTimeTest, AnEarlierAnswerCountsForNothing)
{
    constexpr std::uint32_t DAY = 86400;
    TimeServer server({Answer(), Answer(NOON - DAY)});
    Begin(server);
    ASSERT_TRUE(WaitUntil([] { return ValidatedTime::IsTrusted(); }));
    // The device now agrees with the second answer, a day early, and still the two together must
    // not move the time back.
    Clock().SetUtc(Clock().Utc() - std::chrono::seconds(DAY));
    ValidatedTime::Instance()->Refresh();
    ASSERT_TRUE(WaitUntil([&] { return server.m_Asked == 2; }));
    // The question has been counted but its answer may be on the way; without this wait the check
    // could pass before it arrives.
    WaitFor(50);
    EXPECT_EQ(Show(ValidatedTime::UtcTime()), "2024-05-14 12:00:00") << "also when somebody has turned the device's clock back";
}

TEST_F(ValidatedTimeTest, WithoutAnAnswerTheDevicesClockCounts)
{
    TimeServer server({});
    Begin(server);
    ASSERT_TRUE(WaitUntil([&] { return server.m_Asked == 1; }));
    for (int asked = 2; asked <= 5; ++asked)
    {
        // 1.1 s of frames is enough for the next try. After the fifth, the five seconds below
        // bring no sixth.
        Run(11, 0.1f);
        ASSERT_TRUE(WaitUntil([&] { return server.m_Asked == asked; }));
    }
    Run(50, 0.1f);
    EXPECT_EQ(server.m_Asked, 5);
    EXPECT_EQ(ValidatedTime::UtcTime(), UtcNow());
    EXPECT_TRUE(m_Changes.empty());
}

TEST_F(ValidatedTimeTest, GoesOnWhileTheAppSleeps)
{
    // One of them is cut off.
    TimeServer server({Answer(), Answer(NOON + 9999).substr(0, NtpDatagram::SIZE - 1), Answer(NOON + 3600)});
    server.m_IsSlow = true;
    // Clearing m_IsSlow during the pause lets the held answer arrive while the app sleeps, before
    // the device's clock jumps by 3600 s.
    const auto sleepAnHour = [&]
    {
        m_World->SetPaused(true);
        server.m_IsSlow = false;
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        Clock().Move(3600);
        m_World->SetPaused(false);
    };
    Begin(server);
    ASSERT_TRUE(WaitUntil([&] { return server.m_Asked == 1; }));
    Network::SetConnection(eNetwork::NONE);
    sleepAnHour();
    Run(1);
    EXPECT_EQ(Show(ValidatedTime::UtcTime()), Show(UtcNow())) << "by the device's clock";
    Network::SetConnection(eNetwork::LOCAL);
    // The second answer is one byte short and is passed over; taken as sound, it would give
    // 14:46:39. The third brings 13:00:00.
    ASSERT_TRUE(WaitUntil([] { return ValidatedTime::IsTrusted(); }));
    EXPECT_EQ(Show(ValidatedTime::UtcTime()), "2024-05-14 13:00:00") << "the answer from before the sleep is too old";
    sleepAnHour();
    // No frame has run since the sleep ended, so the hour must be added without waiting for one.
    EXPECT_EQ(Show(ValidatedTime::UtcTime()), "2024-05-14 14:00:00") << "at once";
}

TEST_F(ValidatedTimeTest, TrustEndsWhenTooMuchTimeHasPassed)
{
    TimeServer server({Answer(), Answer(NOON - 1)});
    Begin(server);
    ASSERT_TRUE(WaitUntil([] { return ValidatedTime::IsTrusted(); }));
    EXPECT_EQ(ValidatedTime::SecondsSinceServerResponse(), 0);
    m_World->Step(300);
    Run(5);
    EXPECT_EQ(ValidatedTime::SecondsSinceServerResponse(), 300) << "once, however many frames the second has";
    // Puts the saved count at 21300 s. The next step of 300 s brings it to 21600, six hours, where
    // trust ends.
    SaveManager::Instance()->Save("SecondsSinceServerResponse", std::to_string(6 * 3600 - 300));
    EXPECT_TRUE(ValidatedTime::IsTrusted());
    m_World->Step(300);
    EXPECT_FALSE(ValidatedTime::IsTrusted());
    ASSERT_TRUE(WaitUntil([&] { return server.m_Asked == 2; }));
    WaitFor(300);
    EXPECT_FALSE(ValidatedTime::IsTrusted()) << "an earlier time than the last is no news";
}

TEST_F(ValidatedTimeTest, TheMarginCanBeSet)
{
    const Held<ValidatedTimeConfiguration> configuration = MakeAsset<ValidatedTimeConfiguration>();
    JSONFile document;
    document.ParseFromString(R"({ "ErrorMargin": { "Hours": 1, "Minutes": 30 }, "RefreshInterval": 5 })");
    configuration->LoadFromJsonFile(document);
    EXPECT_EQ(configuration->ErrorMargin(), std::chrono::minutes(90));
    const engine::UtcTime time = UtcNow();
    // The margin is 5400 s. A gap between the clocks may be exactly that long, but the seconds
    // since the answer must stay below it: 5399 passes and 5400 doesn't.
    EXPECT_TRUE(ValidatedTime::IsClientTimeTrusted(time, time + std::chrono::minutes(90), 5399, configuration));
    EXPECT_FALSE(ValidatedTime::IsClientTimeTrusted(time, time + std::chrono::minutes(91), 0, configuration));
    EXPECT_FALSE(ValidatedTime::IsClientTimeTrusted(time, time, 5400, configuration));
}
}
