/*
 * Plays visits to the hub's cards and to the drawer through the static calls of their two
 * reporters, and compares the events that reach a recording telemetry service. Details are
 * gathered call by call and sent with the next open, prompt or close event. Closing clears them,
 * so the order of the calls decides what an event tells, and each test ends with a second close to
 * show what is left.
 */
#include "news/DrawerUserActivity.h"
#include "news/PemboNetworkService.h"
#include "news/hub/UserActivity.h"
#include "telemetry/player/PemboNetworkUser.h"
#include "tests/news/NetworkTest.h"
#include "tests/support/RecordedTelemetry.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace game
{
// What is told of a visit, as it was heard from its parts.
class ActivityTest : public NetworkTest
{
protected:
    // The network has to be started first, since the user whose apps are set here belongs to it.
    // Two installed games give the "owned" fields something to count.
    ActivityTest()
    {
        StartNetwork();
        PemboNetworkService::User()->UserTelemetry().ListOfInstalledApps = "FGL,TBK";
        m_Telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
    }
    // Clears the events too, so each check sees only what was sent since the one before.
    std::string Take()
    {
        const std::string text = m_Telemetry->Text();
        m_Telemetry->m_Events.clear();
        return text;
    }

    std::shared_ptr<RecordedTelemetry> m_Telemetry;
};

TEST_F(ActivityTest, ACardTellsWhatWasShownAndTapped)
{
    UserActivity::AddToHubTelemery("entry_point", "Game");
    UserActivity::CreativesDisplayed("FGL", "FGL_Image_A_1280x720.jpg", false);
    UserActivity::OpenInterstitial();
    // What nobody has told yet is sent as Unknown, not left out. The single displayed creative
    // makes the count 1.
    EXPECT_EQ(Take(), "OpenInterstitial: entry_point=Game entry_point_details=Unknown hub_type=Unknown icon_button_tapped=Unknown "
                      "nb_icons_displayed=1 open_reason=Unknown ");
    // Both games are installed, but only FGL was displayed on this card. The closing event counts
    // one owned tap and lists FGL alone.
    UserActivity::CreativesTapped("TBK", "TBK_Icon_A_256x256.png");
    UserActivity::CreativesTapped("FGL", "FGL_Image_A_1280x720.jpg");
    UserActivity::PromptStore("a");
    UserActivity::PromptStore("b");
    UserActivity::CloseInterstitial();
    const std::string closed = Take();
    // The file name is split at its last underscore: "FGL_Image_A_1280x720.jpg" gives the creative
    // FGL_Image_A and the format 1280x720.jpg. The two store prompts are joined as "a,b".
    for (const char* const told :
         {"campaign_name=a,b ", "close_reason=Play ", "creative_format=1280x720.jpg ", "list_creatives_displayed=FGL_Image_A ",
          "list_download_tapped=FGL ", "nb_icons_tapped_owned=1 ", "position_number_session=1 "})
        EXPECT_THAT(closed, HasSubstr(told));
    // The next one begins anew.
    UserActivity::CloseHub();
    EXPECT_THAT(Take(), testing::AllOf(HasSubstr("list_games_displayed=Unknown"), HasSubstr("list_creatives_tapped=NoTap")));
    // The count belongs to the session, so closing the card and the hub doesn't reset it.
    EXPECT_EQ(UserActivity::GetCurrentSessionInterstitialCount(), "1");
}

TEST_F(ActivityTest, TheDrawerTellsThreeTimes)
{
    DrawerUserActivity::AddTelemetry("entry_point", "LandingPage");
    DrawerUserActivity::OpenPNDrawer();
    // No icons have been told of yet, so the list reads NoApps and the count 0, while the owned
    // games come from the list of installed apps.
    EXPECT_EQ(Take(), "OpenPNDrawer: entry_point=LandingPage list_apps_owned=FGL,TBK list_icons_displayed=NoApps nb_apps_owned=2 "
                      "nb_icons_displayed=0 ");
    DrawerUserActivity::AddTelemetry("drawer_displayed", "true");
    DrawerUserActivity::AddTelemetry("list_icons_displayed", "CKB,FGL");
    DrawerUserActivity::AddTelemetry("nb_icons_displayed", "2");
    DrawerUserActivity::AddTelemetry("app_name", "FGL");
    DrawerUserActivity::IconTapped("CKB", "CKB_Icon.png");
    DrawerUserActivity::IconTapped("FGL", "FGL_Icon.png");
    DrawerUserActivity::AddDrawerAppTappedPosition("1");
    DrawerUserActivity::AddDrawerAppTappedPosition("2");
    DrawerUserActivity::OpenPNPromptDrawer();
    // FGL is among the installed apps, which makes app_currently_installed true.
    EXPECT_EQ(Take(), "OpenPNPromptDrawer: app_currently_installed=true app_name=FGL entry_point=LandingPage list_icons_displayed=CKB,FGL "
                      "nb_icons_displayed=2 ");
    DrawerUserActivity::ClosePNLandingPage();
    // Of the two icons tapped, only the later one, FGL, is listed and counted, whereas both
    // positions are kept.
    EXPECT_EQ(Take(), "CloseLandingPage: campaign_name=NoTap close_reason=Play connection_status=offline connection_type=No Connection "
                      "drawer_displayed=true duration=0 early_concept_response=N/A entry_point=LandingPage list_apps_owned=FGL,TBK "
                      "list_icons_displayed=CKB,FGL list_icons_tapped=FGL list_icons_tapped_details=FGL_Icon.png nb_apps_owned=2 "
                      "nb_icons_displayed=2 nb_icons_tapped=1 nb_icons_tapped_owned=1 position_game_tapped=1,2 ");
    // Without the drawer, whatever it could have shown doesn't count.
    DrawerUserActivity::AddTelemetry("list_icons_displayed", "CKB,FGL");
    // The close before has cleared drawer_displayed. With it unset, the list added above is
    // replaced by NoApps.
    DrawerUserActivity::ClosePNLandingPage();
    EXPECT_THAT(Take(), testing::AllOf(HasSubstr("drawer_displayed=false"), HasSubstr("list_icons_displayed=NoApps")));
}
}
