/*
 * Exercises cloud saving against a service in memory, from the first account to restores,
 * conflicts, failures and repeated sending. The fixture points the settings at that service; Begin
 * then plays a launch and End the app's end, while the saves stay, so calling both again makes a
 * second run. Values travel from the save manager through CloudSaving in batches to the service's
 * tables, or back from there by two reads. A stored flag named after each key, such as
 * LevelIsSent, tells whether the service has the latest value.
 */
#include "persistence/cloud/CloudSaving.h"

#include "audio/AudioManager.h"
#include "core/json/PemboJson.h"
#include "core/singletons/CoreServices.h"
#include "engine/data/Bytes.h"
#include "localization/LocalePreferences.h"
#include "localization/LocalizationService.h"
#include "persistence/cloud/PersistentData.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/dataserver/DataServerClientSettings.h"
#include "persistence/saving/SaveFileStorage.h"
#include "persistence/saving/SaveManager.h"
#include "settings/screen/SettingsInitializer.h"
#include "telemetry/ABTest.h"
#include "telemetry/player/PemboNetworkUser.h"
#include "tests/persistence/DataServerTest.h"
#include "tests/persistence/cloud/AccountsService.h"

namespace game
{
namespace
{
TableKey::KeyValue Entry(const char* key, const char* type, const char* value) { return {.KeyName = key, .Type = type, .Value = value}; }
}

class CloudSavingTest : public DataServerTest
{
protected:
    CloudSavingTest()
    {
        // The service is a member and so is already listening here, which gives the address for
        // both settings.
        BelieveServer(m_Service.Address("/"));
        ReplaceResource("Initialization/Settings/CloudSaving.asset",
                        R"({ "type": "CloudSettings", "m_Url": ")" + m_Service.Address("/live/login") + "\" }");
        // There are two tables, so a full restore makes two reads, as several tests count on.
        // "Other" and "SavedBuilderModeData" fit no key here on purpose.
        ReplaceResource("CloudSaving/CloudSaveKeys.asset", R"({ "type": "CloudKeys", "m_TableKeys": [
            { "TableName": "Progress", "SaveKeys": [ { "KeyName": "Level" }, { "KeyName": "Speed", "Type": "FLOAT" },
                                                     { "KeyName": "Won*", "IsWildcard": true, "CancelRead": false },
                                                     { "KeyName": "Secret", "IsEncrypted": true }, { "KeyName": "MusicEnabled" } ] },
            { "TableName": "Names", "SaveKeys": [ { "KeyName": "Train", "Type": "STRING", "CancelRead": false },
                                                  { "KeyName": "PemboNetwork", "Type": "STRING" },
                                                  { "KeyName": "*Name", "Type": "STRING", "IsWildcard": true } ] } ] })");
        GoOnline();
    }
    // Ends the saving while the service and the world still exist.
    ~CloudSavingTest() override { End(); }

    // As the app does when it starts.
    void Begin()
    {
        // The saving is ready and registered before the data server client starts, because the
        // answer that the client fetches is what may switch it on.
        m_Saving = std::make_shared<CloudSaving>();
        ASSERT_TRUE(m_Saving->Initialize());
        CoreServices::Set<ICloudSaving>(m_Saving);
        ABTest::Initialize();
        DataServerClient::Instance()->Initialize(*DataServerClientSettings::Get(), "", DataServerClient::eDataServerCallbackMode::Single);
        Run(21);
    }
    void End()
    {
        // Nobody can reach the saving through CoreServices any more once its last owner here lets
        // go.
        CoreServices::Set<ICloudSaving>(nullptr);
        m_Saving.reset();
    }
    // The configuration has to come first.
    bool WaitForUser()
    {
        // A member and not a local, as an answer may come after this method has returned. The |=
        // below keeps a yes even when a later answer is a no.
        m_IsValid = false;
        return WaitUntil(
            [&]
            {
                m_Saving->ValidateUser([this](bool isValid) { m_IsValid |= isValid; });
                return m_IsValid;
            });
    }
    std::string Stored(const char* table, const char* key)
    {
        // Looking up an unknown key creates an empty entry, which reads as "" here and is part of
        // the table from then on.
        return m_Service.With(
            [&](AccountsService& service)
            { return service.m_Tables[table][key].Value.IsNull() ? "" : service.m_Tables[table][key].Value.To<std::string>(); });
    }
    std::size_t Count(std::string_view operation)
    {
        // Counts the log lines that begin with this text. "GET" stands for questions about the
        // account, since those for the settings aren't logged.
        return m_Service.With(
            [&](AccountsService& service)
            { return std::ranges::count_if(service.m_Log, [&](const auto& line) { return line.starts_with(operation); }); });
    }
    SaveManager& Saves() { return *SaveManager::Instance(); }

    AccountsService m_Service;
    std::shared_ptr<CloudSaving> m_Saving;
    bool m_IsValid = false;
};

TEST_F(CloudSavingTest, ANewPlayerGetsAnAccountAndItsValuesGoThere)
{
    // There is no CloudSaveId yet, so this switch is what lets the game ask for a new account.
    Saves().Save(CloudSaving::CLOUD_SAVING_ACTIVE_SAVE_KEY, true);
    Saves().Save("Level", 3);
    Begin();
    Saves().Save("Train", "Möwe");
    Saves().Save("WonEngine", true);
    Saves().Save("Other", 1);
    // Level was saved before the launch and the other two after it, so both ways into a batch are
    // covered.
    ASSERT_TRUE(WaitUntil(
        [&]
        { return Stored("Progress", "Level") == "3" && !Stored("Names", "Train").empty() && !Stored("Progress", "WonEngine").empty(); }));
    // Texts are sent as base64 of their UTF-8 bytes: "Möwe" is 4D C3 B6 77 65 and becomes
    // "TcO2d2U=".
    EXPECT_EQ(Stored("Names", "Train"), ToBase64("Möwe")) << "of the second table";
    EXPECT_EQ(Stored("Progress", "Speed"), "") << "it was never saved";
    EXPECT_EQ(PersistentData::PublicId(), "user 1&2");
    // The user id is empty, which together with canAssignNewId asks for an account.
    EXPECT_EQ(m_Service.With([](AccountsService& service) { return service.m_Log[0]; }),
              "GET /live/login?userId=&operation=validate&privateId=" + PersistentData::PrivateId() +
                  "&accountTable=PemboAccountIDs&canAssignNewId=True");
    ASSERT_TRUE(WaitUntil([&] { return Saves().Load("LevelIsSent", true) && Saves().Load("TrainIsSent", true); }));

    // Changed and changed back, nothing is sent; a change goes out with the next batch.
    const std::size_t updates = Count("update");
    Saves().Save("Level", 4);
    EXPECT_FALSE(Saves().Load("LevelIsSent", true));
    Saves().Save("Level", 3);
    // The default is the opposite of what is expected, here as elsewhere, so a missing flag can't
    // pass for the right one.
    EXPECT_TRUE(Saves().Load("LevelIsSent", false));
    // 310 frames of 0.1 are 31 seconds of game time, enough for a batch to become due if there
    // were anything to send.
    Run(310, 0.1f);
    EXPECT_EQ(Count("update"), updates);
    Saves().Save("Speed", 0.5f);
    Run(310, 0.1f);
    EXPECT_TRUE(WaitUntil([&] { return Stored("Progress", "Speed") == "0.5"; }));
}

TEST_F(CloudSavingTest, AKnownPlayerGetsBackWhatTheServiceHas)
{
    m_Service.With(
        [](AccountsService& service)
        {
            // The types are unknown and Speed has a decimal comma, so the values can be read just
            // by the types that the device's own keys declare.
            service.m_Tables["Progress"] = {{"Level", Entry("Level", "UNKNOWN", "7")},
                                            {"Speed", Entry("Speed", "UNKNOWN", "0,5")},
                                            {"WonEngine", Entry("WonEngine", "UNKNOWN", "1")},
                                            {"Secret", Entry("Secret", "UNKNOWN", "5")},
                                            {"MusicEnabled", Entry("MusicEnabled", "UNKNOWN", "0")}};
            service.m_Tables["Names"] = {{"Train", Entry("Train", "STRING", "TcO2d2U=")},
                                         {"CatName", Entry("CatName", "UNKNOWN", "TcO2d2U=")}};
            // Only one of the two tables comes.
            service.m_Answers["read"] = "HTTP/1.1 200 OK\r\nContent-Length: 999\r\n\r\n{";
        });
    // With this id the player is known to the device, so its account is restored instead of a new
    // one being made.
    Saves().Save("CloudSaveId", "user 1&2");
    int restored = 0;
    CloudSaving::ReadComplete(m_World->Create("Listener"), [&] { ++restored; });
    const LocalizationService languages;
    SettingsInitializer::OnApplicationLaunch();
    Begin();
    // Both reads have been answered and neither is under way, so the changes below fall between
    // the failure and the next attempt.
    ASSERT_TRUE(WaitUntil([&] { return Count("read") == 2 && !m_Saving->IsReading(); }));
    EXPECT_FALSE(CloudSaving::IsReadComplete()) << "it was cut off, and is tried again";
    // Train is also in the account, as "Möwe". The restore must leave this later value alone.
    Saves().Save("Train", "Mine");
    LocalePreferences::SetPreferredLocale(Locale::Parse("fr"));
    m_Service.With([](AccountsService& service) { service.m_Answers.clear(); });
    // 5.1 seconds of game time bring the next attempt, which now gets the true tables.
    Run(51, 0.1f);
    ASSERT_TRUE(WaitUntil([&] { return restored == 1; }));
    EXPECT_EQ(languages.GetLocale(), Locale::Parse("fr")) << "the player's language counts at once";
    EXPECT_TRUE(AudioManager::Instance()->IsMusicMuted()) << "so does what the family has chosen of sounds";
    EXPECT_EQ(Saves().Load("Level", 0), 7);
    // Read from the file and not from the manager, whose memory would show the value even if it
    // had not been written.
    EXPECT_EQ(SaveFileStorage::LoadFile()->Load("Secret", 0), 5) << "it is on the disk, since it comes only once";
    EXPECT_EQ(Saves().Load("Speed", 0.0f), 0.5f);
    EXPECT_TRUE(Saves().Load("WonEngine", false));
    EXPECT_EQ(Saves().Load("CatName", ""), "Möwe");
    EXPECT_EQ(Saves().Load("Train", ""), "Mine") << "what the child did meanwhile counts";
    ASSERT_TRUE(WaitUntil([&] { return Stored("Names", "Train") == ToBase64("Mine"); }));
    // Whoever registers after the restore is called at once, which makes it 2 without another
    // frame.
    CloudSaving::ReadComplete(m_World->Create("Late"), [&] { ++restored; });
    EXPECT_EQ(restored, 2);

    // Once is enough.
    End();
    const std::size_t reads = Count("read");
    Begin();
    ASSERT_TRUE(WaitForUser());
    // Gives a second read the time to happen, so that the unchanged count means something.
    Run(100);
    EXPECT_EQ(Count("read"), reads);
}

TEST_F(CloudSavingTest, NoNameNorIdStandsInTheLog)
{
    // Texts may be names, so ToText leaves out the value of a STRING. The number 7 below still
    // appears.
    EXPECT_EQ(Entry("Train", "STRING", "TcO2d2U=").ToText().find("TcO2d2U="), std::string::npos);
    EXPECT_NE(Entry("Level", "INT", "7").ToText().find('7'), std::string::npos);
}

TEST_F(CloudSavingTest, TheAccountTakesNothingAwayAndOwnsOnlyItsKeys)
{
    m_Service.With(
        [](AccountsService& service)
        {
            // Each entry is a case of its own: a prize that the account lacks, a level that the
            // device lacks, and a key that the device's tables don't declare.
            service.m_Tables["Progress"] = {{"WonEngine", Entry("WonEngine", "INT", "0")},
                                            {"Level", Entry("Level", "INT", "7")},
                                            {"SavedBuilderModeData", Entry("SavedBuilderModeData", "STRING", "W10=")}};
        });
    Saves().Save("CloudSaveId", "user 1&2");
    Saves().Save("WonEngine", 1);
    Saves().Save("SavedBuilderModeData", "[my layouts]");
    int restored = 0;
    CloudSaving::ReadComplete(m_World->Create("Listener"), [&] { ++restored; });
    Begin();
    ASSERT_TRUE(WaitUntil([&] { return restored == 1; }));
    EXPECT_EQ(Saves().Load("Level", 0), 7);
    // The account's 0 must not undo the 1 that was saved before the saving existed and could
    // notice it.
    EXPECT_EQ(Saves().Load("WonEngine", 0), 1) << "won before anybody listened";
    EXPECT_EQ(Saves().Load("SavedBuilderModeData", ""), "[my layouts]") << "the account has no say in it";
    EXPECT_EQ(TakeLogged().size(), 1u);
    // Keeping the device's value isn't enough. It also has to replace the 0 in the account, or the
    // next device would miss the prize.
    ASSERT_TRUE(WaitUntil([&] { return Stored("Progress", "WonEngine") == "1"; })) << "the account hears of it";
}

TEST_F(CloudSavingTest, AChangeBeforeTheRestoreWinsButNothingElseIsOverwritten)
{
    m_Service.With([](AccountsService& service)
                   { service.m_Tables["Progress"] = {{"Level", Entry("Level", "INT", "7")}, {"Speed", Entry("Speed", "FLOAT", "0.5")}}; });
    Saves().Save("CloudSaveId", "user 1&2");
    // Begin is written out here so that Level can be changed while the saving already listens but
    // the data server hasn't been asked.
    m_Saving = std::make_shared<CloudSaving>();
    ASSERT_TRUE(m_Saving->Initialize());
    CoreServices::Set<ICloudSaving>(m_Saving);
    Saves().Save("Level", 1);
    ABTest::Initialize();
    DataServerClient::Instance()->Initialize(*DataServerClientSettings::Get(), "", DataServerClient::eDataServerCallbackMode::Single);
    Run(21);
    ASSERT_TRUE(WaitForUser());
    // The wish to send is itself saved, so it survives an end of the app at this point.
    EXPECT_TRUE(Saves().Load("CloudSavingForceSyncRequested", false)) << "the app may end before the service has answered";
    ASSERT_TRUE(WaitUntil([&] { return Stored("Progress", "Level") == "1" && Count("read") == 2; }));
    EXPECT_TRUE(WaitUntil([&] { return !Saves().Load("CloudSavingForceSyncRequested", true); }));
    // Speed was never saved here, so sending the device's values must not empty it in the account.
    EXPECT_EQ(Stored("Progress", "Speed"), "0.5") << "this device has no such value";
    EXPECT_EQ(Saves().Load("Level", 0), 1);
}

TEST_F(CloudSavingTest, OnANewDeviceThePlayersRecordGoesOn)
{
    // The record of an earlier device: one installation and 41 launches, as JSON in base64 like
    // any other text.
    const std::string record = ToBase64(R"({"TotalNbInstall": 1, "TotalNbLaunch": 41})");
    m_Service.With([&](AccountsService& service)
                   { service.m_Tables["Names"] = {{"PemboNetwork", Entry("PemboNetwork", "STRING", record.c_str())}}; });
    Saves().Save("CloudSaveId", "user 1&2");
    // The device has a record of its own before the restore starts, so the two have to be joined
    // and not just copied.
    PemboNetworkUser::LoadCurrent();
    PersistentData::LoadData();
    PemboNetworkUser::Current()->InitializeUserTelemetry("RTK");
    Begin();
    ASSERT_TRUE(WaitUntil([] { return CloudSaving::IsReadComplete(); }));
    const PemboNetworkTracking& known = PemboNetworkUser::Current()->UserTelemetry();
    // This installation and launch come on top of the account's, which gives 2 and 42, and 2 * 100
    // + 42 is 242.
    EXPECT_EQ(known.TotalNbInstall * 100 + known.TotalNbLaunch, 242);
}

// With true the app ends and starts again between the failed restore and the good one, with false
// it runs on.
class CloudRestoreTest : public CloudSavingTest, public testing::WithParamInterface<bool>
{
};
INSTANTIATE_TEST_SUITE_P(AppEnds, CloudRestoreTest, testing::Bool());

TEST_P(CloudRestoreTest, WhatTheChildDoesBeforeItIsOverStays)
{
    m_Service.With(
        [](AccountsService& service)
        {
            service.m_Tables["Progress"] = {{"Level", Entry("Level", "INT", "7")}, {"Speed", Entry("Speed", "FLOAT", "0.5")}};
            // Neither direction works at first: reads are refused, and updates find the service
            // busy.
            service.m_Answers = {{"read", AnswerWith("later", "403 Forbidden")}, {"update", AnswerWith("busy", "503 Service Unavailable")}};
        });
    Saves().Save("CloudSaveId", "user 1&2");
    Begin();
    ASSERT_TRUE(WaitForUser());
    ASSERT_TRUE(WaitUntil([&] { return Count("read") == 2 && !m_Saving->IsReading(); }));
    // Level is a value the account has too, while the others are new. Five changes are as many as
    // set off a batch at once.
    for (const char* const key : {"Level", "Won1", "Won2", "Won3", "Won4"})
        Saves().Save(key, 8);
    WaitFor(50);
    m_Service.With([](AccountsService& service) { service.m_Answers.clear(); });
    if (GetParam())
    {
        End();
        Begin();
        // The failed attempt must not count as a restore, or the new run would never ask for
        // Speed.
        EXPECT_FALSE(CloudSaving::IsReadComplete());
    }
    else
        Run(51, 0.1f);
    ASSERT_TRUE(WaitUntil([] { return CloudSaving::IsReadComplete(); }));
    // The account says 7, but the 8 was saved before its answer came. Speed was not touched here
    // and is taken over.
    EXPECT_EQ(Saves().Load("Level", 0), 8);
    EXPECT_EQ(Saves().Load("Speed", 0.0f), 0.5f);
    EXPECT_TRUE(WaitUntil([&] { return Stored("Progress", "Level") == "8"; }));
}

TEST_F(CloudSavingTest, AfterTroubleOfTheServiceTheDevicesValuesCountWhereItHasSome)
{
    m_Service.With(
        [](AccountsService& service)
        {
            // Speed is on both sides, Level, WonEngine and Secret are in the account alone, and
            // the account's Train can't be decoded.
            service.m_Tables["Progress"] = {{"Level", Entry("Level", "INT", "7")},
                                            {"Speed", Entry("Speed", "FLOAT", "0.5")},
                                            {"WonEngine", Entry("WonEngine", "UNKNOWN", "1")},
                                            {"Secret", Entry("Secret", "UNKNOWN", "5")}};
            service.m_Tables["Names"] = {{"Train", Entry("Train", "UNKNOWN", "not coded!")}};
        });
    Saves().Save("CloudSaveId", "user 1&2");
    // Left behind by an earlier run, this flag makes the device's values win at the next launch.
    Saves().Save("SendLocalCloudDataOnLaunch", true);
    // The key is made known as encrypted although it has no value yet, so the account's 5 still
    // fills the gap.
    Saves().AddEncryptedKey("Secret");
    Saves().Save("Speed", 0.25f);
    Saves().Save("Train", "Mine");
    Begin();
    ASSERT_TRUE(WaitUntil([&] { return Stored("Progress", "Speed") == "0.25"; }));
    EXPECT_EQ(Stored("Progress", "Level"), "7") << "the device has none";
    EXPECT_EQ(Saves().Load("Level", 0), 7);
    EXPECT_EQ(Saves().Load("Secret", 0), 5);
    EXPECT_TRUE(Saves().Load("WonEngine", false));
    EXPECT_EQ(Saves().Load("Train", ""), "Mine");
    // Once done the flag is cleared, or each launch would override the account again.
    EXPECT_FALSE(Saves().Load("SendLocalCloudDataOnLaunch", true));
}

TEST_F(CloudSavingTest, AValueCountsAsSentOnlyWhenTheServiceHasTheLatest)
{
    Saves().Save("CloudSaveId", "user 1&2");
    // The restore counts as done, so the test sees updates alone.
    Saves().Save("CloudSaveReadHasOccurred", true);
    Begin();
    ASSERT_TRUE(WaitForUser());
    // The fifth change sends them all.
    for (const char* const key : {"Won1", "Won2", "Won3", "Won4", "Level"})
        Saves().Save(key, 4);
    // The value leaves the one that was sent and returns to it while that batch is still
    // unanswered. Being equal to it isn't yet a confirmation.
    Saves().Save("Level", 5);
    Saves().Save("Level", 4);
    EXPECT_FALSE(Saves().Load("LevelIsSent", true)) << "the 4 is still under way";
    // Won5 takes the place of Won4, so Won4 keeps the 4 of the first batch. Its flag turns true as
    // soon as that batch is confirmed, which is what the next line waits for.
    for (const char* const key : {"Won1", "Won2", "Won3", "Won5", "Level"})
        Saves().Save(key, 6);
    ASSERT_TRUE(WaitUntil([&] { return Saves().Load("Won4IsSent", false); }));
    // Level is 6 by now, so the confirmation of the 4 must not mark it as sent.
    EXPECT_FALSE(Saves().Load("LevelIsSent", true)) << "the service has only confirmed the 4";
    EXPECT_EQ(Count("update"), 1u) << "one after the other, or an old value could arrive last";
    Run(310, 0.1f);
    EXPECT_TRUE(WaitUntil([&] { return Saves().Load("LevelIsSent", false); }));
    EXPECT_EQ(Stored("Progress", "Level"), "6");
}

// A prize is saved on the way to the collection and again there. A switch goes to and fro.
TEST_F(CloudSavingTest, WhatIsSavedAgainBeforeItWasSentIsSent)
{
    // A known player whose restore is done, so that nothing but the saves below can cause an
    // update.
    Saves().Save("CloudSaveId", "user 1&2");
    Saves().Save("CloudSaveReadHasOccurred", true);
    Begin();
    ASSERT_TRUE(WaitForUser());
    // The second save changes nothing, and must not be taken as a sign that the value needs no
    // sending.
    for (int i = 0; i < 2; ++i)
        Saves().Save("WonEngine", true);
    // Ends where it began, at false, so the service has to hold "0" and not the true in between.
    for (const bool isOn : {false, true, false})
        Saves().Save("MusicEnabled", isOn);
    Run(310, 0.1f);
    EXPECT_TRUE(WaitUntil([&] { return Stored("Progress", "WonEngine") == "1" && Stored("Progress", "MusicEnabled") == "0"; }));
}

TEST_F(CloudSavingTest, WhatTheServiceDidNotConfirmIsSentAgain)
{
    Saves().Save("CloudSaveId", "user 1&2");
    Saves().Save("CloudSaveReadHasOccurred", true);
    Begin();
    ASSERT_TRUE(WaitForUser());
    // An answer that means trouble on the service's side, or one that is no table, keeps the value
    // back until the next launch. A refusal or a cut off answer puts it into a later batch of the
    // same run.
    const struct
    {
        std::string m_Answer;
        // Whether it is sent again in this run.
        bool m_IsPutBack;
    } cases[] = {
        {AnswerWith("busy", "503 Service Unavailable"), false},
        {AnswerWith("<html>"), false},
        {AnswerWith("no", "403 Forbidden"), true},
        {"HTTP/1.1 200 OK\r\nContent-Length: 999\r\n\r\n{", true},
    };
    int level = 10;
    for (const auto& [answer, isPutBack] : cases)
    {
        m_Service.With([&, &text = answer](AccountsService& service) { service.m_Answers["update"] = text; });
        const std::size_t updates = Count("update");
        // Goes from 11 to 14 over the four cases. With an old value there would be no change and
        // so nothing to send.
        Saves().Save("Level", ++level);
        Run(310, 0.1f);
        ASSERT_TRUE(WaitUntil([&] { return Count("update") > updates; }));
        // The request is logged before its answer is sent, so the game gets time to take the
        // answer in before the flag is checked.
        WaitFor(100);
        EXPECT_FALSE(Saves().Load("LevelIsSent", true)) << answer;
        m_Service.With([](AccountsService& service) { service.m_Answers.clear(); });
        if (!isPutBack)
        {
            // In the next run.
            End();
            Begin();
            ASSERT_TRUE(WaitForUser());
        }
        else
            Run(310, 0.1f);
        EXPECT_TRUE(WaitUntil([&] { return Stored("Progress", "Level") == std::to_string(level) && Saves().Load("LevelIsSent", false); }))
            << answer;
    }
    End();
    // The test allows no other complaint than the one about an answer that can't be read.
    for (const std::string& entry : TakeLogged())
        EXPECT_NE(entry.find("is unable to be deserialized"), std::string::npos) << entry;
}

TEST_F(CloudSavingTest, ACutOffIdIsNoIdAndIsAskedForAgain)
{
    // "user" is the beginning of the true id and looks like one. The missing rest of the 999 bytes
    // is what gives it away.
    m_Service.With([](AccountsService& service) { service.m_Answers["validate"] = "HTTP/1.1 200 OK\r\nContent-Length: 999\r\n\r\nuser"; });
    Saves().Save("CloudSaveId", "user 1&2");
    Begin();
    // The first two attempts are cut off. The prepared answer goes away before the third, which
    // gets the whole id.
    for (const std::size_t asked : {1, 2, 3})
    {
        if (asked == 3)
            m_Service.With([](AccountsService& service) { service.m_Answers.clear(); });
        // The pauses are of game time.
        EXPECT_TRUE(WaitUntil([&] { return Run(1, 0.05f), Count("GET") == asked; }));
    }
    // All three questions carry the stored id, so the piece "user" has never replaced it. The
    // space is sent as %20 and the & as %26.
    EXPECT_EQ(Count("GET /live/login?userId=user%201%262&operation=validate&"), 3u);
    EXPECT_TRUE(WaitForUser());
    EXPECT_EQ(PersistentData::PublicId(), "user 1&2");
}

TEST_F(CloudSavingTest, WithoutAnAccountNobodyIsAsked)
{
    m_Service.With([](AccountsService& service) { service.m_PublicId = ""; });
    Begin();
    std::vector<bool> answers;
    std::size_t asked = 0;
    // Counts the questions, so that they can be compared with the answers: each one has to be
    // answered, also when the service isn't asked.
    const auto ask = [&]
    {
        ++asked;
        m_Saving->ValidateUser([&](bool isValid) { answers.push_back(isValid); });
    };
    ask();
    // Nothing has switched the saving on for this player, so the no comes at once and without a
    // request.
    EXPECT_EQ(answers, std::vector{false});
    Saves().Save(CloudSaving::CLOUD_SAVING_ACTIVE_SAVE_KEY, true);
    // Asks in every round, since the configuration has to arrive before a question goes out to the
    // service.
    ASSERT_TRUE(WaitUntil([&] { return ask(), Count("GET") == 1; }));
    ASSERT_TRUE(WaitUntil([&] { return answers.size() == asked; }));
    ask();
    // 70 seconds of game time, in which a pause before another attempt would run out.
    Run(700, 0.1f);
    EXPECT_EQ(Count("GET"), 1u) << "the service has said that it has none";
    EXPECT_EQ(std::ranges::count(answers, true), 0);
}

TEST(TableKeyTest, PatternsAndChanges)
{
    const struct
    {
        // A star counts at the ends of a pattern, and one within it, as in "W*n", fits nothing. A
        // pattern without a star doesn't even fit itself, so plain keys have to be compared by
        // other means.
        const char *m_Pattern, *m_Key;
        bool m_IsFitting;
    } cases[] = {{"Won*", "WonEngine", true},  {"Won*", "HasWon", false}, {"*Won", "HasWon", true},
                 {"*Won", "WonEngine", false}, {"*Won*", "HasWon", true}, {"*Won*", "AWonB", false},
                 {"W*n", "Won", false},        {"Won", "Won", false},     {"*", "Anything", true}};
    for (const auto& [pattern, key, isFitting] : cases)
        EXPECT_EQ(TableKey::IsKeyWildcardValid(pattern, key), isFitting) << pattern << " " << key;

    TableKey::KeyValue entry{.KeyName = "Level", .Value = "5", .Undeclared = false};
    EXPECT_FALSE(entry.IsDifferent("5"));
    // The type counts as well as the value: the number 5 differs from the text "5", and so does an
    // empty value.
    EXPECT_TRUE(entry.IsDifferent("6") && entry.IsDifferent(5) && entry.IsDifferent({}));
    // A forced entry counts as different even from its own value, so it is sent again.
    entry.ForceSend = true;
    EXPECT_TRUE(entry.IsDifferent("5"));
}
}
