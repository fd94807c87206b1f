/*
 * Plays the game on this machine against a published site and a service for accounts. The first
 * test wins something, waits until it has been sent, starts anew with empty saves and only the two
 * ids, and expects the rest to come back. The second asks no server: it sets a recorder in the
 * place of the cloud saving, wins what there is and compares the noted names with the keys in the
 * asset.
 */
#include "core/singletons/CoreServices.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/catalogue/tables/Blueprints.h"
#include "localization/LocalePreferences.h"
#include "persistence/cloud/CloudKeys.h"
#include "persistence/cloud/CloudSaving.h"
#include "persistence/cloud/PersistentData.h"
#include "persistence/saving/UserPreferences.h"
#include "settings/SoundSwitches.h"
#include "telemetry/player/PemboNetworkUser.h"
#include "tests/persistence/cloud/AccountsService.h"
#include "tests/server/ServerTest.h"

namespace game
{
using Global::Blueprints;

class AccountsTest : public ServerTest
{
protected:
    // As an owner switches accounts on.
    void PublishAccounts()
    {
        // Both files have to be written before Publish(), which runs the command on this folder.
        // The url leads to m_Service and not to the server of the site; the last piece closes the
        // quote that the raw string has opened.
        WriteFile(m_Project / "server/Configs/CloudSaving.json",
                  R"({ "Enabled": true, "DistributeNewIDs": true, "BatchTime": 1, "Url": ")" + m_Service.Address("/live/login") + "\" }");
        WriteFile(m_Project / "server/Configs/SaveManager.json",
                  R"({ "SaveManagerOverrides": { "com.pembo.saving.cloud.CloudSavingActive": true } })");
        Publish();
    }
    void BeginGame()
    {
        GoOnline();
        StartClient();
        StartNetwork();
        Load<ModuleInitializer>("Initialization/Modules/CloudSaving")->Initialize();
    }
    // Until the account has everything.
    bool WaitForAccount(const std::string& key)
    {
        // The save is asked for with IsSent behind the key, so Cogwort_B waits for
        // Cogwort_BIsSent, which counts as false as long as it isn't there.
        return WaitUntil([&] { return !PersistentData::PublicId().empty() && Saves().Load(key + "IsSent", false); });
    }
    static SaveManager& Saves() { return *SaveManager::Instance(); }

    // Lives as long as the test, so it still has the account when the second device asks for it.
    AccountsService m_Service;
};

// What belongs to the player goes with him, by the steps that are written down.
TEST_F(AccountsTest, WhatWasWonComesBackOnANewDevice)
{
    PublishAccounts();
    Serve("python3 -m http.server " + m_Port + " --bind 127.0.0.1 --directory site");
    BeginGame();
    UserPreferences::Save(UserPreferences::MusicEnabledKey(), false);
    LocalePreferences::SetPreferredLocale(Locale::Parse("fr"));
    Saves().Save("Cogwort_B", true);
    ASSERT_TRUE(WaitForAccount("Cogwort_B")) << ServerLog();
    ASSERT_TRUE(WaitForAccount("PemboNetwork"));

    // Somebody has carried his two numbers over.
    const std::string privateId = PersistentData::PrivateId(), publicId = PersistentData::PublicId();
    // The ids were copied before this, as the saves are empty afterwards.
    StartAnew();
    BelieveServer();
    EXPECT_FALSE(Saves().Load("Cogwort_B", false));
    // Both have to be there before BeginGame() initializes the cloud module.
    Saves().Save(PersistentData::PRIVATE_SAVE_KEY, privateId);
    Saves().Save(PersistentData::PUBLIC_SAVE_KEY, publicId);
    BeginGame();
    EXPECT_TRUE(WaitUntil(&CloudSaving::IsReadComplete)) << ServerLog();
    EXPECT_TRUE(Saves().Load("Cogwort_B", false));
    EXPECT_FALSE(UserPreferences::MusicEnabled());
    EXPECT_EQ(LocalePreferences::PreferredLocale(), Locale::Parse("fr"));
    // One launch on the first device and one on the second make 2; a record that had begun anew
    // would stand at 1.
    EXPECT_EQ(PemboNetworkUser::Current()->UserTelemetry().TotalNbLaunch, 2) << "his record goes on";
    EXPECT_EQ(PemboNetworkUser::Current()->UserTelemetry().TotalNbInstall, 2);
}

// Notes which values are saved.
class SavedNames : public ICloudSaving
{
public:
    void Save(const std::string& key, int, bool) override { m_Names.insert(key); }
    void Save(const std::string& key, float, bool) override { m_Names.insert(key); }
    void Save(const std::string& key, const std::string&, bool) override { m_Names.insert(key); }
    void ValidateUser(std::function<void(bool)>) override {}

    std::set<std::string> m_Names;
};

TEST_F(AccountsTest, KeepAllThatCanBeWonAndWhatTheFamilyHasChosen)
{
    const Ref<WinnableObjectManager> prizes = WinnableObjectManager::Instance();
    prizes->RefreshAndReload();
    const auto saved = std::make_shared<SavedNames>();
    // From here on the values are noted; the test keeps its own pointer to read the names
    // afterwards.
    CoreServices::Set<ICloudSaving>(saved);
    // The bag gives one after the other until nothing is left.
    for (int i = 0; i < 1000 && prizes->FindNextWinnableObject(true); ++i)
    {
        // WinnableItem() is the current prize, so it is given and unlocked before the index moves
        // on. The bound of 1000 ends the loop if the prizes don't run out.
        prizes->Give(prizes->WinnableItem());
        prizes->AddUnlockedItem(prizes->WinnableItem());
        prizes->ProgressToNextWinnableObjectIndex({});
    }
    prizes->GiveTutorialPrize();
    for (const std::string& id : Blueprints::BlueprintIds())
    {
        prizes->Give(prizes->FindNextBlueprintReward(id));
        Blueprints::SetRewarded(id, true);
        Blueprints::SetAquired(id, true);
    }
    // Unless everything is won, a key that was never saved could be lacking in the asset
    // unnoticed.
    EXPECT_TRUE(prizes->UpdateIsGameFinished()) << "there was more";
    SoundSwitches::SetMusicEnabled(false);
    SoundSwitches::SetSoundEffectsEnabled(false);
    SoundSwitches::SetVoiceoversEnabled(false);
    UserPreferences::SetMobileDataEnabled(true);
    UserPreferences::SetAdvertisementsEnabled(false);
    LocalePreferences::SetPreferredLocale(Locale::Parse("fr"));

    const Ref<CloudKeys> keys = Load<CloudKeys>("CloudSaving/CloudSaveKeys");
    const auto isKept = [&](const std::string& name)
    {
        // A name is kept if a table has it as it stands or by a wildcard.
        return std::ranges::any_of(keys->Keys(),
                                   [&](const TableKey& table) { return table.ContainsKey(name) || table.GetWildcardKeyValue(name); });
    };
    // These tell how far this device is.
    for (const char* const name : {"IsGameFinished", "CurrentWinnableObjectIndex", "NextBluePrintToUnlock", "FirstLaunch",
                                   "FIRST_LOOP_COMPLETE", "FIRST_REWARD_EARNED", "GAME_LAUNCH_FREQUENCY"})
        saved->m_Names.erase(name);
    std::string missing;
    for (const std::string& name : saved->m_Names)
        if (!isKept(name))
            missing += name + "\n";
    EXPECT_EQ(missing, "") << "resources/CloudSaving/CloudSaveKeys.asset lacks these";
}
}
