/*
 * Checks web pages opened through NativeWebViewManager, at two depths. WebViewTest replaces the
 * functions of the device, writes down each call and sends the page's reports itself, so that a
 * whole exchange can be compared as one text. PageWindowTest opens real windows on a display of
 * its own, loads pages from a local server or from the package, and collects the callbacks until
 * the page has ended. The domain lists come from Configs/NativeWebView.json, which is replaced
 * before a page that depends on them is opened.
 */
#include "engine/device/DeviceCalls.h"
#include "engine/device/WebPage.h"
#include "engine/input/Input.h"
#include "engine/net/Network.h"
#include "platform/webview/NativeWebViewManager.h"
#include "settings/NativeWebViewTelemetry.h"
#include "settings/ShowPage.h"
#include "settings/screen/SettingsInitializer.h"
#include "tests/engine/net/TestServer.h"
#include "tests/support/GameTest.h"
#include "tests/support/RecordedTelemetry.h"
#include "tests/support/TestDisplay.h"
#include "ui/flow/FlowManager.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <fstream>
#include <iterator>

namespace game
{
using Option = NativeWebViewOption;

// A device that shows nothing and writes down what it is asked for.
class WebViewTest : public GameTest
{
protected:
    static constexpr std::string_view CONTROLLER = "com.NativeUtilities.NativeWebView.NativeWebViewController";

    WebViewTest()
    {
        // The functions keep only the pointer to their name, which works because a literal lives
        // as long as the program.
        for (const char* function : {"ShowWebView", "SetAllowedDomains", "SetDeniedDomains", "SetScript", "ForgetSettings"})
            DeviceCalls::Set(CONTROLLER, function,
                             [this, function](const DeviceArguments& in)
                             {
                                 // ForgetSettings is logged without a text, so its arguments
                                 // aren't asked for one.
                                 const bool hasText = std::string_view(function) != "ForgetSettings";
                                 m_Log += std::string(function) + " " + (hasText ? in.Text(0) + " " : "");
                                 return Value();
                             });
    }

    static void Open(const char* page, const std::vector<Option>& options = {})
    {
        NativeWebViewManager::Instance()->OpenNativeWebView(page, options);
    }
    static bool IsOpen() { return NativeWebViewManager::Instance()->IsWebViewOpen(); }
    static void Report(const char* function, const char* text = "") { SendMessage("NativeWebViewManager", function, text); }
    Option Note(Option::eType type, const char* word)
    {
        // Only the pointer is kept here too, so word must live at least as long as the callback.
        return {type, Option::Callback([this, word] { m_Log += std::string(word) + " "; })};
    }
    std::string Log() { return std::exchange(m_Log, ""); }

    std::string m_Log;
};

TEST_F(WebViewTest, APageIsOpenUntilItsEndIsReported)
{
    ReplaceResource("Configs/NativeWebView.json", R"({ "Whitelist": ["a.example", "b.example"], "Blacklist": ["c.example"] })");
    Open("first",
         {Note(Option::eType::CloseCallback, "closed"), Note(Option::eType::PageLoadedCallback, "loaded"), Option::Javascript("x()")});
    // Script and domains are handed over before the page is shown. The whitelist wins: c.example
    // from the blacklist isn't sent at all.
    EXPECT_EQ(Log(), "SetScript x() SetAllowedDomains a.example,b.example ShowWebView first ");
    EXPECT_FALSE(Input::IsMultiTouch());
    // Only PAGE_LOAD is known here. The other two reports neither call back nor end the page, so
    // four reports give "loaded " twice.
    for (const char* report : {"PAGE_LOAD", "close", "", "PAGE_LOAD"})
        Report("HandleWebViewCallback", report);
    EXPECT_TRUE(IsOpen());
    Report("CloseCurrentWebView");
    // No page is left for the second report, so "closed " is written once.
    Report("CloseCurrentWebView");
    EXPECT_EQ(Log(), "loaded loaded closed ");
    EXPECT_FALSE(IsOpen());
    EXPECT_TRUE(Input::IsMultiTouch());
}

TEST_F(WebViewTest, ARefusedRequestLeavesNothingBehind)
{
    ReplaceResource("Configs/NativeWebView.json", R"({ "Blacklist": ["c.example"] })");
    const Option closed = Note(Option::eType::CloseCallback, "closed");
    Open("first", {closed});
    EXPECT_EQ(Log(), "SetDeniedDomains c.example ShowWebView first ");
    // Refused because the first page is still open: the third call passes with the same options
    // once it has ended. The callbacks of the refused request are dropped, or "closed " would come
    // twice below.
    EXPECT_THROW(Open("second", {Note(Option::eType::TimeoutCallback, "late"), closed}), std::invalid_argument);
    EXPECT_EQ(Log(), "ForgetSettings ");
    Report("CloseCurrentWebView");
    EXPECT_EQ(Log(), "closed ");
    Open("third", {Note(Option::eType::TimeoutCallback, "late"), closed});
}

TEST_F(WebViewTest, TheEndOfOnePageMayOpenTheNext)
{
    ReplaceResource("Configs/NativeWebView.json", R"({ "Whitelist": [] })");
    // The next page is opened from within the callback, so the first must already count as closed
    // when it runs; otherwise this would be refused as a second page.
    Open("first", {Option::OnClose([&] { Open("second", {Note(Option::eType::CloseCallback, "closed")}); })});
    Report("CloseCurrentWebView");
    EXPECT_TRUE(IsOpen());
    Report("CloseCurrentWebView");
    EXPECT_EQ(Log(), "ShowWebView first ShowWebView second closed ");
    EXPECT_TRUE(Input::IsMultiTouch());
}

TEST_F(WebViewTest, KnowsThePrivacyPolicyByItsAddress)
{
    EXPECT_EQ(NativeWebViewTelemetry::GetPrivacyPolicyURL(), "") << "before the launch";
    ReplaceResource("Configs/Settings.json", R"({ "PrivacyPolicyUrl": { "DEFAULT": "https://a.example/privacy" } })");
    SettingsInitializer::OnApplicationLaunch();
    EXPECT_EQ(NativeWebViewTelemetry::GetPrivacyPolicyURL(), "https://a.example/privacy");
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    // The address must match exactly. The capital letter and the empty page record nothing, so
    // three pages give one name.
    for (const char* page : {"https://a.example/Privacy", "https://a.example/privacy", ""})
        ShowPageInGame(page, "");
    EXPECT_EQ(telemetry->Names(), std::vector<std::string>{"MainMenu_PrivacyPolicy"});
}

// The window itself, on a display without a desktop.
class PageWindowTest : public GameTest
{
protected:
    PageWindowTest()
    {
        Network::Open();
        ReplaceResource("Configs/NativeWebView.json", R"({ "Whitelist": ["127.0.0.1"] })");
        ReplaceResource("XML/Flow.xml", R"(<flow>
            <action key="GO_TO_DIALOG_PROMPT" view="DIALOG_PROMPT" popup="true"/>
            <view key="DIALOG_PROMPT" name="DialogPrompt"/>
            <view key="LEGAL" name="LegalPrompt"/>
        </flow>)");
        FlowManager::Instance()->Launch("XML/Flow", "LEGAL");
        Run(3);
    }
    void SetUp() override
    {
        // Skipping in SetUp keeps the body of the test from running, and the display is started
        // only if both are there.
        if (!WebPage::IsAvailable() || !TestDisplay::IsThere())
            GTEST_SKIP() << "needs the packages libwebkit2gtk-4.1-dev and xvfb";
        m_Display.emplace();
    }

    // What is reported until the page has ended; it is closed once it stands there. A busy machine takes its time.
    std::string Show(const std::string& address, int patience = 100)
    {
        WebPage::Next().m_Seconds = patience;
        // The callbacks write to this local variable, so Show has to see the page end before it
        // returns.
        std::string reports;
        const auto note = [&](const char* word) { return [&reports, word] { reports += word; }; };
        NativeWebViewManager::Instance()->OpenNativeWebView(address, {Option::OnPageLoad(note("loaded ")), Option::OnTimeout(note("late ")),
                                                                      Option::OnClose(note("closed ")),
                                                                      Option::Javascript("new Image().src = '/script'")});
        EXPECT_TRUE(Wait([&] { return !reports.empty(); })) << address;
        // Only a page that has loaded is closed from here, and its address is read while it is
        // still open. After "late " or "closed " it ends by itself, and the wait below sees it
        // through.
        if (reports == "loaded ")
        {
            m_Address = NativeWebViewManager::GetCurrentURL();
            NativeWebViewManager::CloseNativeWebView();
        }
        EXPECT_TRUE(Wait([] { return !NativeWebViewManager::Instance()->IsWebViewOpen(); })) << address;
        return reports;
    }
    // In real time.
    bool Wait(const std::function<bool()>& isSo)
    {
        // Ten milliseconds a round and 10000 rounds give a slow machine at least 100 seconds.
        return RunUntil(
            [&]
            {
                usleep(10000);
                return isSo();
            },
            10000);
    }
    // Whether the display is the only program that this one has started and not seen end.
    static bool IsAlone()
    {
        // Linux lists the ids of a thread's child processes here, with blanks between them, so the
        // numbers need only be counted. The process id is also the id of the main thread, so only
        // children started by that one are found.
        std::ifstream children("/proc/self/task/" + std::to_string(getpid()) + "/children");
        return std::distance(std::istream_iterator<int>(children), {}) == 1;
    }

    std::optional<TestDisplay> m_Display;
    std::string m_Address;
};

TEST_F(PageWindowTest, OpensWhatIsAllowedAndWaitsForNobodyForEver)
{
    // Atomic, because the server may answer on another thread than the one that reads it.
    std::atomic<bool> hasRunScript = false;
    TestServer server(
        [&](TestCaller& caller)
        {
            const std::string request = caller.ReadRequest();
            // The script handed over by Show fetches /script as an image, so this request proves
            // that it ran in the page.
            hasRunScript = hasRunScript || request.starts_with("GET /script");
            if (request.starts_with("GET /silent"))
                caller.WaitForEnd();
            else if (request.starts_with("GET /away"))
                caller.Send(AnswerWith("", "302 Found", "Location: http://localhost:" + std::to_string(server.Port()) + "/\r\n"));
            else
                caller.Send(AnswerWith("<h1>Help</h1>", "200 OK", "Content-Type: text/html\r\n"));
        });
    EXPECT_EQ(Show(server.Address()), "loaded closed ");
    EXPECT_EQ(m_Address, server.Address());
    EXPECT_TRUE(hasRunScript);
    EXPECT_EQ(Show("http://localhost:" + std::to_string(server.Port()) + "/"), "closed ") << "a domain that isn't allowed";
    EXPECT_EQ(Show(server.Address("/away")), "closed ") << "an allowed one that leads to another";
    // The server holds this request without an answer. After one second of patience the timeout is
    // reported first, and then the end.
    EXPECT_EQ(Show(server.Address("/silent"), 1), "late closed ");
    EXPECT_EQ(FlowManager::Instance()->CurrentView()->Key(), "DIALOG_PROMPT") << "the player is told";
}

TEST_F(PageWindowTest, ShowsPackagedPagesAndGoesWithTheGame)
{
    EXPECT_EQ(Show("packaged:Pages/Help.html"), "loaded closed ");
    EXPECT_THAT(m_Address, testing::EndsWith("/resources/Pages/Help.html"));
    // A path that climbs out of the package is refused like the file address below: the page ends
    // without having loaded.
    EXPECT_EQ(Show("packaged:../README.md"), "closed ");
    EXPECT_EQ(Show("file:///etc/hostname"), "closed ");
    EXPECT_EQ(TakeLogged().size(), 3u);

    // Programs of the earlier pages may take a moment to end. Once only the display is left,
    // another child can only come from the page opened next.
    EXPECT_TRUE(Wait(IsAlone));
    NativeWebViewManager::NativeWebViewShowView("packaged:Pages/Help.html");
    EXPECT_FALSE(IsAlone());
    // The page is still open here, and starting the game anew must end its program too.
    StartAnew();
    EXPECT_TRUE(Wait(IsAlone));
}
}
