/*
 * Checks what the network remembers about a player from one start to the next, and how it opens a
 * store. RecordOf writes an earlier record into the save, starts the network and hands back what
 * became of it, so the counting of installs and launches can be followed with plain values.
 */
#include "core/singletons/CoreServices.h"
#include "engine/device/Desktop.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/AppDistributor.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/player/PlayerTiers.h"
#include "tests/news/NetworkTest.h"

#include <gmock/gmock.h>

namespace game
{
class NetworkUserTest : public NetworkTest
{
protected:
    // The record after a start, with what was saved before it.
    PemboNetworkTracking RecordOf(const std::string& saved, bool wasHere = false)
    {
        ValidatedTime::PrewarmInstance();
        SaveManager::Instance()->Save(PemboNetworkUser::PEMBO_NETWORK_TELEMETRY_SAVE_KEY, saved);
        if (wasHere)
            SaveManager::Instance()->Save(PemboNetworkUser::PEMBO_NETWORK_INSTALLED_KEY, true);
        StartNetwork();
        // A copy, so later starts don't change what the test has in hand.
        return PemboNetworkService::User()->UserTelemetry();
    }
};

TEST_F(NetworkUserTest, TheFirstStartIsNotedDown)
{
    const PemboNetworkTracking record = RecordOf("");
    EXPECT_EQ(record.InitialInstallDate, "2024-05-14");
    EXPECT_EQ(record.FirstTimeInstallDate, "2024-05-14");
    EXPECT_EQ(record.ReInstallDate, "");
    // Both counts in one number: one install and one launch give 11.
    EXPECT_EQ(record.TotalNbInstall * 10 + record.TotalNbLaunch, 11);
    EXPECT_EQ(record.ProjectID, "RTK");
    EXPECT_TRUE(record.PemboIDCreated);
    EXPECT_EQ(record.PemboID, PemboNetworkService::GetUserID());

    // A second service in the same world plays the next start. It finds the saved record, so only
    // the launches go up: 1 * 10 + 2 = 12.
    PemboNetworkService service;
    service.LoadProfile();
    service.Initialize("RTK");
    const PemboNetworkTracking& next = PemboNetworkService::User()->UserTelemetry();
    EXPECT_EQ(next.TotalNbInstall * 10 + next.TotalNbLaunch, 12);
}

TEST_F(NetworkUserTest, AnAccountThatHasPlayedBeforeCountsAsInstalledAgain)
{
    // The unreadable first date is replaced by today's, while the readable one stays and gives the
    // ten days from the 4th to the 14th. An entry that the record doesn't know does no harm.
    const PemboNetworkTracking record =
        RecordOf(R"({"TotalNbInstall": 1, "InitialInstallDate": "unKnown", "FirstTimeInstallDate": "2024-05-04", "New": 1})");
    EXPECT_EQ(record.TotalNbInstall, 2);
    EXPECT_EQ(record.InitialInstallDate, "2024-05-14");
    EXPECT_EQ(record.ReInstallDate, "2024-05-14");
    EXPECT_EQ(record.NbDaysSinceInitialInstall, 10);
    EXPECT_EQ(record.NbDaysSinceReInstall, 0);
}

TEST_F(NetworkUserTest, ABrokenRecordBeginsAnew)
{
    // The player was here before, so the start isn't taken for a new install and the count stays
    // at 0. The broken text is logged once.
    EXPECT_EQ(RecordOf("{ broken", true).TotalNbInstall, 0);
    EXPECT_EQ(TakeLogged().size(), 1u);
}

TEST_F(NetworkUserTest, WithoutAProjectTheNetworkDoesNotStart)
{
    ReplaceResource("Initialization/Settings/PemboNetwork.asset", R"({ "type": "PemboNetworkSettings" })");
    StartNetwork();
    EXPECT_THAT(TakeLogged(), testing::ElementsAre(testing::HasSubstr("Please set Project Id")));
    EXPECT_FALSE(PemboNetworkService::Configuration());
}

TEST_F(NetworkUserTest, SpendingHasTiersWithoutGaps)
{
    // 9.995 lies between 9.99 and 10 and must still find a tier. A negative sum counts as nothing
    // spent.
    for (const auto& [total, tier] : std::vector<std::pair<float, const char*>>{
             {-1, "P00"}, {0, "P00"}, {0.01f, "P01"}, {9.995f, "P01"}, {10, "P10"}, {29.99f, "P20"}, {45, "P30"}})
        EXPECT_EQ(RevenueDefinition::GetPlayerSpendingTier(total), tier) << total;
    EXPECT_EQ(PlayerDefinition::CountryTierByLocale(), "TROW");
}

TEST_F(NetworkUserTest, AStoreOpensWithWhatLedThere)
{
    ReplaceResource("Initialization/Settings/PemboNetwork.asset",
                    R"({ "type": "PemboNetworkSettings", "m_ProjectID": "RTK", "m_StoreURL": "https://host" })");
    StartNetwork();
    std::string opened;
    Desktop().m_Open = [&](const std::string& address) { opened = address; };
    // The & inside the value has to arrive as %26, or the address would get a second id.
    const StoreParameters parameters{{"utm_campaign", "PN_RTK&id=evil"}, {"utm_medium", "Ico"}, {"utm_source", "Drawer"}};
    PemboNetworkService::Distributer()->PreloadProductPage("a.b", parameters);
    // Preparing a page must not open anything yet.
    EXPECT_EQ(opened, "");
    PemboNetworkService::Distributer()->OpenPreloadedProductPage("a.b/../c", parameters);
    EXPECT_EQ(opened, "https://host/store/apps/details?id=a.b%2F..%2Fc&utm_campaign=PN_RTK%26id%3Devil&utm_medium=Ico&utm_source=Drawer");
    // Here the id comes from the parameters, and the package may be empty.
    AppleAppStore().OpenProductPage("", {{"id", "42"}});
    EXPECT_EQ(opened, "https://host/app/id42");
}
}
