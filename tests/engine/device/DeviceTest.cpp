/*
 * Tests the calls that the game makes to the device by class and method name, and the answers that
 * come back. Some answer at once through DeviceCalls::Ask; others send a message later to an
 * object. The fixture puts a Hearer on such an object, and Heard() runs a frame and takes what has
 * arrived. Desktop() holds functions that tests replace to stand in for popups and opened
 * addresses. Further tests cover domain rules, the identifier kept in the data root, and the
 * system's locale.
 */
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Locale.h"
#include "engine/device/Desktop.h"
#include "engine/device/DeviceCalls.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/Domains.h"
#include "engine/net/Network.h"
#include "engine/video/VideoPlayer.h"
#include "tests/support/GameTest.h"

#include <thread>

namespace game
{
namespace
{
constexpr std::string_view UTILITIES = "com.NativeUtilities.Utils.Utils";

// Writes down the messages that the device sends.
class Hearer : public Component
{
    ENGINE_CLASS(Hearer, Component)

public:
    // One entry for each message: a word for its kind, a space and its text, as in "button 2".
    std::vector<std::string> m_Heard;

private:
    void Hear(const char* what, const std::string& text) { m_Heard.push_back(what + (" " + text)); }
    void InternetIsReachableCallback(const std::string& text) { Hear("network", text); }
    void OnNativePopupCancel(const std::string& text) { Hear("cancel", text); }
    void OnNativePopupOtherButton(const std::string& text) { Hear("button", text); }
    // The permission request passes this name as text, so the two have to change together.
    void OnPermission(const std::string& text) { Hear("permission", text); }
    void SaveResult(const std::string& text) { Hear("picture", text); }
    void CloseCurrentWebView() { Hear("page", "closed"); }
    void OnMovieSkipped() { Hear("movie", "skipped"); }
    void OnMovieCompleted() { Hear("movie", "completed"); }
};
ENGINE_FIELDS(Hearer, &Hearer::InternetIsReachableCallback, &Hearer::OnNativePopupCancel, &Hearer::OnNativePopupOtherButton,
              &Hearer::OnPermission, &Hearer::SaveResult, &Hearer::CloseCurrentWebView, &Hearer::OnMovieSkipped, &Hearer::OnMovieCompleted)
}

class DeviceTest : public GameTest
{
protected:
    // Messages wait for a frame, so one is run first. The list is emptied as it is taken, and each
    // check sees only what came since the last.
    std::vector<std::string> Heard()
    {
        Run(1);
        return std::exchange(m_Hearer->m_Heard, {});
    }

    // Has to stand before m_Name, which is read from it when the fixture is built.
    const Ref<Hearer> m_Hearer = m_World->Create("NativeWebViewManager")->AddComponent<Hearer>();
    const std::string m_Name = m_Hearer->Owner()->Name();
};

TEST_F(DeviceTest, CallsAreMadeByNameAndCanBeReplaced)
{
    EXPECT_GT(DeviceCalls::Ask<std::int64_t>(UTILITIES, "GetDeviceFreeSpace"), 0);
    DeviceCalls::Set(UTILITIES, "GetDeviceFreeSpace", [](const DeviceArguments&) { return Value(std::int64_t(5)); });
    EXPECT_EQ(DeviceCalls::Ask<std::int64_t>(UTILITIES, "GetDeviceFreeSpace"), 5);
    EXPECT_THROW(DeviceCalls::Ask<std::string>(UTILITIES, "GetDeviceFreeSpace"), DeviceError);
    try
    {
        DeviceCalls::Call(UTILITIES, "RetrieveLocalFile", {"folder"});
        FAIL();
    }
    catch (const DeviceError& error)
    {
        // Arguments are counted from 1: "folder" is the first, and the second was not passed.
        EXPECT_STREQ(error.what(), "com.NativeUtilities.Utils.Utils.RetrieveLocalFile: argument 2 is missing or of another kind");
    }
    EXPECT_THROW(DeviceCalls::Call(UTILITIES, "Fly"), DeviceError);
}

TEST_F(DeviceTest, SharedFilesStayInTheirFolder)
{
    EXPECT_FALSE(DeviceCalls::Ask<bool>(UTILITIES, "HasInternalFile", {".PemboGameFiles", "a.json"}));
    EXPECT_TRUE(DeviceCalls::Ask<bool>(UTILITIES, "CreateLocalFile", {".PemboGameFiles", "a.json", "text"}));
    EXPECT_EQ(DeviceCalls::Ask<std::string>(UTILITIES, "RetrieveLocalFile", {".PemboGameFiles", "a.json"}), "text");
    // A folder that leads out is refused with false and a line in the log, not with an exception.
    EXPECT_FALSE(DeviceCalls::Ask<bool>(UTILITIES, "CreateLocalFile", {"..", "a.json", "text"}));
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_FALSE(FileExists(DataRoot() / "a.json"));
}

TEST_F(DeviceTest, APopupIsAlwaysAnswered)
{
    const auto show = [&]
    {
        // The other buttons come as one text, divided by the mark that follows it:
        // "Retry__-__Help" gives Retry and Help.
        DeviceCalls::Call("com.NativeUtilities.NativePopup.NativePopup", "ShowPopup",
                          {"Storage", "Full", "OK", "Retry__-__Help", "__-__", m_Name, false});
    };
    show();
    EXPECT_TRUE(m_Hearer->m_Heard.empty()) << "not before the call has returned";
    // Before m_Ask is set, the popup is answered as cancelled, with button 0.
    EXPECT_EQ(Heard(), std::vector<std::string>{"cancel 0"});

    std::vector<std::string> shown;
    Desktop().m_Ask = [&](const std::string&, const std::string&, const std::vector<std::string>& buttons, std::function<void(int)> answer)
    {
        shown = buttons;
        // Counts from 0 over OK, Retry and Help, so this presses Help.
        answer(2);
    };
    show();
    EXPECT_EQ(Heard(), std::vector<std::string>{"button 2"});
    EXPECT_EQ(shown, (std::vector<std::string>{"OK", "Retry", "Help"}));
}

TEST_F(DeviceTest, LaterAnswersComeAsMessages)
{
    Network::SetConnection(eNetwork::LOCAL);
    DeviceCalls::Call("com.NativeUtilities.NetworkReachability.NetworkReachability", "InitializeReachabilityWrapper", {m_Name});
    // The connection set above is not seen at once: the first message still says false, and the
    // next frame brings true.
    EXPECT_EQ(Heard(), std::vector<std::string>{"network false"});
    EXPECT_EQ(Heard(), std::vector<std::string>{"network true"});

    DeviceCalls::Call("com.Permissions.Permissions", "RequestPermission", {7, m_Name, "OnPermission"});
    EXPECT_EQ(Heard(), std::vector<std::string>{"permission GRANTED"});

    constexpr const char* PICTURES = "com.NativeImages.NativeImageManager";
    DeviceCalls::Call(PICTURES, "InitCallback", {m_Name});
    const std::string picture = DeviceCalls::Ask<std::string>(PICTURES, "GetPhotoGalleryPath") + "/Sharing/a.png";
    DeviceCalls::Call(PICTURES, "ScanImage", {picture});
    EXPECT_EQ(Heard(), std::vector<std::string>{"picture FAILURE"});
    // An empty file is enough for SUCCESS; it only has to be there.
    WriteFile(picture, "");
    DeviceCalls::Call(PICTURES, "ScanImage", {picture});
    EXPECT_EQ(Heard(), std::vector<std::string>{"picture SUCCESS"});

    constexpr const char* MOVIES = "com.NativeMoviePlayer.MoviePlayerController";
    DeviceCalls::Call(MOVIES, "SetEngineObjectName", {m_Name});
    DeviceCalls::Call(MOVIES, "PlayFromAsset", {"Intro.mp4", Value()});
    EXPECT_EQ(Heard(), std::vector<std::string>{"movie skipped"});
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(DeviceTest, AMovieEndsWithAReportOrWithItsScreen)
{
    constexpr const char* MOVIES = "com.NativeMoviePlayer.MoviePlayerController";
    DeviceCalls::Call(MOVIES, "SetEngineObjectName", {m_Name});
    EXPECT_TRUE(DeviceCalls::Ask<bool>(MOVIES, "AssetExists", {"Films/Steps.webm"}));
    DeviceCalls::Call(MOVIES, "PlayFromAsset", {"Films/Steps.webm", Value()});
    // Each check lets 2 ms of real time pass, so that the frames do not run out before work
    // outside them is done. It only looks at the list; Heard() would empty it.
    const auto isOver = [&]
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        return !m_Hearer->m_Heard.empty();
    };
    // Another window comes before the game, and goes again.
    const Ref<VideoPlayer> film = m_World->Find("Movie")->Get<VideoPlayer>();
    // isOver() is asked first, so the sleep happens at every check; it also ends the wait if the
    // movie is over before it was seen playing.
    EXPECT_TRUE(RunUntil([&] { return isOver() || film->IsPlaying(); }, 1000, 0.005f));
    m_World->SetFocused(false);
    EXPECT_TRUE(film->IsPaused());
    m_World->SetFocused(true);
    EXPECT_TRUE(RunUntil(isOver, 1000, 0.005f));
    EXPECT_EQ(Heard(), std::vector<std::string>{"movie completed"});

    DeviceCalls::Call(MOVIES, "PlayFromAsset", {"Films/Steps.webm", Value()});
    Run(5);
    // The movie goes with the object that was to hear of it. m_Hearer is gone from here on, so
    // Heard() can't be used any more.
    Destroy(m_Hearer->Owner());
    Run(2);
    EXPECT_FALSE(m_World->Find("Movie"));
}

TEST_F(DeviceTest, OnlyPagesAndLettersAreOpened)
{
    std::vector<std::string> opened;
    Desktop().m_Open = [&](const std::string& address) { opened.push_back(address); };
    EXPECT_TRUE(OpenAddress("https://host/a;b$(c)"));
    DeviceCalls::Call("com.pembo.sharing.SharingManager", "SendEmail", {"a@b.c", "Hi & bye", "x\ny", false, "", "", "", false});
    // The page's address goes through unchanged, while the parts of the letter are escaped: an "&"
    // left as it is in "Hi & bye" would begin a new field of the mailto address.
    EXPECT_EQ(opened, (std::vector<std::string>{"https://host/a;b$(c)", "mailto:a%40b.c?subject=Hi%20%26%20bye&body=x%0Ay"}));

    for (const char* address : {"", "file:///etc/passwd", "javascript:alert(1)", "--help", "https://a b", "market://details"})
        EXPECT_FALSE(OpenAddress(address)) << address;
    EXPECT_EQ(TakeLogged().size(), 6u);
    EXPECT_EQ(opened.size(), 2u);

    // A refused one counts as closed too. Those who may be opened are named for one page at a time.
    constexpr const char* PAGES = "com.NativeUtilities.NativeWebView.NativeWebViewController";
    for (const char* address : {"file:///", "https://other.example/", "https://notpembo.example/", "https://www.pembo.example/a"})
    {
        // The first three addresses are refused and logged, and the last is opened.
        // notpembo.example ends like an allowed name, but not after a dot.
        DeviceCalls::Call(PAGES, "SetAllowedDomains", {"maker.example,pembo.example"});
        DeviceCalls::Call(PAGES, "ShowWebView", {address});
        EXPECT_EQ(Heard(), std::vector<std::string>{"page closed"});
    }
    EXPECT_EQ(TakeLogged().size(), 3u);
    EXPECT_EQ(opened.size(), 3u);
}

TEST_F(DeviceTest, DomainsHoldForAllBelowThem)
{
    for (const char* host : {"a.b", "x.a.b", "a.b.", "c"})
        EXPECT_TRUE(IsWithin(host, "a.b,c")) << host;
    // xa.b ends in a.b without a dot between them, b lies above it, and a.b.c.d has it only at the
    // front.
    for (const char* host : {"", ".", "xa.b", "b", "a.b.c.d"})
        EXPECT_FALSE(IsWithin(host, "a.b,c")) << host;
    // With an empty second argument a host passes unless the third covers it; a filled one has to
    // cover the host, so "a" fails against "b".
    EXPECT_TRUE(IsHostAllowed("a", "", "b"));
    EXPECT_FALSE(IsHostAllowed("b.", "", "b"));
    EXPECT_FALSE(IsHostAllowed("a", "b", ""));
}

TEST_F(DeviceTest, TheDeviceKeepsItsIdentifier)
{
    const std::filesystem::path root = std::filesystem::path(testing::TempDir()) / ("device" + std::to_string(getpid()));
    std::vector<std::string> identifiers;
    for (int run = 0; run < 2; ++run)
    {
        StartAnew();
        SetDataRoot(root);
        identifiers.push_back(DeviceFacts().m_Identifier);
    }
    m_World = nullptr;
    DeleteFolder(root);
    StartAnew();
    identifiers.push_back(DeviceFacts().m_Identifier);
    EXPECT_EQ(identifiers[0], identifiers[1]);
    EXPECT_NE(identifiers[1], identifiers[2]);
    EXPECT_GE(identifiers[0].size(), 10u);
    EXPECT_GT(DeviceFacts().m_Megabytes, 0);
}

// Without it all that was saved and signed would be refused.
TEST_F(DeviceTest, TheIdentifierSurvivesADamagedFile)
{
    const std::filesystem::path root = std::filesystem::path(testing::TempDir()) / ("damaged" + std::to_string(getpid()));
    const auto identifier = [&]
    {
        StartAnew();
        SetDataRoot(root);
        return DeviceFacts().m_Identifier;
    };
    const std::string known = identifier();
    // Each file has to mend the other. The second round damages the copy, so it needs the device
    // file restored by the first; the third needs the copy restored by the second.
    for (const char* const name : {"device", "device.copy", "device"})
    {
        std::string text = ReadFile(root / name);
        text[3] ^= 1;
        WriteFile(root / name, text);
        EXPECT_EQ(identifier(), known) << name;
    }
    // One has lost its end, or its place on the disk can't be read.
    const std::string whole = ReadFile(root / "device");
    for (const std::size_t size : {0, 5, 20, 36, 45})
    {
        WriteFile(root / "device", whole.substr(0, size));
        EXPECT_EQ(identifier(), known) << size;
        // The right identifier alone is not enough: the cut file also has to be written anew, in
        // full.
        EXPECT_EQ(ReadFile(root / "device"), whole);
    }
    DeleteFile(root / "device");
    // This can be opened, but reading at its start fails. The old file is deleted first because a
    // link can't be made where something already is.
    std::filesystem::create_symlink("/proc/self/mem", root / "device");
    EXPECT_EQ(identifier(), known);
    DeleteFile(root / "device");
    // Earlier versions wrote one, without a sum.
    DeleteFile(root / "device.copy");
    // Only the bare identifier is left now. The start that reads it also has to write the copy, or
    // the next check, with this file deleted, would find another identifier.
    WriteFile(root / "device", known);
    EXPECT_EQ(identifier(), known);
    DeleteFile(root / "device");
    EXPECT_EQ(identifier(), known);
    TakeLogged();
    m_World = nullptr;
    DeleteFolder(root);
    StartAnew();
}

TEST_F(DeviceTest, SpeaksTheSystemsLanguage)
{
    SetSystemLocale("de-AT");
    EXPECT_EQ(DeviceCalls::Ask<std::string>("com.HardwareManager.PemboHardwareManager", "GetHardwareLocale"), "de_AT");
    EXPECT_EQ(DeviceCalls::Ask<std::string>("com.Pembo.Localization.Localization", "getLocaleID"), "de-AT");
    EXPECT_EQ(DeviceCalls::Ask<std::string>(UTILITIES, "getUserCountry"), "AT");
    // Without a system locale the hardware call falls back to en_US, but the country stays empty
    // instead of becoming US.
    SetSystemLocale("");
    EXPECT_EQ(DeviceCalls::Ask<std::string>("com.HardwareManager.PemboHardwareManager", "GetHardwareLocale"), "en_US");
    EXPECT_EQ(DeviceCalls::Ask<std::string>(UTILITIES, "getUserCountry"), "");
}
}
