/*
 * Checks what goes between the game and the device. Calls to the device are caught by functions
 * set in DeviceCalls or Desktop, and its reports are imitated by messages that name an object and
 * a method. The popup tests need both ways: the fixture records what would be shown, and the test
 * then sends back the press of a button. Several tests let callbacks append to one text, so that
 * order and repetition are checked along with content.
 */
#include "device/Utils.h"

#include "core/touch/TouchManager.h"
#include "device/PemboInternetReachability.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/device/Desktop.h"
#include "engine/device/DeviceCalls.h"
#include "engine/net/Network.h"
#include "platform/AudioRouteListener.h"
#include "platform/EmailManager.h"
#include "platform/NativePopupProxy.h"
#include "platform/NativeUtilitiesInitializer.h"
#include "tests/support/GameTest.h"

namespace game
{
class UtilsTest : public GameTest
{
protected:
    static constexpr std::string_view UTILS = "com.NativeUtilities.Utils.Utils";

    UtilsTest()
    {
        DeviceCalls::Set("com.NativeUtilities.NativePopup.NativePopup", "ShowPopup",
                         [this](const DeviceArguments& in)
                         {
                             // Argument 4 is passed over. The bars stay even around empty parts,
                             // so a missing title or listener can be seen by its place.
                             m_Shown = in.Text(0) + "|" + in.Text(1) + "|" + in.Text(2) + "|" + in.Text(3) + "|" + in.Text(5);
                             return Value();
                         });
    }

    // What the device would show: title, message, button, more buttons, who listens.
    std::string Shown() { return std::exchange(m_Shown, ""); }
    static void SetFreeSpace(std::int64_t bytes)
    {
        DeviceCalls::Set(UTILS, "GetDeviceFreeSpace", [bytes](const DeviceArguments&) { return Value(bytes); });
    }

    std::string m_Shown;
};

TEST_F(UtilsTest, APopupNeedsAButtonAndSomethingToSay)
{
    Utils::ShowNativePopup("Title", "Message", "", {}, {});
    Utils::ShowNativePopup("", "", "OK", {}, {});
    EXPECT_EQ(TakeLogged(), (std::vector<std::string>{"Utils: A Native Popup must have a cancel button.",
                                                      "Utils: A Native Popup must have a title or a message."}));
    // Shown empties the record as it reads it, so each check sees only what was shown since the
    // last one.
    EXPECT_EQ(Shown(), "");

    // An empty first name keeps its place among the further buttons, so {"", "B"} gives __-__B,
    // while a later one drops out, so {"A", "", "C"} gives A__-__C. The listener's name is passed
    // on only for the object with a NativePopupProxy.
    Utils::ShowNativePopup("Title", "", "OK", {"", "B"}, m_World->Create("Deaf"));
    EXPECT_EQ(Shown(), "Title||OK|__-__B|");
    Utils::ShowNativePopup("", "Message", "OK", {"A", "", "C"}, Make<NativePopupProxy>("Hearing")->Owner());
    EXPECT_EQ(Shown(), "|Message|OK|A__-__C|Hearing");
}

TEST_F(UtilsTest, EachButtonOfAPopupHasItsActionAndEndsIt)
{
    std::string pressed;
    const auto show = [&]
    {
        const auto popup = Make<NativePopupProxy>("NativePopupProxy");
        popup->Title = "Storage";
        // The index places a button, not the order of the calls: Retry is set last and still comes
        // before Help.
        popup->SetButton(2, "Help", [&] { pressed += "help "; });
        // The next call for button 0 replaces both text and action, so "lost " is never added.
        popup->SetButton(0, "Lost", [&] { pressed += "lost "; });
        popup->SetButton(0, "OK");
        popup->SetButton(1, "Retry", [&] { pressed += "retry "; });
        popup->Show();
        return popup;
    };
    auto popup = show();
    EXPECT_EQ(Shown(), "Storage||OK|Retry__-__Help|NativePopupProxy");
    // An empty text, one that is no number and an index without a button neither run an action nor
    // end the popup.
    for (const char* nothing : {"", "x", "7"})
        SendMessage("NativePopupProxy", "OnNativePopupOtherButton", nothing);
    Run(1);
    EXPECT_TRUE(popup) << "nobody has pressed a button";
    // Blanks around the number are allowed, so this presses Retry.
    SendMessage("NativePopupProxy", "OnNativePopupOtherButton", " 1 ");
    Run(1);
    EXPECT_FALSE(popup);

    popup = show();
    // Button 0 has no action, so pressed keeps only "retry ", yet the popup ends all the same.
    SendMessage("NativePopupProxy", "OnNativePopupCancel", "0");
    Run(1);
    EXPECT_FALSE(popup);
    EXPECT_EQ(pressed, "retry ");
    EXPECT_THROW(Make<NativePopupProxy>("Popup")->SetButton(-1, "Back"), std::invalid_argument);
}

TEST_F(UtilsTest, TheStartWaitsForRoomOnTheDevice)
{
    // The two assets are tied by path: the framework settings list Initialization/Room, which
    // holds the limit of 500000000 bytes.
    ReplaceResource("Initialization/FrameworkSettings.asset", R"({ "type": "FrameworkSettings", "m_Settings": ["Initialization/Room"] })");
    ReplaceResource("Initialization/Room.asset", R"({ "type": "NativeUtilitiesSettings", "m_RequiredFreeSpace": 500000000 })");
    std::string reports;
    const auto start = [&](std::int64_t freeSpace)
    {
        SetFreeSpace(freeSpace);
        const auto module = MakeAsset<NativeUtilitiesInitializer>();
        module->Succeeded.Add(&*module, [&](Ref<ScriptableInitializer>) { reports += "success "; });
        module->Failed.Add(&*module, [&](Ref<ScriptableInitializer>) { reports += "failure "; });
        module->Initialize();
        return module;
    };
    // Exactly the required space is enough, and one byte less is refused.
    EXPECT_TRUE(start(500'000'000)->IsInitialized());
    const auto refused = start(499'999'999);
    // The failure isn't reported yet. It comes only once the popup has been answered, so whoever
    // waits for the start is held until then.
    EXPECT_EQ(reports, "success ");
    EXPECT_EQ(Shown(), "Error|NO_MEMORY_POPUP_MSG|OK||NativePopupProxy") << "the start has no language yet";
    SendMessage("NativePopupProxy", "OnNativePopupCancel", "0");
    EXPECT_EQ(reports, "success failure ");
    EXPECT_FALSE(refused->IsInitialized());
}

TEST_F(UtilsTest, NoScreenComesBeforeTheFamilyKnowsThatTheDeviceIsFull)
{
    ReplaceResource("Initialization/Settings/StartUpScreen.asset", R"({ "type": "NativeUtilitiesSettings", "m_RequiredFreeSpace": 500000000 })");
    SetFreeSpace(0);
    m_World->Launch(m_World->ScenePath(0));
    const auto isAnyShown = [] { return !ShownView().empty(); };
    // With no free space the popup holds up the launch, and no view may appear in these 100
    // rounds. The cancel message sets it free, and a view must then come within as many.
    EXPECT_FALSE(RunUntil(isAnyShown, 100));
    TakeLogged();
    SendMessage("NativePopupProxy", "OnNativePopupCancel", "0");
    EXPECT_TRUE(RunUntil(isAnyShown, 100));
}

TEST_F(UtilsTest, SpaceIsCountedInWholeMegabytes)
{
    // This is one and a half times 1048576 bytes; the half is cut off, so the result is 1.
    SetFreeSpace(1'572'864);
    EXPECT_EQ(Utils::GetPreciseDeviceFreeSpace(), 1);
    EXPECT_EQ(Utils::ConvertBytesToMegabytes(1 << 20), 1);
}

TEST_F(UtilsTest, StoresOpenOnlyOnlineAndDataIsForgottenOnlyOnTheMakersDevices)
{
    std::string opened;
    DeviceCalls::Set(UTILS, "OpenStore", [&](const DeviceArguments& in) { return Value(opened += in.Text(0) + " "); });
    DeviceCalls::Set(UTILS, "clearAllData", [&](const DeviceArguments&) { return Value(opened += "cleared "); });
    // Nothing has reported a connection yet, so this call is dropped. After the "true" below, an
    // empty first argument is still refused, and only the third call gets through. ClearData
    // doesn't reach the device here.
    Utils::OpenStore("offline", "https://store.example/");
    SendMessage("PemboInternetReachability", "InternetIsReachableCallback", "true");
    Utils::OpenStore("", "https://store.example/");
    Utils::OpenStore("online", "https://store.example/");
    Utils::ClearData();
    EXPECT_EQ(opened, "online ");
}

TEST_F(UtilsTest, NoFingerReachesTheGameUnderASpinner)
{
    TouchManager::PrewarmInstance();
    Utils::ShowSpinner(true, true, "");
    EXPECT_FALSE(TouchManager::IsHandlingTouches());
    Utils::ShowSpinner(false, true, "");
    EXPECT_TRUE(TouchManager::IsHandlingTouches());
}

TEST_F(UtilsTest, LettersTakeAFileAlong)
{
    std::string log;
    // The log tells the two ways apart: a plain letter goes to m_Open, and one with a file to
    // m_Attach, which adds a plus sign and the file's name.
    Desktop().m_Open = [&](const std::string& letter) { log += letter + " "; };
    Desktop().m_Attach = [&](const std::string& letter, const std::string& file)
    { log += letter + "+" + std::filesystem::path(file).filename().string() + " "; };
    WriteFile(DataRoot() / "report.txt", "");
    // The addresses are escaped one by one: each at sign becomes %40, but the comma between them
    // stays.
    EmailManager::SendEmail("a@pembo.example,b@c.de", "Hi", "");
    EmailManager::SendEmail("", "1", "", true, DataRoot() / "report.txt");
    // There is no such file, so the letter goes out without it and one line is logged.
    EmailManager::SendEmail("", "2", "", true, DataRoot() / "none.txt");
    EXPECT_EQ(log, "mailto:a%40pembo.example,b%40c.de?subject=Hi&body= mailto:?subject=1&body=+report.txt mailto:?subject=2&body= ");
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(UtilsTest, TheWayOfTheSoundIsToldWhenItChanges)
{
    std::string routes;
    const auto listener = AudioRouteListener::Instance();
    listener->m_OnAudioRouteChanged = [&](const std::string& route) { routes += route + " "; };
    EXPECT_EQ(listener->CurrentAudioRoute(), "Unknown");
    // Three reports make two calls, because the second one names the route that is already set.
    for (const char* route : {"Headphones", "Headphones", "Speaker"})
        SendMessage("AudioRouteListener", "AudioRouteChangedCallback", route);
    EXPECT_EQ(routes, "Headphones Speaker ");
}

// Hears of the network, and breaks when it goes.
class Surfer : public Component
{
    ENGINE_CLASS(Surfer, Component)

public:
    void OnChange(bool isReachable)
    {
        // Asks the source from within the callback; "late " would mean that listeners are told
        // before the state has changed.
        m_Heard += isReachable == PemboInternetReachability::Instance()->IsInternetReachable() ? (isReachable ? "on " : "off ") : "late ";
        if (!isReachable)
            throw std::runtime_error("no page");
    }
    std::string m_Heard;
};
ENGINE_FIELDS(Surfer)

TEST_F(UtilsTest, EachChangeOfTheInternetIsToldOnce)
{
    EXPECT_TRUE(PemboInternetReachability::IsInstanceNull());
    const auto first = Make<Surfer>("First"), second = Make<Surfer>("Second");
    const auto internet = PemboInternetReachability::Instance();
    // The same method of the same object counts once however often it is registered, or the words
    // in m_Heard would be repeated. One removal is enough for it later.
    for (int i = 0; i < 3; ++i)
        internet->RegisterCallback(first, &Surfer::OnChange);
    internet->RegisterCallback(second, &Surfer::OnChange);
    // Four reports make two changes. The empty one agrees with the state at the start, the first
    // "true" switches it on, the second changes nothing, and "True" counts as off because of its
    // capital letter.
    for (const char* report : {"", "true", "true", "True"})
        SendMessage("PemboInternetReachability", "InternetIsReachableCallback", report);
    EXPECT_EQ(first->m_Heard, "on off ");
    EXPECT_EQ(second->m_Heard, "on off ") << "the first one's mistake is not the second one's";
    // Both listeners throw when the network goes, and each throw is logged instead of ending the
    // round.
    EXPECT_EQ(TakeLogged().size(), 2u);

    internet->UnRegisterCallback(first, &Surfer::OnChange);
    internet->UnRegisterCallback(second, &Surfer::OnChange);
    // No message is sent this time: the state follows the connection by itself, and the removed
    // listeners hear nothing of it.
    Network::SetConnection(eNetwork::LOCAL);
    EXPECT_TRUE(RunUntil([&] { return internet->IsInternetReachable(); }, 3)) << "the device itself tells";
    EXPECT_EQ(first->m_Heard, "on off ");
}
}
