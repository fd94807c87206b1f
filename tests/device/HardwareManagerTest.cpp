/*
 * Checks how the device layer describes the machine it runs on and how it decides whether that
 * machine is one of the maker's own. The fixture puts its own settings in place before a test body
 * runs, sets a local connection and counts finished checks. Tests then alter the faked device
 * facts, the connection or the servers' answers, and read the outcome through HardwareManager or
 * Device. A network check spans frames, so its outcome can be read once Run has let some pass.
 */
#include "device/HardwareManager.h"

#include "core/log/Depembo.h"
#include "engine/ar/Surroundings.h"
#include "engine/data/Bytes.h"
#include "engine/data/Characters.h"
#include "engine/data/Cryptography.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "engine/render/Screen.h"
#include "engine/resources/TextAsset.h"
#include "persistence/device/Device.h"
#include "persistence/device/NetworkFileRequest.h"
#include "tests/support/GameTest.h"

namespace game
{
class HardwareManagerTest : public GameTest
{
protected:
    HardwareManagerTest()
    {
        ReplaceResource("Initialization/FrameworkSettings.asset",
                        R"({ "type": "FrameworkSettings", "m_Settings": ["Initialization/Settings/TestDevice"] })");
        ReplaceResource("Initialization/Settings/TestDevice.asset",
                        R"({ "type": "DeviceSettings", "m_InternalMarker": "Workshop", "m_PublicKey": "ABC",
                             "m_HostUrls": ["https://first.test/internaldevice.json", "https://second.test/internaldevice.json"] })");
        Network::SetConnection(eNetwork::LOCAL);
        // The listener object owns the subscription. The count runs on through the whole test;
        // Update doesn't reset it.
        Device::FileRequestComplete().Add(Ref<Object>(m_World->Create("Listener")), [this] { ++m_Updates; });
    }

    // With servers that answer so; gives the addresses that were asked.
    std::vector<std::string> Update(std::map<std::string, int> answers)
    {
        std::vector<std::string> asked;
        Http::AnswerWith(
            [&](const sHttpRequest& request)
            {
                asked.push_back(request.m_Url.substr(8, request.m_Url.find('.') - 8));
                // A server without an entry answers with status 0, because operator[] adds a zero
                // for a missing key.
                return sHttpAnswer{.m_Status = answers[asked.back()]};
            });
        // Called twice on purpose: m_Updates then tells whether the second call began a check of
        // its own or found one under way.
        Device::UpdateStatus();
        Device::UpdateStatus();
        Run(10);
        return asked;
    }

    int m_Updates = 0;
};

TEST_F(HardwareManagerTest, LocalesAreReadAsTheDeviceWritesThem)
{
    // The script that follows "#" moves between language and country, with its case kept. The old
    // code "in" for Indonesian becomes "id". What has no "#" stays as it is, even "zh_Hans".
    const struct
    {
        const char *m_Answer, *m_Locale;
    } cases[] = {{"in_ID", "id_ID"},
                 {"zh_TW_#Hant", "zh_Hant_TW"},
                 {"zh_CN", "zh_CN"},
                 {"zh_CN_#HANS", "zh_HANS_CN"},
                 {"zh_Hans", "zh_Hans"},
                 {"en", "en"},
                 {"", ""}};
    for (const auto& [answer, locale] : cases)
        EXPECT_EQ(HardwareManager::ReadLocale(answer), locale) << answer;
}

TEST_F(HardwareManagerTest, ScreenMemoryAndSystemAreKnown)
{
    Screen::SetShape(4 / 3.f);
    DeviceFacts().m_System = "Android OS 8.1.0 / API-27";
    DeviceFacts().m_Megabytes = 512;
    const Ref<HardwareManager> hardware = HardwareManager::Instance();
    EXPECT_TRUE(hardware->IsRunning2xResolution());
    EXPECT_FLOAT_EQ(hardware->ScreenRatio(), 4 / 3.f);
    EXPECT_TRUE(hardware->IsTablet());
    EXPECT_FALSE(hardware->IsPortrait());
    EXPECT_TRUE(hardware->IsLowEndDevice());
    // 512 still counts as low and 513 doesn't. The same instance gives the new answer, so the
    // facts are read at the call and not kept from the start.
    DeviceFacts().m_Megabytes = 513;
    EXPECT_FALSE(hardware->IsLowEndDevice());
    // The version is cut out from between "Android OS " and " /"; a text of another form comes
    // back whole.
    EXPECT_EQ(hardware->GetOSVersion(), "8.1.0");
    DeviceFacts().m_System = "Something else";
    EXPECT_EQ(hardware->GetOSVersion(), "Something else");
    // The usual form of a UUID: 32 hexadecimal digits and 4 hyphens.
    EXPECT_EQ(hardware->UUID().size(), 36u);
    for (const bool isThere : {true, false})
    {
        Surroundings::SetCamera(isThere);
        EXPECT_EQ(hardware->DeviceHasCamera(), isThere);
    }
    EXPECT_EQ(hardware->GetDeviceInfo().at("Operating System"), "Something else");
}

TEST_F(HardwareManagerTest, TheMakersDevicesAreKnownByNameOrFile)
{
    EXPECT_FALSE(Device::IsInternal());
    // The marker in the settings is "Workshop", so case doesn't matter and it may stand anywhere
    // in the name.
    DeviceFacts().m_Model = "Tablet 3 of the WORKSHOP";
    EXPECT_TRUE(Device::IsInternal());
    DeviceFacts().m_Model = "Tablet";
    WriteFile(DataRoot() / "shared/.PemboGameFiles/internaldevice.json", "{}");
    EXPECT_TRUE(Device::IsInternal());
}

TEST_F(HardwareManagerTest, OneServerOfTheMakersNetworkIsEnough)
{
    // Neither answer is a success, so the second server is asked after the first has failed, and
    // the device stays unknown.
    EXPECT_EQ(Update({{"first", -1}, {"second", 404}}), (std::vector<std::string>{"first", "second"}));
    EXPECT_EQ(m_Updates, 1) << "the second call found the first under way";
    EXPECT_FALSE(Device::IsInternal());
    EXPECT_EQ(Update({{"first", 500}, {"second", 200}}), (std::vector<std::string>{"first", "second"}));
    EXPECT_TRUE(Device::IsInternal());
    // A success is remembered: no server is asked again, although this call would answer each with
    // 0.
    EXPECT_TRUE(Update({}).empty()) << "it is known by now";
}

TEST_F(HardwareManagerTest, TheLogTellsWhoseDeviceItIsBeforeACheckAndAfterIt)
{
    struct Reader : Object
    {
        void Read(std::vector<std::string>, std::string message, std::string) { m_Messages.push_back(message); }
        std::vector<std::string> m_Messages;
    } reader;
    // The two messages expected below show that the reader stays subscribed after the first one.
    Depembo::DepemboLogger().AddOnce(&reader, &Reader::Read);
    Http::AnswerWith([](const sHttpRequest&) { return sHttpAnswer{.m_Status = 200}; });
    Device::UpdateStatus();
    Run(10);
    // The server's answer changes the network part alone. Device stays False, as neither the name
    // nor a file speaks for it.
    EXPECT_EQ(reader.m_Messages,
              (std::vector<std::string>{"Internal - Device: False, Network: False", "Internal - Device: False, Network: True"}));
}

TEST_F(HardwareManagerTest, MobileDataIsNotTheMakersNetwork)
{
    Network::SetConnection(eNetwork::MOBILE);
    EXPECT_TRUE(Update({{"first", 200}}).empty());
    // Both calls finish without asking a server, so the second finds nothing under way and is
    // counted too.
    EXPECT_EQ(m_Updates, 2);
    EXPECT_FALSE(Device::IsInternal());
}

TEST_F(HardwareManagerTest, OnlyThePinnedKeyCounts)
{
    const std::string certificate = *FromBase64(Load<TextAsset>("Device/Certificate")->Text());
    const std::string key = *PublicKeyOf(certificate);
    EXPECT_TRUE(NetworkFileRequest::ValidateCertificate(certificate, key));
    // The key is compared with regard to case, so the same letters in lower case are another key.
    EXPECT_FALSE(NetworkFileRequest::ValidateCertificate(certificate, ToLower(key)));
    EXPECT_FALSE(NetworkFileRequest::ValidateCertificate(certificate, ""));
    // Bytes that are no certificate yield no key, and that must not pass as equal to an empty
    // pinned key.
    EXPECT_FALSE(NetworkFileRequest::ValidateCertificate("nonsense", ""));
}
}
