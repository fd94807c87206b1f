/*
 * Instantiates the start object and checks what stands once it has run: the singletons, the launch
 * counter in the save, the telemetry, the advertisement rule and the reset of won items. What a
 * test wants the start to find, such as a recorder, a saved value or a replaced resource, is put
 * in place before StartGame. The last test starts no game and calls the headphone report directly.
 */
#include "game/start/RailtotsInitializer.h"

#include "ads/AdvertisementHelper.h"
#include "device/LODManager.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/Marketing.h"
#include "game/catalogue/WinnableObjectManager.h"
#include "game/scene/StaticUIController.h"
#include "modules/AppInitializer.h"
#include "persistence/saving/SaveManager.h"
#include "settings/SettingsConfiguration.h"
#include "tests/support/GameTest.h"
#include "tests/support/RecordedTelemetry.h"
#include "ui/flow/FlowManager.h"

namespace game
{
class RailtotsInitializerTest : public GameTest
{
protected:
    // Whether the game stood in the end.
    bool StartGame()
    {
        Instantiate(Load<SceneObject>("Start/Empty"));
        Run(3);
        // The flag is read from the loaded resource and not from the object instantiated above, so
        // Load must hand out the same GameInitializer that the start worked on.
        return Load<GameInitializer>(AppInitializer::GAME_INITIALIZER)->IsInitialized();
    }
};

TEST_F(RailtotsInitializerTest, TheGameStands)
{
    // The recorder has to be there before the start, since FirstLaunch is sent while the game
    // starts.
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    ASSERT_TRUE(StartGame());

    EXPECT_FALSE(Marketing::IsInstanceNull());
    EXPECT_FALSE(LODManager::IsInstanceNull());
    ASSERT_TRUE(ToolProvider::GetStaticUIController());
    EXPECT_EQ(ToolProvider::GetStaticUIController()->Owner()->Parent(), FlowManager::Instance()->Owner());
    EXPECT_EQ(CollectionData::GetTrayFromItem("CedarTree"), eGridObjectType::TOY);
    EXPECT_EQ(SaveManager::Instance()->GameLauchFrequency(), 1);
    EXPECT_EQ(telemetry->Names(), std::vector<std::string>{"FirstLaunch"}) << "a fresh game holds no older data";
    EXPECT_EQ(telemetry->m_Properties["TOTAL_NB_REWARDS"], "3");
    // The property follows each gift at once: 3 items to begin with, and 4 after this one, without
    // another start.
    WinnableObjectManager::Instance()->Give("IceMountain");
    EXPECT_EQ(telemetry->m_Properties["TOTAL_NB_REWARDS"], "4");

    LoadScene("Depot");
    EXPECT_FALSE(LODManager::IsInstanceNull()) << "what it made outlives scenes";
}

TEST_F(RailtotsInitializerTest, AnOlderGameIsReportedOnce)
{
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    SaveManager::Instance()->Save("FTUX_COMPLETED", true);
    EXPECT_TRUE(StartGame());
    // The second start runs on the same save. The whole list is compared, so an event sent again
    // would fail here.
    EXPECT_TRUE(StartGame());
    EXPECT_EQ(telemetry->Names(), (std::vector<std::string>{"FirstLaunch", "HasLocalSavedData"}));
}

TEST_F(RailtotsInitializerTest, AMissingTemplateStopsTheStartAndIsNamed)
{
    // Text that cannot be parsed stands in for the template, and must do so before the start loads
    // it.
    ReplaceResource("Templates/Initialization/Marketing.template", "{ broken");
    EXPECT_FALSE(StartGame());
    EXPECT_FALSE(LODManager::IsInstanceNull()) << "made before";
    EXPECT_EQ(SaveManager::Instance()->GameLauchFrequency(), 0) << "nothing later has run";
    const auto logged = TakeLogged();
    // An assertion and not an expectation, because the next line reads the second message.
    ASSERT_EQ(logged.size(), 2u);
    EXPECT_NE(logged[1].find("Templates/Initialization/Marketing"), std::string::npos) << logged[1];
}

TEST_F(RailtotsInitializerTest, AWrongAgeKeepsAdvertisementsAwayWhereThatIsAskedFor)
{
    ASSERT_TRUE(StartGame());
    // The first call gives a function and the second asks it. No age is saved here and no
    // configuration replaced, yet the answer is yes.
    EXPECT_TRUE(AdvertisementHelper::CanShowAdvertisements()());
}

TEST_F(RailtotsInitializerTest, TheAgeDecidesOnceTheConfigurationSaysSo)
{
    ReplaceResource("Configs/Configurations.json", R"({ "RemoveAdvertisementOnAgeGateFail": true })");
    ASSERT_TRUE(StartGame());
    EXPECT_FALSE(AdvertisementHelper::CanShowAdvertisements()());
    // The game is not started again, so the answer must come from the save at the time of asking.
    SaveManager::Instance()->Save("PASSED_ADVERTISEMENT_AGEGATE", true);
    EXPECT_TRUE(AdvertisementHelper::CanShowAdvertisements()());
}

TEST_F(RailtotsInitializerTest, AResetTakesWonItemsAway)
{
    ASSERT_TRUE(StartGame());
    const Ref<WinnableObjectManager> items = WinnableObjectManager::Instance();
    // Saving true under the item's name is enough to unlock it, which makes 3 + 1 = 4.
    SaveManager::Instance()->Save("IceMountain", true);
    EXPECT_EQ(items->NumberOfUnlockedItems(), 4);
    SettingsConfiguration::GetResetHandler()->InvokeActions();
    EXPECT_EQ(TakeLogged().size(), 1u) << "there is no screen that could tell of it";
    EXPECT_EQ(items->NumberOfUnlockedItems(), 3) << "those to begin with";
    EXPECT_FALSE(items->IsGameFinished());
}

TEST_F(RailtotsInitializerTest, HeadphonesAreReportedWhenAskedFor)
{
    const auto telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    RailtotsInitializer::LaunchTelemetry();
    EXPECT_EQ(telemetry->Text(), "HeadphonesConnected: custom=True result=FALSE ");
}
}
