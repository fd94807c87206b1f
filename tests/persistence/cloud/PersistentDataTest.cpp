/*
 * Checks where a player's private id comes from and where it ends up. LoadData looks through what
 * the device and the saves hold, and makes a new id if nothing usable is found; the result is then
 * kept under one key. The device's side is played by handlers registered with DeviceCalls, which
 * must be in place before the code under test calls them.
 */
#include "persistence/cloud/PersistentData.h"

#include "engine/data/Preferences.h"
#include "engine/device/DeviceCalls.h"
#include "persistence/cloud/KeyPairInterop.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"

namespace game
{
// Each case is a run of its own.
class PersistentDataTest : public GameTest, public testing::WithParamInterface<std::array<const char*, 4>>
{
};

TEST_P(PersistentDataTest, TheIdIsTakenFromWhereAnEarlierVersionKeptIt)
{
    const auto [networkRecord, sharedRecord, sharedId, expected] = GetParam();
    // One device call serves two lookups: asked for "PemboNetwork" it gives the shared record,
    // asked for another key it gives the bare id.
    DeviceCalls::Set("com.Pembo.androidappdata.PemboAndroidBackup", "loadPemboTelemetrySharedPreferences",
                     [record = sharedRecord, id = sharedId](const DeviceArguments& in)
                     { return Value(in.Text(0) == "PemboNetwork" ? record : id); });
    SaveManager& saves = *SaveManager::Instance();
    saves.Save("PemboNetwork", networkRecord);
    int told = 0;
    // The second call finds the id already loaded and must still tell its caller, hence two calls
    // back.
    PersistentData::LoadData([&] { ++told; });
    PersistentData::LoadData([&] { ++told; });
    EXPECT_EQ(told, 2);
    // Looks at the first character of the expected id: a case that expects none wants a newly made
    // one, of which only the length can be checked.
    EXPECT_EQ(PersistentData::NewPrivateId(), !*expected);
    if (*expected)
        EXPECT_EQ(PersistentData::PrivateId(), expected);
    else
        EXPECT_EQ(PersistentData::PrivateId().size(), 36u);
    // Holds for each source: wherever the id was found, it is saved under this key from then on.
    EXPECT_EQ(saves.Load("PEMBO_UNIQUE_USER_ID", ""), PersistentData::PrivateId());
}
// The order of the sources can be read off the cases: "a" from the saved record beats the bare
// "c", so does "b" from the shared record, and "c" is taken when neither record names an id. A
// bare id of "{}" counts as none, and a saved record that isn't JSON leads to a new id instead of
// an error.
INSTANTIATE_TEST_SUITE_P(Sources, PersistentDataTest,
                         testing::Values(std::array{"", "{}", "{}", ""}, std::array{R"({"PemboID":"a"})", "{}", "c", "a"},
                                         std::array{"", R"({"PemboID":"b"})", "c", "b"}, std::array{"", "{}", "c", "c"},
                                         std::array{"", R"({"PemboID":""})", "c", ""}, std::array{"broken", "{}", "{}", ""}));

using SecurePersistentDataTest = GameTest;

TEST_F(SecurePersistentDataTest, TheDevicesBackupIsToldOfNews)
{
    constexpr std::string_view BACKUP = "com.Pembo.androidappdata.PemboAndroidBackup";
    int changes = 0;
    std::string removed;
    DeviceCalls::Set(BACKUP, "backupDataChanged", [&](const auto&) { return Value(++changes); });
    // The assignment both notes the key for the check below and supplies the value to return.
    DeviceCalls::Set(BACKUP, "removeKeyPemboTelemetrySharedPreferences",
                     [&](const DeviceArguments& in) { return Value(removed = in.Text(0)); });
    KeyPairInterop::BackupDataChanged();
    KeyPairInterop::RemovePemboTelemetrySharedPreferencesKey("PemboNetwork");
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(removed, "PemboNetwork");
}

TEST_F(SecurePersistentDataTest, TheIdComesOutOfTheSecureFile)
{
    SaveManager& saves = *SaveManager::Instance();
    // The key is declared encrypted before it is saved, so that "a" goes into the secure file and
    // LoadData has something to move.
    saves.AddEncryptedKey("PEMBO_UNIQUE_USER_ID");
    saves.Save("PEMBO_UNIQUE_USER_ID", "a");
    PersistentData::LoadData();
    EXPECT_EQ(PersistentData::PrivateId(), "a");
    // Loading moves the id rather than copying it: the encrypted key is gone and the plain
    // preferences hold the value.
    EXPECT_FALSE(saves.ContainsEncryptedKey("PEMBO_UNIQUE_USER_ID"));
    EXPECT_EQ(Preferences().Get("PEMBO_UNIQUE_USER_ID", ""), "a");
}
}
