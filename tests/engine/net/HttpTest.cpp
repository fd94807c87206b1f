/*
 * Sends HTTP requests, mostly to small servers run by the tests, and checks status, body, errors,
 * files and callbacks. A TestServer is given a function that answers a caller; Ask() sends a
 * request and waits until it is done, while tests that need one under way use Http::Send() and
 * wait by themselves. What a server's function shares with its test is declared before the server.
 * A replaced getaddrinfo() makes one host name hang, and the last test leaves servers aside and
 * watches the connection.
 */
#include "engine/net/Http.h"

#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/net/Network.h"
#include "tests/engine/net/TestServer.h"
#include "tests/support/GameTest.h"

#include <dlfcn.h>
#include <netdb.h>

#include <atomic>
#include <chrono>
#include <future>

using namespace std::literals;

namespace
{
// Set in whichever thread looks up the host and read by the test, hence atomic.
std::atomic<bool> s_IsLookedFor = false;
}

// In place of the system's, which is asked for all other hosts: nobody says where this one is, and it waits for that.
extern "C" int getaddrinfo(const char* host, const char* port, const addrinfo* wanted, addrinfo** found)
{
    // RTLD_NEXT skips this definition and finds the library's; calling getaddrinfo by name here
    // would only come back to itself.
    static const auto s_System = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (!host || host != "127.silent"sv)
        return s_System(host, port, wanted, found);
    s_IsLookedFor = true;
    std::this_thread::sleep_for(3s);
    return EAI_AGAIN;
}

namespace game
{
namespace
{
class Fetcher : public Component
{
    ENGINE_CLASS(Fetcher, Component)

public:
    // Takes the address by value: a routine goes on after its caller has returned, and a reference
    // could then point to nothing.
    Routine Load(std::string url)
    {
        const HttpRequest request = Http::Send({.m_Url = url});
        // Resumes when the request is done, so that Body() is complete.
        co_yield request;
        m_Loaded = request.Body();
    }
    std::string m_Loaded;
};
ENGINE_FIELDS(Fetcher)
}

class HttpTest : public GameTest
{
protected:
    // ASSERT_TRUE only leaves this function, so a test goes on after a timeout. It needs a
    // function that returns nothing, which Ask() is not.
    void WaitFor(const HttpRequest& request)
    {
        ASSERT_TRUE(WaitUntil([&] { return request.IsDone(); }));
    }
    HttpRequest Ask(sHttpRequest asked)
    {
        const HttpRequest request = Http::Send(std::move(asked));
        WaitFor(request);
        return request;
    }
};

TEST_F(HttpTest, AsksAndAnswers)
{
    std::string heard;
    TestServer server(
        [&](TestCaller& caller)
        {
            while (!(heard = caller.ReadRequest()).empty())
                caller.Send(AnswerWith("ü\0!"s + heard.substr(0, heard.find(' ')), "200 OK", "Server: toys\r\n"));
        });
    const HttpRequest get = Ask({.m_Url = server.Address("/a?b=c")});
    EXPECT_EQ(get.Status(), 200);
    EXPECT_EQ(get.Body(), "ü\0!GET"s);
    EXPECT_EQ(get.Header("server"), "toys");
    EXPECT_EQ(get.Error(), "");
    // The ü is two bytes, the null and the "!" one each, and GET three: 2 + 1 + 1 + 3 = 7. The s
    // suffix keeps the text from ending at the null.
    EXPECT_EQ(get.BytesReceived(), 7u);
    EXPECT_FALSE(get.IsHttpError() || get.IsNetworkError());

    const std::string body(200000, 'x');
    for (const char* method : {"PUT", "POST"})
    {
        const HttpRequest request =
            Ask({.m_Url = server.Address(), .m_Method = method, .m_Headers = {{"Content-Type", "application/json"}}, .m_Body = body});
        EXPECT_EQ(request.Body(), "ü\0!"s + method);
    }
}

TEST_F(HttpTest, TellsErrorsOfTheServerFromThoseOfTheWay)
{
    TestServer server(
        [](TestCaller& caller)
        {
            const std::string request = caller.ReadRequest();
            if (request.starts_with("GET /missing"))
                caller.Send(AnswerWith("nothing here", "404 Not Found"));
            else if (request.starts_with("GET /cut"))
                caller.Send("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nhalf");
            else if (request.starts_with("GET /noise"))
                caller.Send("\x01\x02\x03 noise\r\n\r\n");
            else if (request.starts_with("GET /round"))
                caller.Send("HTTP/1.1 302 Found\r\nLocation: /missing\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        });
    const HttpRequest missing = Ask({.m_Url = server.Address("/missing")});
    EXPECT_TRUE(missing.IsHttpError() && !missing.IsNetworkError());
    EXPECT_EQ(missing.Body(), "nothing here");
    EXPECT_NE(missing.Error(), "");
    EXPECT_EQ(Ask({.m_Url = server.Address("/round")}).Status(), 404);

    for (const std::string& url : {server.Address("/cut"), server.Address("/noise"), server.Address("/silent"), server.Address("/", "ftp"),
                                   "http://127.0.0.1:" + std::to_string(UnusedPort()), std::string("nonsense"), std::string()})
    {
        const HttpRequest failed = Ask({.m_Url = url});
        EXPECT_TRUE(failed.IsNetworkError() && !failed.IsHttpError()) << url;
        EXPECT_NE(failed.Error(), "") << url;
        // The headers of /cut arrived before the body broke off, so its status stays known; the
        // others have none.
        EXPECT_EQ(failed.Status(), url.ends_with("/cut") ? 200 : -1) << url;
    }
    // A line break in a value would start a header of its own, here C, so the request fails.
    EXPECT_TRUE(Ask({.m_Url = server.Address(), .m_Headers = {{"A", "b\r\nC: d"}}}).IsNetworkError());
}

TEST_F(HttpTest, AStalledServerIsLeft)
{
    TestServer server(
        [](TestCaller& caller)
        {
            caller.ReadRequest();
            caller.Send("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nhalf");
            // Keeps the connection open, so that the request ends by its timeout and not by a
            // closed connection.
            caller.WaitForEnd();
        });
    const HttpRequest request = Http::Send({.m_Url = server.Address(), .m_StallTimeout = 0.5f});
    // No frame is run in this loop: the bytes are counted as they arrive, and 4 of 1000 give the
    // progress of 0.004.
    for (int i = 0; i < 20000 && request.BytesReceived() < 4; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_NEAR(request.Progress(), 0.004f, 0.0001f);
    WaitFor(request);
    EXPECT_TRUE(request.IsNetworkError());
}

TEST_F(HttpTest, WhoeverLeavesDoesNotWaitForAHostToBeFound)
{
    Http::Send({.m_Url = "http://127.silent/"});
    ASSERT_TRUE(WaitUntil([] { return s_IsLookedFor.load(); }));
    const auto left = std::chrono::steady_clock::now();
    // The lookup sleeps for 3 seconds, so being done within 2 shows that nobody waited for it.
    StartAnew();
    EXPECT_LT(std::chrono::steady_clock::now() - left, 2s);
}

TEST_F(HttpTest, AFileIsLoadedAsAWholeOrNotAtAll)
{
    const std::string picture(3000000, 'p');
    TestServer server(
        [&](TestCaller& caller)
        {
            const std::string request = caller.ReadRequest(), answer = AnswerWith(picture);
            if (request.starts_with("GET /cut"))
                caller.Send(std::string_view(answer).substr(0, answer.size() / 2));
            else if (request.starts_with("GET /missing"))
                caller.Send(AnswerWith("no", "404 Not Found"));
            else
                caller.Send(request.starts_with("GET /empty") ? AnswerWith("") : answer);
        });
    const std::filesystem::path file = DataFolder() / "apps/Icon.png";
    EXPECT_FALSE(Ask({.m_Url = server.Address(), .m_File = file}).IsNetworkError());
    EXPECT_EQ(ReadFile(file), picture);
    // Half an answer and a 404 both leave the file as it was; the text of the 404 goes to Body()
    // instead.
    EXPECT_TRUE(Ask({.m_Url = server.Address("/cut"), .m_File = file}).IsNetworkError());
    EXPECT_EQ(Ask({.m_Url = server.Address("/missing"), .m_File = file}).Body(), "no");
    EXPECT_EQ(ReadFile(file), picture);
    Ask({.m_Url = server.Address("/empty"), .m_File = file});
    EXPECT_EQ(ReadFile(file), "");
    EXPECT_EQ(ListFiles(DataFolder()).size(), 1u);

    // The file stands where a folder would be needed, so nothing can be written below it.
    const HttpRequest unwritable = Ask({.m_Url = server.Address(), .m_File = file / "below"});
    EXPECT_TRUE(unwritable.IsNetworkError());
    EXPECT_NE(unwritable.Error().find(file.string()), std::string::npos) << unwritable.Error();
}

TEST_F(HttpTest, AnswersComeInAnyOrderToThoseWhoStillExist)
{
    std::promise<void> first;
    TestServer server(
        [&](TestCaller& caller)
        {
            // Holds this answer back until the test allows it. get_future() works only once for a
            // promise, so /slow may be asked for only once.
            if (caller.ReadRequest().starts_with("GET /slow"))
                first.get_future().wait();
            caller.Send(AnswerWith("done"));
        });
    const Ref<SceneObject> gone = m_World->Create("Gone"), stays = m_World->Create("Stays");
    std::vector<std::string> order;
    const auto note = [&](const HttpRequest& request) { order.push_back(request.Url().substr(request.Url().rfind('/'))); };
    const HttpRequest slow = Http::Send({.m_Url = server.Address("/slow")}, stays, note);
    const HttpRequest quick = Http::Send({.m_Url = server.Address("/quick")}, stays, note);
    const HttpRequest unheard = Http::Send({.m_Url = server.Address("/unheard")}, gone, note);
    // A request outlives its owner: /unheard still gets done, but note() is not called for it.
    DestroyNow(gone);
    WaitFor(quick);
    WaitFor(unheard);
    first.set_value();
    WaitFor(slow);
    EXPECT_EQ(order, (std::vector<std::string>{"/quick", "/slow"}));

    const auto loader = stays->AddComponent<Fetcher>();
    loader->Start(loader->Load(server.Address("/quick")));
    WaitUntil([&] { return !loader->m_Loaded.empty(); });
    EXPECT_EQ(loader->m_Loaded, "done");
    // The run may end in the middle of one.
    Http::Send({.m_Url = server.Address("/quick")}, note);
}

TEST_F(HttpTest, ATestReachesNobodyElse)
{
    TestServer server(
        [](TestCaller& caller)
        {
            caller.ReadRequest();
            // Sent on to a foreign host, a request fails just like one that asks for it directly.
            caller.Send("HTTP/1.1 302 Found\r\nLocation: http://192.0.2.1/\r\nContent-Length: 0\r\n\r\n");
        });
    EXPECT_TRUE(Ask({.m_Url = "https://192.0.2.1/"}).IsNetworkError());
    EXPECT_TRUE(Ask({.m_Url = server.Address()}).IsNetworkError());

    Http::AnswerWith([](const sHttpRequest& request) { return sHttpAnswer{.m_Status = 200, .m_Body = request.m_Url}; });
    const HttpRequest request = Http::Send({.m_Url = "https://192.0.2.1/"});
    // Even an answer that needs no server waits for a frame.
    EXPECT_FALSE(request.IsDone());
    Run(1);
    EXPECT_EQ(request.Body(), "https://192.0.2.1/");
}

TEST_F(HttpTest, ChangesOfTheConnectionAreReported)
{
    std::vector<bool> reports;
    const Ref<SceneObject> owner = m_World->Create("Owner");
    Network::SetConnection(eNetwork::MOBILE);
    Network::Changed().Add(owner, [&](bool) { throw std::runtime_error("one fails, and the others hear of it all the same"); });
    Network::Changed().Add(owner, [&](bool isReachable) { reports.push_back(isReachable); });
    EXPECT_FALSE(Network::IsReachable());
    Run(1);
    EXPECT_TRUE(Network::IsReachable());
    // From MOBILE to LOCAL the game stays reachable, so nothing is reported; only NONE brings the
    // second report.
    Network::SetConnection(eNetwork::LOCAL);
    Run(40);
    Network::SetConnection(eNetwork::NONE);
    Run(40);
    EXPECT_EQ(reports, (std::vector{true, false}));
    // One line for each report, from the listener that throws.
    EXPECT_EQ(TakeLogged().size(), 2u);
}
}
