/*
 * Reads small JSON documents into the configurations of campaigns, card layouts, the hub button
 * and the drawer, and checks which games, layouts and animations they choose. Three things decide
 * the outcome: the catalogue loaded in the constructor, the list of installed apps, and the
 * positions saved by earlier reads. Tests therefore install apps and save positions before they
 * read a document. Reading the same document again into a new object stands for the next launch,
 * where only saved values carry over.
 */
#include "device/PemboNetworkHardwareSettings.h"
#include "news/PemboNetworkService.h"
#include "news/button/PemboNetworkHubButtonConfiguration.h"
#include "news/drawer/CrossPromoConfiguration.h"
#include "news/hub/configuration/PemboNetworkHubCampaignConfiguration.h"
#include "news/hub/configuration/PemboNetworkHubLayoutConfiguration.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/player/PemboNetworkUser.h"
#include "tests/news/NetworkTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace game
{
// Which games are shown where. Those of the tests have letters for codes; what the player has already is a test's own.
class CampaignTest : public NetworkTest
{
protected:
    CampaignTest()
    {
        StartNetwork();
        // Only A has icons, and two of them, which shows later in the list of textures to fetch. A
        // code that isn't listed here is unknown to the drawer.
        LoadCatalogue(
            R"({"Creatives": {"A": {"IconURI": [{"URI": "a.png"}, {"URI": "a2.png"}]}, "B": {}, "C": {}, "D": {}, "E": {}, "ZNQ": {}}})");
    }
    // Replaces the whole list; codes are parted by commas, and an empty text means that nothing is
    // installed.
    static void Install(const std::string& apps) { PemboNetworkService::User()->UserTelemetry().ListOfInstalledApps = apps; }
    template <class T>
    static Held<T> Read(const std::string& document)
    {
        // A new object for each read, so nothing is left over from an earlier document.
        const Held<T> configuration = MakeAsset<T>();
        configuration->LoadFromJsonString(document);
        return configuration;
    }
    static std::string Codes(CrossPromoConfiguration& drawer)
    {
        std::string codes;
        for (const CrossPromoAppData& app : drawer.AppDetails())
            codes += app.AppAcronym + " ";
        return codes;
    }
};

TEST_F(CampaignTest, GamesOfACampaignTakeTurnsAsItSays)
{
    // Four rounds over three games show whether the turn wraps. After four saves ResumeCycle
    // stands at 4, and 4 % 3 = 1 makes the next launch begin with B, while SessionCycle begins
    // with A again. An unknown cycle behaves like NoCycle.
    const std::string apps = R"("Apps": ["A", "B", "C"], "Locations": ["Swing"])";
    const struct
    {
        const char *m_Cycle, *m_InARun, *m_Next;
    } cases[] = {{"NoCycle", "AAAA", "A"}, {"SessionCycle", "ABCA", "A"}, {"ResumeCycle", "ABCA", "B"}, {"???", "AAAA", "A"}};
    for (const auto& [cycle, inARun, next] : cases)
    {
        // The cycle's name is also the campaign's key, by which it is looked up again below.
        const std::string document = R"({"Campaigns": {")" + std::string(cycle) + R"(": {"CycleType": ")" + cycle + "\", " + apps + "}}}";
        const auto campaigns = Read<PemboNetworkHubCampaignConfiguration>(document);
        const HubCampaignRef campaign = campaigns->GetLocationServing("Swing");
        std::string shown;
        // The position is saved after each game has been read, so the first round still shows the
        // first game.
        for (int i = 0; i < 4; ++i, campaign->SaveAppCyclePosition())
            shown += campaign->GetApp();
        EXPECT_EQ(shown, inARun) << cycle;
        EXPECT_EQ(Read<PemboNetworkHubCampaignConfiguration>(document)->GetLocationByType(cycle)->GetApp(), next) << cycle;
        EXPECT_FALSE(campaigns->GetLocationServing("Slide"));
    }
}

TEST_F(CampaignTest, WhatThePlayerHasComesLastOrNotAtAll)
{
    Install("B");
    // The opening brace is left to the callers, so that one of them can put a setting in front. Y
    // has Apps of the wrong kind but still counts as a campaign; Z is no object and is left out,
    // which makes two.
    const std::string campaigns =
        R"("Campaigns": {"X": {"Apps": ["ZNQ", "A", "B", "C", "D", "E"], "MaxNbIconToShow": 5}, "Y": {"Apps": 7}, "Z": 3}})";
    // ZNQ is listed first but moved back to the fifth place. B is installed and left out, so the
    // five places are just filled.
    EXPECT_THAT(Read<PemboNetworkHubCampaignConfiguration>("{" + campaigns)->GetLocationByType("X")->Apps,
                ElementsAre("A", "C", "D", "E", "ZNQ"));
    const auto all = Read<PemboNetworkHubCampaignConfiguration>(R"({"ShowInstalledApps": true, )" + campaigns);
    EXPECT_THAT(all->GetLocationByType("X")->Apps, ElementsAre("A", "C", "D", "E", "ZNQ")) << "the sixth would be B";
    EXPECT_EQ(all->Locations().size(), 2u);
}

TEST_F(CampaignTest, EachKindOfPlaceHasItsCard)
{
    using eType = AdConfig::AdType;
    PemboNetworkHubLayoutConfiguration layouts;
    AdConfig::AdEntry entry;
    entry.Location = "Swing";
    EXPECT_EQ(layouts.GetRandomLayout(entry, eType::HubButton).Sections, std::vector<std::string>{"LargeIcons"});
    EXPECT_EQ(layouts.GetRandomLayout(entry, eType::Interstitial).Sections, std::vector<std::string>{"ImagePopup"});
    EXPECT_EQ(layouts.GetRandomLayout(entry, eType::Video).Sections, std::vector<std::string>{"VideoPopupTrigger"});
    // A layout set for a place goes before the default of the ad's kind. It is drawn here for a
    // video although IsValidLayout refuses that pair.
    layouts.m_TargetedLocations = {{"Swing", {eLayout::LargeIcons}}};
    EXPECT_EQ(layouts.GetRandomLayout(entry, eType::Video).Name, eLayout::LargeIcons);
    EXPECT_FALSE(PemboNetworkHubLayoutConfiguration::IsValidLayout(eLayout::LargeIcons, eType::Video));
}

TEST_F(CampaignTest, ScreensAreNamedByTheirShape)
{
    using enum PemboNetworkHardwareSettings::ePlayerAspect;
    // Upright screens have an aspect of their own but share the ratio's name with the wide ones:
    // 720 by 1280 is _9x16 and still "16:9". 1560 by 720 is about 2.17 and counts as _2x1, for
    // which the ratio has no name but "Others".
    const struct
    {
        int m_Width, m_Height;
        PemboNetworkHardwareSettings::ePlayerAspect m_Aspect;
        const char* m_Ratio;
    } cases[] = {{960, 720, _4x3, "4:3"},
                 {1280, 720, _16x9, "16:9"},
                 {1560, 720, _2x1, "Others"},
                 {720, 1280, _9x16, "16:9"},
                 {768, 1024, _3x4, "4:3"}};
    for (const auto& [width, height, aspect, ratio] : cases)
    {
        EXPECT_EQ(PemboNetworkHardwareSettings::PlayerAspect(width, height), aspect) << width;
        EXPECT_EQ(PemboNetworkHardwareSettings::GetAspectRatio(width, height), ratio) << width;
    }
}

// The button

TEST_F(CampaignTest, TheButtonShowsWhatThePlayerHasOnlyWhenThereIsLittleElse)
{
    Install("A,B");
    const std::string apps = R"("Apps": ["A", "C", "B", "D"])";
    // By default, installed games move behind the others, and each group keeps its order.
    EXPECT_THAT(Read<PemboNetworkHubButtonConfiguration>("{" + apps + "}")->Apps(), ElementsAre("C", "D", "A", "B"));
    // C and D are already the two that are asked for, so the installed games are dropped and not
    // merely moved back.
    EXPECT_THAT(Read<PemboNetworkHubButtonConfiguration>(R"({"IconCountToReprioritizeInstalledApps": 2, )" + apps + "}")->Apps(),
                ElementsAre("C", "D"));
    // Without the moving, the document's order stays, and the limit of three cuts off D.
    EXPECT_THAT(
        Read<PemboNetworkHubButtonConfiguration>(R"({"ReprioritizeInstalledApps": false, "MaxNbIconToShow": 3, )" + apps + "}")->Apps(),
        ElementsAre("A", "C", "B"));
}

TEST_F(CampaignTest, EveryMoveOfTheButtonHasItsTurn)
{
    // The 4 among the button types and the 3 in place of a location are of the wrong kind. The
    // first is skipped within its list; the second leaves no location at all.
    const auto button = Read<PemboNetworkHubButtonConfiguration>(
        R"({"SimpleAnimations": ["a", "b", "c"], "ComplexAnimations": ["d", "e"], "Locations": {"Swing": {"ButtonTypes": ["Simple", 4]}, "Slide": 3}})");
    for (int round = 0; round < 5; ++round)
    {
        // Three draws fill a set of three only if none repeats. Five rounds make it unlikely that
        // plain chance would pass.
        std::set<std::string> drawn;
        for (int i = 0; i < 3; ++i)
            drawn.insert(button->GetRandomSimpleAnimation());
        EXPECT_EQ(drawn.size(), 3u) << "none comes again before all have come";
    }
    // Complex animations come in the order of their list and start over after the last.
    EXPECT_EQ(button->GetComplexAnimation() + button->GetComplexAnimation() + button->GetComplexAnimation(), "ded");
    EXPECT_THAT(button->FindLocation("Swing")->ButtonTypes, ElementsAre("Simple"));
    // Slide is no table and is skipped, while the empty Sand still makes an entry with defaults.
    // Swing comes first among the two that remain.
    const Hashtable screens{{"Slide", 3}, {"Swing", Hashtable{{"AppCycleTimeInSecs", 7}}}, {"Sand", Hashtable()}};
    const auto entries = PemboNetworkHubButtonConfiguration::GetLocationEntries(screens);
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_EQ(entries[0].AppCycleTimeInSecs, 7);
    EXPECT_FALSE(button->FindLocation("Slide"));
}

// The drawer

TEST_F(CampaignTest, TheDrawerShowsGamesInTheirOrder)
{
    // Doubles and unknown codes drop out first. ZNQ goes to the fifth place or, in a shorter list,
    // to the end: with five others it lands before E, with three it comes last. A text in place of
    // the list gives no games.
    const struct
    {
        const char *m_Installed, *m_Document, *m_Shown;
    } cases[] = {
        {"", R"("AppDetails": ["A", "B", "A", "Unknown", "C"])", "A B C "},
        {"B", R"("AppDetails": ["A", "B", "C"])", "A C "},
        {"B", R"("AppDetails": ["A", "B", "C"], "ShowInstalledApps": true)", "A C B "},
        {"B", R"("AppDetails": ["A", "B", "C"], "ShowInstalledApps": true, "ReprioritizeInstalledApps": false)", "A B C "},
        {"", R"("AppDetails": ["A", "B", "C", "D"], "MaxNbIconToShow": 3)", "A B C "},
        {"", R"("AppDetails": ["A", "ZNQ", "C", "D"])", "A C D ZNQ "},
        {"", R"("AppDetails": ["ZNQ", "A", "B", "C", "D", "E"])", "A B C D ZNQ E "},
        {"", R"("AppDetails": "A")", ""},
        {"", R"("AppDetails": ["A", "B", "C"], "CycleType": "SessionCycle")", "B C A "},
        {"", R"("AppDetails": ["A", "B", "C"], "CycleType": "ResumeCycle")", "C A B "},
        {"", R"("AppDetails": ["A", "B"], "CycleType": "ResumeCycle")", "A B "},
    };
    // ResumeCycle begins at this saved position: index 2 of A, B, C is C. Two games have no index
    // 2, so that case begins with A. SessionCycle doesn't begin at the saved value, or it would
    // give C too.
    SaveManager::Instance()->Save(CrossPromoConfiguration::APP_POSITION_SAVE_KEY, 2);
    for (const auto& [installed, document, shown] : cases)
    {
        Install(installed);
        EXPECT_EQ(Codes(*Read<CrossPromoConfiguration>("{" + std::string(document) + "}")), shown) << document;
    }
}

TEST_F(CampaignTest, EachLaunchBeginsTheDrawerWithTheNextGame)
{
    const std::string document = R"({"AppDetails": ["A", "B", "C"], "CycleType": "ResumeCycle", "Mask": "mask.png"})";
    std::string firsts;
    for (int launch = 0; launch < 4; ++launch)
    {
        const auto drawer = Read<CrossPromoConfiguration>(document);
        firsts += drawer->AppDetails().front().AppAcronym;
        // The first game is noted before this, since refreshing and saving prepare the order for
        // the next launch.
        drawer->Refresh();
        drawer->SaveAppCycleSettings();
    }
    EXPECT_EQ(firsts, "ABCA");
    const std::string host = "https://packaged.invalid/prod/";
    // Both icons of A are wanted, and the mask comes last. B and C have no icons in the catalogue
    // and add nothing.
    EXPECT_THAT(Read<CrossPromoConfiguration>(document)->GetRemoteTextureUris(),
                ElementsAre(host + "a.png", host + "a2.png", host + "mask.png"));
}

TEST_F(CampaignTest, ScreensOfTheDrawerGoOnCountingUnderNewRules)
{
    const auto drawer =
        Read<CrossPromoConfiguration>(R"({"Locations": {"Swing": {"MaxCountTrayOpenPerSession": 1}, "Slide": {}, "Ladder": 3}})");
    EXPECT_FALSE(drawer->FindLocation("Ladder"));
    // Set by hand, as if the tray had opened once, which uses up the limit of 1.
    drawer->FindLocation("Swing")->CurrentCountTrayStartedOpen = 1;
    EXPECT_FALSE(drawer->FindLocation("Swing")->TrayCanStartOpen());
    // New rules keep the count of a location that stays: 1 of now 2 leaves one more opening. Slide
    // isn't in them and is gone afterwards. The frequency of the wrong kind is logged and stays at
    // 1.
    drawer->LoadFromJsonString(
        R"({"Locations": {"Swing": {"MaxCountTrayOpenPerSession": 2, "TrayOrientation": "TOP", "TrayOpenFrequency": "x"}}})");
    EXPECT_EQ(drawer->FindLocation("Swing")->CurrentCountTrayStartedOpen, 1);
    EXPECT_TRUE(drawer->FindLocation("Swing")->TrayCanStartOpen());
    EXPECT_EQ(drawer->FindLocation("Swing")->TrayOrientation, CrossPromoLocation::eScreenPosition::TOP);
    EXPECT_EQ(drawer->FindLocation("Swing")->TrayOpenFrequency, 1);
    EXPECT_EQ(TakeLogged(),
              std::vector<std::string>{"The setting \"TrayOpenFrequency\" is of another kind than expected, and is left out"});
    EXPECT_FALSE(drawer->FindLocation("Slide"));
}

// For counts from 0 on: h hidden, c closed, o open, and - stays as it is.
TEST_F(CampaignTest, TheDrawerOpensByItselfMoreOftenWithTime)
{
    // In the second case count 0 is hidden and counts 1 and 2 are closed. From 3 on every second
    // count opens, so 3 and 5 open and 4 stays as it is. A frequency of 0 never opens the drawer.
    const struct
    {
        int m_HiddenUntil, m_ClosedUntil, m_Frequency;
        const char* m_States;
    } cases[] = {{2, 0, 1, "hhoooo"}, {1, 3, 2, "hcco-o"}, {0, 2, 3, "cco--o"}, {0, 0, 0, "------"}};
    for (const auto& [hidden, closed, frequency, states] : cases)
    {
        const CrossPromoLocation location(
            {{"TrayHiddenUntilCount", hidden}, {"TrayClosedUntilCount", closed}, {"TrayOpenFrequency", frequency}});
        std::string found;
        // The order of the questions matters: hidden goes before closed, and closed before open.
        for (int count = 0; count < 6; ++count)
            found += location.StartsHidden(count) ? 'h' : location.StartsClosed(count) ? 'c' : location.StartsOpen(count) ? 'o' : '-';
        EXPECT_EQ(found, states);
    }
}
}
