/*
 * Follows values through SaveManager to the signed save file, its backup and the open preferences,
 * and back again after a restart. Saves gives the current manager, Restart destroys it so that the
 * next use reads the disk, and tests spoil, move or replace files in between. What is on the disk
 * is often read through a separate SignedSaveFile or SaveFileStorage::LoadFile, since the manager
 * itself could answer from memory. The last two tests fork players and kill them to see whether a
 * write that is cut off leaves a usable state.
 */
#include "persistence/saving/SaveManager.h"

#include "core/singletons/CoreServices.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/DeviceCalls.h"
#include "engine/device/DeviceFacts.h"
#include "persistence/cloud/ICloudSaving.h"
#include "persistence/saving/EncryptedPreferences.h"
#include "persistence/saving/EncryptedSaveFile.h"
#include "persistence/saving/SaveFileStorage.h"
#include "persistence/saving/SaveManagerTelemetry.h"
#include "persistence/time/ValidatedTime.h"
#include "tests/support/GameTest.h"
#include "tests/support/RecordedTelemetry.h"

#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <csignal>

using testing::ElementsAre;
using testing::HasSubstr;

namespace game
{
class SaveManagerTest : public GameTest
{
protected:
    static Ref<SaveManager> Saves() { return SaveManager::Instance(); }
    // The next use finds what is on the disk, as after a new start.
    static void Restart() { DestroyNow(Saves()->Owner()); }

    // Asked for anew each time, because tests change the data root and the device's folder.
    static std::filesystem::path File() { return SaveFileStorage::GetSignedSaveFilePath(); }
    static std::filesystem::path Backup() { return File().replace_extension(".ssfbackup"); }
    static void Damage(const std::filesystem::path& file)
    {
        std::string text = ReadFile(file);
        // The quoted key takes 7 characters, and 9 from its start lies within the stored value.
        // One bit changes there and the length stays, so the signature no longer fits.
        text[text.find("\"Stars\"") + 9] ^= 1;
        WriteFile(file, text);
    }

    // Secure, and on the disk with its backup.
    static void SaveStars(int stars)
    {
        Saves()->AddEncryptedKey("Stars");
        Saves()->Save("Stars", stars);
        // Save with a key only notes the value, which reaches the disk some time later. Save
        // without arguments writes it now.
        Saves()->Save();
    }
};

// Saves when the app is left and when it ends, as the board does.
class LateSaver : public Component
{
    ENGINE_CLASS(LateSaver, Component)

protected:
    void OnAppPause(bool) override { SaveManager::Instance()->Save("Stars", 8); }
    void OnAppQuit() override { SaveManager::Instance()->Save("Stars", 9); }
};
ENGINE_FIELDS(LateSaver)

TEST_F(SaveManagerTest, WhatOthersSaveAtTheVeryEndIsKept)
{
    SaveStars(1);
    Make<LateSaver>("Board");
    // No frame runs between the pause and the check, so the 8 has to be on the disk when this call
    // returns.
    m_World->SetPaused(true);
    EXPECT_EQ(SaveFileStorage::LoadFile()->Load("Stars", 0), 8) << "the device may end the game without a word now";
    m_World->Quit();
    Restart();
    EXPECT_EQ(SaveFileStorage::LoadFile()->Load("Stars", 0), 9);
}

TEST_F(SaveManagerTest, ASecureValueReachesTheDiskSoonWithoutBeingAsked)
{
    Saves()->AddEncryptedKey("Stars");
    Saves()->Save("Stars", 5);
    // 10 frames of 0.05 s are half a second, still too early for a write. The 15 below bring it to
    // 1.25 s.
    Run(10, 0.05f);
    EXPECT_FALSE(FileExists(File())) << "changes come in bursts";
    Run(15, 0.05f);
    // The file is written beside the frames, so real time has to pass, at most 500 times 10 ms or
    // 5 s. The loop waits for the backup, not just for the file.
    for (int i = 0; i < 500 && !FileExists(Backup()); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(SaveFileStorage::LoadFile()->Load("Stars", 0), 5);
}

TEST_F(SaveManagerTest, ProgressThatComesBackFromAnAccountStays)
{
    // Reads the progress once before it arrives, so that a "no" remembered from here would show
    // below.
    EXPECT_FALSE(Saves()->IsFirstLoopComplete());
    Saves()->Save("FIRST_LOOP_COMPLETE", true);
    Saves()->Save("GAME_LAUNCH_FREQUENCY", 7);
    Saves()->Save();
    EXPECT_TRUE(Saves()->IsFirstLoopComplete());
    EXPECT_EQ(Saves()->GameLauchFrequency(), 7);
}

// No file can grow beyond some bytes while one of these exists, as on a full disk.
class FullDisk
{
public:
    FullDisk()
    {
        // By default this signal ends the process at the first write beyond the limit. Ignored, it
        // lets the write fail with "File too large" instead.
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &m_Before);
        // Only the soft limit is lowered. With the hard limit lowered too, the destructor might
        // not be allowed to raise it again.
        const rlimit small{16, m_Before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &small);
    }
    // The limit holds for the whole process and for each file it writes, so keep the scope of such
    // an object small.
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_Before); }

private:
    rlimit m_Before{};
};

TEST_F(SaveManagerTest, ValuesKeepTheirKindInEveryStore)
{
    // The same steps run against both stores, the open preferences and the signed file.
    for (const bool isSecure : {false, true})
    {
        SCOPED_TRACE(isSecure);
        const std::string key = isSecure ? "Secure" : "Plain";
        for (const std::string name : {"Flag", "Count", "Highest", "Share", "Name"})
            if (isSecure)
                Saves()->AddEncryptedKey(key + name);
        Saves()->Save(key + "Flag", true);
        Saves()->Save(key + "Count", 5);
        // 2147483647 doesn't fit into a float, which would make it 2147483648, so this shows
        // whether whole numbers stay whole.
        Saves()->Save(key + "Highest", std::numeric_limits<int>::max());
        Saves()->Save(key + "Share", 0.1f);
        // Quotes, a line break and a letter outside ASCII have to survive being written as text
        // and read again.
        Saves()->Save(key + "Name", "Zoë \"1\"\n");
        Restart();
        EXPECT_TRUE(Saves()->Load(key + "Flag", false));
        EXPECT_TRUE(Saves()->Load(key + "Count", false)) << "any number above 0 is true";
        EXPECT_EQ(Saves()->Load(key + "Highest", 0), std::numeric_limits<int>::max());
        EXPECT_EQ(Saves()->Load(key + "Share", 0.0f), 0.1f);
        EXPECT_EQ(Saves()->Load(key + "Name", ""), "Zoë \"1\"\n");
        // A text that is asked for as a number gives the default.
        EXPECT_EQ(Saves()->Load(key + "Name", 7), 7);
        EXPECT_EQ(Preferences().Has(key + "Name"), !isSecure);
        Saves()->Remove(key + "Name");
        EXPECT_EQ(Saves()->Load(key + "Name", "none"), "none");
    }
}

TEST_F(SaveManagerTest, AKeyThatBecomesSecureBringsItsValue)
{
    Saves()->Save("Highest", std::numeric_limits<int>::max());
    Saves()->Save("Share", 0.5f);
    // Moves the open value into the signed file: after this it is gone from the preferences and
    // can be read from the disk, with no call of Save in between.
    Saves()->AddEncryptedKey("Highest");
    Saves()->AddEncryptedKey("Share");
    EXPECT_FALSE(Preferences().Has("Highest"));
    SignedSaveFile written(File());
    written.Load();
    EXPECT_EQ(written.Load("Highest", 0), std::numeric_limits<int>::max()) << "on the disk before the open value went";
    EXPECT_EQ(written.Load("Share", 0.0f), 0.5f);

    Restart();
    // The new manager hasn't been told that this key is secure and has to learn it from the file.
    Saves()->Save("Highest", 8);
    EXPECT_EQ(Saves()->Load("Highest", 0), 8) << "written where it is read, though nobody has called it secure in this run";
    EXPECT_TRUE(Saves()->ContainsEncryptedKey("Highest"));
}

TEST_F(SaveManagerTest, ADamagedFileIsTakenFromItsBackup)
{
    SaveStars(3);
    Restart();
    // Comes after Restart, so that the next use has to read the damaged file and can't answer from
    // memory.
    Damage(File());
    EXPECT_EQ(Saves()->Load("Stars", 0), 3);
    EXPECT_THAT(TakeLogged(), ElementsAre(HasSubstr("refused"), HasSubstr("put aside"), HasSubstr("taken from its backup")));

    Restart();
    EXPECT_EQ(Saves()->Load("Stars", 0), 3) << "the file was mended";
}

TEST_F(SaveManagerTest, ADamagedBackupTooIsPutAsideAndTheGameBeginsAnew)
{
    SaveStars(3);
    Restart();
    Damage(File());
    // An empty backup is refused just like a damaged one.
    WriteFile(Backup(), "");
    EXPECT_EQ(Saves()->Load("Stars", 0), 0);
    // Both files are judged before either is put aside, which gives this order.
    EXPECT_THAT(TakeLogged(), ElementsAre(HasSubstr("refused"), HasSubstr("refused"), HasSubstr("put aside"), HasSubstr("put aside")));
    EXPECT_EQ(ListFiles(File().parent_path(), "*.refused").size(), 2u);

    // After the loss the game must be able to save and load as usual.
    SaveStars(1);
    Restart();
    EXPECT_EQ(Saves()->Load("Stars", 0), 1);
}

TEST_F(SaveManagerTest, ADamagedBackupIsMadeAnew)
{
    SaveStars(3);
    Restart();
    Damage(Backup());
    EXPECT_EQ(Saves()->Load("Stars", 0), 3);
    EXPECT_THAT(TakeLogged(), ElementsAre(HasSubstr("refused")));

    Restart();
    // With the file gone, the 3 can only come from the backup that was made anew.
    DeleteFile(File());
    EXPECT_EQ(Saves()->Load("Stars", 0), 3);
    TakeLogged();
}

TEST_F(SaveManagerTest, AFileOfAnotherDeviceIsRefused)
{
    SaveStars(3);
    Restart();
    const std::string own = std::exchange(DeviceFacts().m_Identifier, "another device");
    // The file and its backup belong to the device that wrote them. Under another identifier both
    // are refused and put aside, which makes the 4 messages.
    EXPECT_EQ(Saves()->Load("Stars", 0), 0);
    EXPECT_EQ(TakeLogged().size(), 4u);
}

// The disk has trouble with the device's identifier for one run.
TEST_F(SaveManagerTest, WhatCannotBeCheckedNowIsNotPutAside)
{
    const auto root = std::filesystem::path(testing::TempDir()) / ("unchecked" + std::to_string(getpid()));
    const auto start = [&]
    {
        // The old world has to go before the new one is made. The assignment below alone would
        // build the second while the first still lives.
        m_World = nullptr;
        m_World = std::make_unique<World>();
        SetDataRoot(root);
        Saves()->AddEncryptedKey("Stars");
    };
    start();
    SaveStars(3);
    for (const char* const name : {"device", "device.copy"})
    {
        MoveFile(root / name, root / (std::string(name) + ".good"));
        // This file is there and can be opened, but reading it from the start fails. The
        // identifier thus can't be read, which is different from not being there.
        std::filesystem::create_symlink("/proc/self/mem", root / name);
    }
    start();
    EXPECT_EQ(Saves()->Load("Stars", 0), 0);
    // The save file can't be checked in this run, so even a direct Save must leave it as it is.
    // The 3 further down shows that it did.
    Saves()->Save();
    for (const char* const name : {"device", "device.copy"})
        MoveFile(root / (std::string(name) + ".good"), root / name);
    start();
    EXPECT_EQ(Saves()->Load("Stars", 0), 3);
    TakeLogged();
    m_World = nullptr;
    DeleteFolder(root);
    m_World = std::make_unique<World>();
}

TEST_F(SaveManagerTest, AFullDiskLeavesTheOldFileAndThePlayableGame)
{
    struct sBroken : RecordedTelemetry
    {
        // A report that fails must not keep the game from going on or from saving later.
        void LogEvent(const std::string&, const TelemetryParameters&) override { throw std::runtime_error("no report either"); }
    };
    SaveStars(3);
    TelemetryServiceManager::CreateService<sBroken>();
    {
        const FullDisk full;
        SaveStars(4);
        // The write failed, but the manager still has the value in memory.
        EXPECT_EQ(Saves()->Load("Stars", 0), 4);
    }
    EXPECT_THAT(TakeLogged(), testing::Contains(HasSubstr("can't be saved now and will be later")));
    SignedSaveFile written(File());
    written.Load();
    // The failed attempt has left the earlier file whole.
    EXPECT_EQ(written.Load("Stars", 0), 3);
    // The 4 is written now without being set again, as the manager kept it for the next try.
    Saves()->Save();
    written.Load();
    EXPECT_EQ(written.Load("Stars", 0), 4);
}

// What is there but can't be read at the moment must not be written over.
TEST_F(SaveManagerTest, ValuesWaitAmongThePreferencesUntilTheFileCanBeReached)
{
    Saves()->AddEncryptedKey("Gears");
    // Never saved again below. If the file were written over while it can't be read, this value
    // would be missing at the end.
    Saves()->Save("Gears", 7);
    SaveStars(3);
    Restart();
    const auto elsewhere = File().parent_path().string() + "-elsewhere";
    std::filesystem::rename(File().parent_path(), elsewhere);
    // A link to itself can't be followed, so opening the file fails with an error other than "not
    // found". A missing file would count as a new game.
    std::filesystem::create_directory_symlink(File().parent_path(), File().parent_path());
    Saves()->AddEncryptedKey("Stars");
    Saves()->Save("Stars", 4);
    Saves()->Save("Name", "Zoë");
    EXPECT_EQ(Saves()->Load("Stars", 0), 4);
    // The value waits in the preferences, but not under its plain name.
    EXPECT_FALSE(Preferences().Has("Stars"));
    EXPECT_THAT(TakeLogged(), testing::Each(HasSubstr("can't be read")));

    std::filesystem::remove(File().parent_path());
    std::filesystem::rename(elsewhere, File().parent_path());
    {
        // The file can be read again but not written, so the waiting 4 gets into memory and no
        // further.
        const FullDisk full;
        Saves()->Save();
        EXPECT_EQ(Saves()->Load("Stars", 0), 4);
        Saves()->Save("Stars", 5);
        // Takes up waiting values again, and the older 4 must not replace the 5.
        Saves()->AddEncryptedKey("Stars");
        EXPECT_EQ(Saves()->Load("Stars", 0), 5) << "what waited comes in once";
    }
    TakeLogged();
    EXPECT_EQ(EncryptedPreferences::GetValue("Stars"), "5") << "a game that is killed now takes it for the latest";
    Saves()->Save();
    Restart();
    EXPECT_EQ(Saves()->Load("Stars", 0), 5);
    EXPECT_EQ(Saves()->Load("Gears", 0), 7);
    // Once the file is written, the waiting value is removed, or it would count as the latest at
    // the next start.
    EXPECT_EQ(EncryptedPreferences::GetValue("Stars"), std::nullopt);
}

TEST_F(SaveManagerTest, ADamagedValueAmongThePreferencesIsNone)
{
    EncryptedPreferences::SetValue("Stars", "4");
    // The preferences keep it under a hash of the key, so the test has to ask for that name to get
    // at the text.
    const std::string name = EncryptedPreferences::GetHashString("Stars");
    std::string text = Preferences().Get(name, "");
    // Picks a letter that differs from the one there, so the text is changed in every case.
    text[0] = text[0] == 'A' ? 'B' : 'A';
    Preferences().Set(name, text);
    EXPECT_EQ(EncryptedPreferences::GetValue("Stars"), std::nullopt);
}

TEST_F(SaveManagerTest, AnOldFileIsTakenOverOnce)
{
    SaveStars(3);
    Restart();
    EncryptedSaveFile old(File().replace_extension(EncryptedSaveFile::FILE_EXTENSION));
    // Both files have "Stars", 3 in the signed one and 1 in the old one. Only what the signed file
    // lacks, here "Name", is taken over.
    old.Save("Stars", 1);
    old.Save("Name", "Zoë");
    old.Save();
    EXPECT_EQ(Saves()->Load("Name", ""), "Zoë");
    EXPECT_EQ(Saves()->Load("Stars", 0), 3) << "newer than what the old file says";
    EXPECT_FALSE(FileExists(old.FilePath()));

    Restart();
    // An old file that can't be read takes nothing from the signed one and isn't deleted.
    WriteFile(old.FilePath(), "{ broken");
    EXPECT_EQ(Saves()->Load("Stars", 0), 3);
    EXPECT_TRUE(FileExists(old.FilePath()));
    EXPECT_THAT(TakeLogged(), ElementsAre(HasSubstr("can't be read and stays")));
}

TEST_F(SaveManagerTest, AnOldFileOnAMemoryCardWaitsForTheNewOne)
{
    // Sets what the device answers to a call. The path is captured as a copy and outlives this
    // line.
    const auto answerWith = [](const char* type, const char* function, const std::filesystem::path& path)
    { DeviceCalls::Set(type, function, [path](const DeviceArguments&) { return Value(path.string()); }); };
    const std::filesystem::path card = DataRoot() / "card", old = card / "SaveManager/appSaveFile.psesf";
    answerWith("com.SaveManager.AndroidFileStorage", "getExternalFilesDir", card);
    WriteFile(old, R"({"Name": "Zoë"})");
    const auto events = TelemetryServiceManager::CreateService<RecordedTelemetry>();

    // Without a data folder there is no place for the new file. The old one must stay then, as it
    // is the only place where the name is saved.
    answerWith("Activity", "dataDir", "");
    EXPECT_EQ(Saves()->Load("Name", ""), "");
    EXPECT_THAT(events->Text(), HasSubstr("eventType=MODULE_UPDATE_FAILURE"));
    EXPECT_TRUE(FileExists(old));
    Saves()->Save();
    EXPECT_THAT(events->Text(), HasSubstr("eventType=SAVE_FILE_WRITE_EXCEPTION"));

    answerWith("Activity", "dataDir", DataRoot());
    // An old file on the device itself, but empty. It must not keep the one on the card from being
    // taken over.
    WriteFile(File().replace_extension(EncryptedSaveFile::FILE_EXTENSION), "");
    // This Save tries the takeover again, now that there is a folder, and only then does the old
    // file on the card go.
    Saves()->Save();
    EXPECT_EQ(Saves()->Load("Name", ""), "Zoë") << "though the one on the device is empty";
    EXPECT_THAT(events->Text(), HasSubstr("eventType=MODULE_UPDATE_SUCCESS"));
    EXPECT_FALSE(FileExists(old));
    EXPECT_THAT(TakeLogged(), ElementsAre(HasSubstr("can't be read and stays")));
}

TEST_F(SaveManagerTest, NumbersOfTheFirstSignedVersionAreTakenAsTheyAre)
{
    const auto write = [](const char* data)
    { WriteFile(File(), std::string(R"({"Signed": {"Version": 1, "Data": )") + data + R"(}, "Signature": "?"})"); };
    write(R"({"Stars": 3.5})");
    EXPECT_EQ(Saves()->Load("Stars", 0.0f), 3.5f);
    // A file of version 1 is written again as version 2 as soon as it is taken.
    EXPECT_THAT(ReadFile(File()), HasSubstr("\"Version\":2"));

    Restart();
    // With the backup from the first half still there, the refused file would be replaced by it.
    DeleteFile(Backup());
    // In a file of version 1 a text is refused, where the number above was taken.
    write(R"({"Name": "Zoë"})");
    EXPECT_EQ(Saves()->Load("Name", ""), "");
    EXPECT_EQ(TakeLogged().size(), 2u);
}

TEST_F(SaveManagerTest, AConfigurationCanOverrideWhatWasSaved)
{
    // Three overrides: one that fits, one that is no number where a number is asked for, and a
    // number that is asked for as text.
    ReplaceResource("Configs/SaveManager.json", R"({"SaveManagerOverrides": {"FIRST_LOOP_COMPLETE": true, "Count": "many", "Name": 5}})");
    EXPECT_TRUE(Saves()->IsFirstLoopComplete());
    Saves()->Save("Count", 3);
    // "many" can't be used as a number, so the saved 3 stands and a message tells of it.
    EXPECT_EQ(Saves()->Load("Count", 0), 3);
    EXPECT_THAT(TakeLogged(), ElementsAre("Override Count is invalid!"));
    EXPECT_EQ(Saves()->Load("Name", ""), "5");
    // An override is applied when a value is read and isn't written to the preferences.
    EXPECT_FALSE(Preferences().Has("Name"));
}

TEST_F(SaveManagerTest, ForgetsWhatIsNotSecure)
{
    int loaded = 0;
    // Added before the manager is first used, since the loading it reports comes with that use.
    SaveManager::OnLoad().Add(m_World->Create("Listener"), [&] { ++loaded; });
    Saves()->AddEncryptedKey("Secret");
    for (const char* const key : {"Secret", "Open"})
        Saves()->Save(key, 3);
    EXPECT_EQ(loaded, 1);
    Saves()->ClearPreferences();
    EXPECT_EQ(Saves()->Load("Secret", 0), 3);
    EXPECT_EQ(Saves()->Load("Open", 0), 0);
}

TEST_F(SaveManagerTest, QueuedValuesAreSavedOneInEachFrame)
{
    Saves()->SaveThreadSafe("First", 1);
    Saves()->SaveThreadSafe("Second", std::string("two"));
    // Each frame takes one value from the queue, in the order in which they were put in.
    Run(1);
    EXPECT_EQ(Saves()->Load("First", 0), 1);
    EXPECT_FALSE(Saves()->ContainsKey("Second"));
    Run(1);
    EXPECT_EQ(Saves()->Load("Second", ""), "two");

    Saves()->SaveThreadSafe("First", 3);
    Saves()->SaveThreadSafe("Second", std::string("four"));
    // The pause empties the whole queue at once, without any frame.
    m_World->SetPaused(true);
    EXPECT_EQ(Saves()->Load("Second", ""), "four") << "there may be no frame any more";
}

TEST_F(SaveManagerTest, CloudSavingHearsOfEveryValue)
{
    struct sCloud : ICloudSaving
    {
        void Save(const std::string& key, int value, bool isEncrypted) override { Add(key, std::to_string(value), isEncrypted); }
        void Save(const std::string& key, float value, bool isEncrypted) override { Add(key, std::to_string(value), isEncrypted); }
        void Save(const std::string& key, const std::string& value, bool isEncrypted) override { Add(key, value, isEncrypted); }
        void ValidateUser(std::function<void(bool)>) override {}
        void Add(const std::string& key, const std::string& value, bool isEncrypted)
        {
            m_Heard.push_back(key + "=" + value + (isEncrypted ? " secure" : ""));
        }
        std::vector<std::string> m_Heard;
    };
    const auto cloud = std::make_shared<sCloud>();
    Saves()->AddEncryptedKey("Stars");
    CoreServices::Set<ICloudSaving>(cloud);
    Saves()->Save("Stars", 3);
    // A bool reaches the cloud as the number 1.
    Saves()->Save("Flag", true);
    Saves()->Save("Name", "Zoë");
    EXPECT_THAT(cloud->m_Heard, ElementsAre("Stars=3 secure", "Flag=1", "Name=Zoë"));
}

TEST_F(SaveManagerTest, ANewPlayerIsReportedOnce)
{
    const auto events = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    ValidatedTime::SetUtcTime(std::chrono::sys_days(std::chrono::year(2026) / 12 / 3));
    for (int start = 0; start < 2; ++start)
    {
        EXPECT_EQ(Saves()->IsFirstLaunch(), start == 0);
        // Each start sends both reports twice, which makes four calls for either event. Only the
        // first of the four is reported.
        for (int service = 0; service < 2; ++service)
        {
            SaveManagerTelemetry::SendFirstLaunchEvent();
            SaveManagerTelemetry::LogNewInstall();
        }
        Restart();
    }
    EXPECT_EQ(events->Text(), "FirstLaunch: FIRST_LAUNCH_DATE=03/12/2026 NewInstall: NEW_INSTALL_DATE=03/12/2026 ");
}

TEST_F(SaveManagerTest, ReportsOfTroubleTellNeitherWhatWasSavedNorWhere)
{
    // Both values of this test begin with 314, so one search finds either of them in a report.
    SaveStars(31415);
    Restart();
    Damage(File());
    const auto events = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    // Lets the manager read the damaged file before the disk is full, so that the two troubles are
    // reported apart.
    Saves();
    {
        const FullDisk full;
        SaveStars(31416);
    }
    TakeLogged();
    EXPECT_THAT(events->Text(), HasSubstr("TYPE=SignedSaveFile eventType=MISMATCHED_HASH"));
    EXPECT_THAT(events->Text(), HasSubstr("appSaveFile.ssf: File too large"));
    EXPECT_THAT(events->Text(), testing::Not(testing::AnyOf(HasSubstr("314"), HasSubstr(DataRoot().string()))));

    // Nor whose computer it is, when there is no place for anything.
    StartAnew();
    // No folder can be created below /proc, so saving fails at its first step. The path has a name
    // in it that must not get into the report.
    SetDataRoot("/proc/anna/data/railtots");
    const auto last = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    SaveStars(1);
    TakeLogged();
    EXPECT_THAT(last->Text(), testing::AllOf(HasSubstr("cannot create the folder"), testing::Not(HasSubstr("anna"))));
}

// A player's game saves the same number under many keys again and again, and is killed at any moment.
TEST_F(SaveManagerTest, AKilledGameFindsTheOldStateOrTheNewOne)
{
    constexpr int KEYS = 200, KILLS = 40;
    const auto key = [](int index) { return "Item" + std::to_string(index); };
    const auto play = [&](int number, int tell)
    {
        for (int i = 0; i < KEYS; ++i)
            Saves()->AddEncryptedKey(key(i));
        while (true)
        {
            // The open value is raised first and the secure ones follow with the same number, so a
            // finished round has one number everywhere.
            Saves()->Save("Plain", ++number);
            for (int i = 0; i < KEYS; ++i)
                Saves()->Save(key(i), number);
            Saves()->Save();
            // Tells the parent a number only after Save has returned. The child leaves with _exit,
            // so that it doesn't run the parent's cleanup.
            if (write(tell, &number, sizeof number) < 0)
                _exit(1);
        }
    };
    // All players are on one device.
    DeviceFacts();
    int last = 0;
    for (int kill = 0; kill < KILLS; ++kill)
    {
        int told[2];
        ASSERT_EQ(pipe(told), 0);
        const pid_t player = fork();
        if (player == 0)
            play(last, told[1]);
        // The parent must close its own writing end, or the reading loop below would never see the
        // end of the pipe.
        close(told[1]);
        int saved = 0;
        // Waits for the first finished save, so there is a state on the disk before the kill.
        ASSERT_EQ(read(told[0], &saved, sizeof saved), ssize_t(sizeof saved));
        // Spreads the kills over 0 to 4999 microseconds: 0 for the first, 397 for the second, 161
        // for the fourteenth (5161 % 5000).
        usleep(useconds_t(kill * 397 % 5000));
        ::kill(player, SIGKILL);
        waitpid(player, nullptr, 0);
        // Empties the pipe, so that saved ends up as the last number the player told. The final
        // read returns 0 and leaves it unchanged.
        while (read(told[0], &saved, sizeof saved) > 0)
            ;
        close(told[0]);

        // This process saves nothing itself, or its threads would be missing in the next player's.
        const auto file = SaveFileStorage::LoadFile();
        ASSERT_TRUE(file);
        last = file->Load(key(0), 0);
        // After telling 7 the player may have been killed before the 8 was on the disk, or just
        // after it and before telling. Both 7 and 8 are right, anything else is a loss.
        const auto isOldOrNew = testing::AnyOf(saved, saved + 1);
        EXPECT_THAT(last, isOldOrNew);
        EXPECT_THAT(PreferenceStore(DataRoot() / "preferences.json").Get("Plain", 0), isOldOrNew);
        // It doesn't matter here which of the two states was found, but all keys must be from the
        // same one.
        for (int i = 0; i < KEYS; ++i)
            ASSERT_EQ(file->Load(key(i), 0), last) << "a mixture of two states";
    }
}

// The first start takes over the old file and makes open values secure.
TEST_F(SaveManagerTest, AKilledUpdateLosesNothing)
{
    constexpr int KEYS = 10, KILLS = 40;
    const auto key = [](const char* kind, int index) { return kind + std::to_string(index); };
    const auto preferences = DataRoot() / "preferences.json";
    DeviceFacts();
    for (int kill = 0; kill < KILLS; ++kill)
    {
        // Without the new files each round is a first start again.
        DeleteFolder(DataRoot() / "files");
        EncryptedSaveFile old(File().replace_extension(EncryptedSaveFile::FILE_EXTENSION));
        auto before = std::make_unique<PreferenceStore>(preferences);
        for (int i = 0; i < KEYS; ++i)
        {
            // Values begin at 1, so a lost one can't be mistaken for the default of 0.
            old.Save(key("Old", i), i + 1);
            before->Set(key("Open", i), i + 1);
        }
        old.Save();
        // Ends this store before the fork, so that the player opens the preferences with the
        // values in place.
        before.reset();
        const pid_t player = fork();
        if (player == 0)
        {
            for (int i = 0; i < KEYS; ++i)
                Saves()->AddEncryptedKey(key("Open", i));
            Saves()->Save();
            _exit(0);
        }
        // The kills come after 0 to 39 ms, one more in each round, to meet different steps of the
        // update. A player that is done by then has ended itself, which is fine too.
        usleep(useconds_t(kill * 1000));
        ::kill(player, SIGKILL);
        waitpid(player, nullptr, 0);

        // Takes over the old file here if the player didn't get that far, so its values are found
        // either way.
        const auto file = SaveFileStorage::LoadFile();
        const PreferenceStore open(preferences);
        ASSERT_TRUE(file);
        for (int i = 0; i < KEYS; ++i)
        {
            EXPECT_EQ(file->Load(key("Old", i), 0), i + 1);
            // The open value serves as the default: it counts if the key hasn't reached the signed
            // file yet. A value that is in neither place gives 0 and fails.
            EXPECT_EQ(file->Load(key("Open", i), open.Get(key("Open", i), 0)), i + 1);
        }
    }
}
}
