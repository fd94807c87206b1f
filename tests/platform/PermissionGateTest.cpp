/*
 * Tests the scene that stands before the game until the required permissions are granted, and the
 * lookup of expansion files. The fixture replaces the gate's scene and the one after it, and plays
 * both the device's permission question and the desktop's pop-up. Each question writes a word to
 * m_Log and leaves its reply in m_Answer; Answer then gives that reply and runs the frames in
 * which the gate reacts. The tests thus read the whole conversation as a line of words.
 */
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/device/Desktop.h"
#include "engine/device/DeviceCalls.h"
#include "persistence/saving/SaveManager.h"
#include "platform/gate/OBBDownloader.h"
#include "platform/gate/PermissionTexts.h"
#include "tests/support/GameTest.h"

namespace game
{
// A device that asks a parent for everything.
class PermissionGateTest : public GameTest
{
protected:
    PermissionGateTest()
    {
        ReplaceResource("Scenes/PermissionGate.scene", R"({ "children": [
            { "name": "OBBDownloaderView", "components": [{ "type": "OBBDownloaderView", "m_TargetedView": "Next" }] }] })");
        ReplaceResource("Scenes/Next.scene", R"({ "children": [{ "name": "Next" }] })");
        DeviceCalls::Set("com.Permissions.Permissions", "AreRequiredPermissionsGranted",
                         [this](const DeviceArguments&) { return Value(m_IsAllowed); });
        DeviceCalls::Set("com.Permissions.Permissions", "RequestPermission",
                         [this](const DeviceArguments& in)
                         {
                             m_Log += "asked ";
                             // The reply is sent later, after this call has returned, so the
                             // arguments are captured by copy and not by reference.
                             m_Answer = [=] { PostMessage(in.Text(1), in.Text(2), "DENIED"); };
                             return Value();
                         });
        Desktop().m_Ask =
            [this](const std::string&, const std::string& message, const std::vector<std::string>&, std::function<void(int)> answer)
        {
            const sPermissionTexts& texts = PermissionTexts("en");
            // Pop-ups are told apart by their English text; one that matches neither is logged as
            // "? " and so fails the comparison.
            m_Log += message == texts.m_Justification ? "explained " : message == texts.m_GoToSettings ? "settings " : "? ";
            m_Answer = [answer] { answer(0); };
        };
    }
    void Open()
    {
        m_World->LoadScene("Scenes/PermissionGate");
        Run(3);
    }
    // The parent refuses, or presses the only button.
    void Answer()
    {
        // m_Answer is emptied before the reply runs, so a question that comes up during it can
        // store its own. Call this while a question is open, as an empty function would throw.
        std::exchange(m_Answer, {})();
        Run(3);
    }
    std::string Log() { return std::exchange(m_Log, ""); }
    // The next scene alone isn't enough: the gate must have gone as well.
    bool IsOpen() const { return m_World->Find("Next") && !m_World->Find("OBBDownloaderView"); }

    bool m_IsAllowed = false;
    std::function<void()> m_Answer;
    std::string m_Log;
};

TEST_F(PermissionGateTest, NobodySeesItWhereAllIsAllowed)
{
    m_IsAllowed = true;
    Open();
    EXPECT_TRUE(IsOpen());
    // With nothing to ask, the gate gets by without creating the save manager.
    EXPECT_TRUE(SaveManager::IsInstanceNull());
    EXPECT_EQ(m_World->Scenes().size(), 1u);
    EXPECT_EQ(Log(), "");
}

TEST_F(PermissionGateTest, ExplainsThenAsksTwiceThenEndsTheGame)
{
    Open();
    std::string all = Log();
    // Ends when a reply brings no new question. Each bar in the text marks one reply, so the last
    // one follows the settings pop-up and leads to the end of the game.
    while (m_Answer)
    {
        Answer();
        all += "| " + Log();
    }
    EXPECT_EQ(all, "explained | asked | explained | asked | settings | ");
    EXPECT_TRUE(m_World->IsQuitting());
    EXPECT_FALSE(IsOpen());
}

TEST_F(PermissionGateTest, LaterItAsksOnceAndOpensAsSoonAsItIsAllowed)
{
    // A saved false skips the first explanation, so the device's question comes at once and a
    // single refusal leads to the settings.
    SaveManager::Instance()->Save("INITIAL_EXPLANATION_KEY", false);
    Open();
    Answer();
    EXPECT_EQ(Log(), "asked settings ");
    // In the settings of the device, while the pop-up waits.
    m_IsAllowed = true;
    // The pop-up is never answered here; the gate has to notice the permission by itself within
    // these frames.
    Run(3);
    EXPECT_TRUE(IsOpen());
    EXPECT_FALSE(m_World->IsQuitting());
}

TEST_F(PermissionGateTest, StaysBesideOtherScenes)
{
    ReplaceResource("Scenes/Screen.scene", R"({ "children": [{ "name": "Screen" }] })");
    LoadScene("Scenes/Screen");
    m_IsAllowed = true;
    // Loaded beside Screen, the gate may replace itself but not the other scene, hence two scenes
    // at the end.
    m_World->LoadScene("Scenes/PermissionGate", eSceneMode::ADDITIVE);
    Run(3);
    EXPECT_TRUE(IsOpen());
    EXPECT_TRUE(m_World->Find("Screen"));
    EXPECT_EQ(m_World->Scenes().size(), 2u);
}

TEST_F(PermissionGateTest, SpeaksTheLanguageOfTheDevice)
{
    const auto button = [](const char* locale) { return PermissionTexts(locale).m_Button; };
    EXPECT_EQ(button("zh"), "确定");
    EXPECT_EQ(button("zh-CN"), "确定");
    // Plain zh and zh-CN share a text, but zh-TW doesn't get it. A language without texts falls
    // back to en, and pt-BR finds pt without its region.
    EXPECT_EQ(button("zh-TW"), "OK");
    EXPECT_EQ(PermissionTexts("ja-JP").m_Language, "en");
    EXPECT_EQ(PermissionTexts("pt-BR").m_Language, "pt");
}

TEST_F(PermissionGateTest, ExpansionFilesAreFoundOrFetched)
{
    std::string heard;
    const auto downloader = OBBDownloader::Instance();
    downloader->m_DownloadSucceeded = [&] { heard += "there "; };
    downloader->m_DownloadFailed = [&](const std::string& reason) { heard += reason + " "; };
    downloader->DownloadOBB();
    Run(1);
    EXPECT_EQ(heard, "FETCHING_URL ");

    DeviceCalls::Set("Activity", "getObbDir", [](const DeviceArguments&) { return Value(DataRoot().string()); });
    // An empty file will do, as it is looked up by name. It counts once the storage reports
    // "mounted", and the missing patch file doesn't stop the success.
    WriteFile(DataRoot() / "main.1.com.pembo.railtots.obb", "");
    EXPECT_EQ(downloader->GetMainOBBPath(), "") << "the storage is away";
    DeviceCalls::Set("android.os.Environment", "getExternalStorageState", [](const DeviceArguments&) { return Value("mounted"); });
    EXPECT_EQ(downloader->GetPatchOBBPath(DataRoot()), "");
    downloader->DownloadOBB();
    EXPECT_EQ(heard, "FETCHING_URL there ");
}
}
