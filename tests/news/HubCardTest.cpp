/*
 * Plays a promotion card at the location "Swing" from its preparation to its end and checks that
 * the game is afterwards as it was before. BeginWith writes the hub's documents and then starts
 * the hub, so whatever else a test replaces has to be in place before it. Show prepares the card,
 * gives that some time and asks for it. The result comes back through OnAdResult and is counted in
 * m_Results, which ExpectOver reads together with the state of touches, back key and view.
 */
#include "ads/services/AdvertisementStatusHandler.h"
#include "audio/AudioManager.h"
#include "core/extensions/StringExtensions.h"
#include "core/touch/TouchManager.h"
#include "engine/audio/Mixer.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"
#include "engine/video/VideoPlayer.h"
#include "news/PemboNetworkService.h"
#include "news/catalogue/CachedDownloadRequest.h"
#include "news/hub/PemboNetworkHubAdService.h"
#include "news/hub/PemboNetworkHubMorePembo.h"
#include "news/hub/PemboNetworkHubWrapper.h"
#include "settings/SoundSwitches.h"
#include "tests/news/HubTest.h"
#include "ui/toolkit/PUIText.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace game
{
// Cards that come by themselves at "Swing", of the kind that a test wants.
class HubCardTest : public HubTest
{
protected:
    void BeginWith(const std::string& type, const std::string& more = "")
    {
        // The extra entries land inside the location's object right behind PaidFrequency, so they
        // have to bring their own leading comma, as in , "CloseButtonTimer": 3. Without it the
        // document is no JSON.
        ReplaceResource("Configs/PemboNetworkHub.json",
                        R"({"Enabled": true, "ShowExitGate": true, "Locations": [{"Location": "Swing", "Type": ")" + type +
                            R"(", "Enabled": true, "PaidFrequency": 1)" + more + "}]}");
        ReplaceResource(
            "Configs/PemboNetworkHubCampaign.json",
            R"({"Campaigns": {"All": {"Apps": ["FGL", "TBK"], "Locations": ["Swing", "HubButton"], "SuppressExitGateOnSuccess": false}}})");
        // Both documents lie there before the modules are started. BeginHub also sets m_Flow,
        // which the listener below needs.
        BeginHub();
        // The count isn't set back here. A test that begins several times and ends with ExpectOver
        // has to put it to zero itself, or the second round would end at two.
        AdvertisementHelper::OnAdResult().Add(m_Flow, [this] { ++m_Results; });
    }
    // True as soon as the card is there, false when the waiting ran out. The latter is no failure
    // by itself: the test without any game expects it.
    bool Show()
    {
        AdvertisementHelper::PreloadAdvertisement("Swing", true);
        // Time for the pictures or films to be fetched before the card is asked for.
        Run(20);
        AdvertisementHelper::ShowAdvertisement("Swing", 0, "", true);
        return RunUntil([] { return PemboNetworkHubMorePemboAdService::MorePemboIsShowing(); });
    }
    Ref<VideoPlayer> WaitForFilm()
    {
        // Needs a card that is already showing, so Show comes first.
        const Ref<VideoPlayer> film = m_World->Find("PemboNetworkHubMorePembo(Clone)")->GetBelow<VideoPlayer>();
        // It is opened on another thread.
        const auto isPlaying = [&]
        {
            // The steps of a test can pass far faster than the other thread works. The sleep gives
            // that thread real time between two looks.
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            return film->IsPlaying();
        };
        EXPECT_TRUE(RunUntil(isPlaying, 1000));
        return film;
    }
    // A packaged template, with something else in it.
    void Change(const std::string& name, std::string_view part, std::string_view with)
    {
        const std::string text = ReadFile(ResourceFolders().front() / (name + ".template"));
        // When the part is gone from the template, this leaves only Change and not the test. The
        // test goes on with the old template but counts as failed, and the name tells which
        // template it was.
        ASSERT_NE(text.find(part), text.npos) << name;
        ReplaceResource(name + ".template", ReplaceAll(text, part, with));
    }
    // The game goes on as if there had been no card.
    void ExpectOver()
    {
        Run(30);
        EXPECT_FALSE(PemboNetworkHubMorePemboAdService::MorePemboIsShowing());
        // Exactly one: a result that got lost is as wrong as one that was reported twice.
        EXPECT_EQ(m_Results, 1);
        EXPECT_TRUE(TouchManager::IsHandlingTouches());
        EXPECT_FALSE(AdvertisementHelper::IsAttemptingToShowAd());
        // Nothing may be left that still takes the back key for itself.
        EXPECT_FALSE(m_Flow->OnBackButtonPressed());
        EXPECT_EQ(ShownView(), ROOM);
    }

    // Results since BeginWith. Only the listener added there counts up.
    int m_Results = 0;
};

TEST_F(HubCardTest, APictureLeadsThroughTheGateToTheStore)
{
    BeginWith("Interstitial");
    ASSERT_TRUE(Show());
    // Counted when the card appears, before anything on it is tapped.
    EXPECT_EQ(PemboNetworkService::User()->UserTelemetry().TotalAdsSeen, 1);
    Tap("Keys/Download");
    AnswerGate();
    // The campaign strings together the prefix PN_RTK, the country tier TROW and the spending tier
    // P00 of somebody who has bought nothing, then the kind of creative and the place. TakeOpened
    // also empties the list, so the later check sees only what was opened after this.
    EXPECT_EQ(TakeOpened(),
              "https://store/store/apps/details?id=com.pembo.froggalosh&utm_campaign=PN_RTK_TROW_P00_Img_Int_Interstitial&utm_medium=Img&"
              "utm_source=HubInterstitial");
    EXPECT_TRUE(PemboNetworkHubMorePemboAdService::MorePemboIsShowing());
    // Each time anew.
    Tap("ImagePopup(Clone)/Picture");
    EXPECT_EQ(ShownView(), "AGE_GATE");
    // The back key closes what lies uppermost.
    Touch("key BACK");
    // Unlike Tap, Touch doesn't wait until the views have come to rest.
    Settle();
    EXPECT_EQ(ShownView(), ROOM);
    // Leaving the gate without an answer must not open the store.
    EXPECT_EQ(TakeOpened(), "");
    EXPECT_TRUE(PemboNetworkHubMorePemboAdService::MorePemboIsShowing());
    // The gate is gone, so the same key now reaches the card itself.
    Touch("key BACK");
    ExpectOver();
    // One card watched is one count, even though it was tapped twice.
    EXPECT_EQ(SaveManager::Instance()->Load("INTERSTITIAL_WATCHED_COUNT", 0), 1);
}

TEST_F(HubCardTest, WithoutAStoreItSaysSo)
{
    // Has to be set before BeginWith, since Begin writes the address into the settings from which
    // the network starts.
    m_Store = "";
    BeginWith("Interstitial");
    ASSERT_TRUE(Show());
    Tap("Keys/Download");
    AnswerGate();
    // The gate comes first all the same. Only behind it does the missing store show, as a dialog
    // instead of a page.
    ASSERT_EQ(ShownView(), "DIALOG_PROMPT");
    Touch("key BACK");
    Settle();
    EXPECT_EQ(ShownView(), ROOM);
    EXPECT_TRUE(PemboNetworkHubMorePemboAdService::MorePemboIsShowing());
    EXPECT_EQ(TakeOpened(), "");
    Tap("Card/Close");
    ExpectOver();
}

TEST_F(HubCardTest, EveryWayOutGivesTheGameBack)
{
    // The lambdas hold the test and not the flow, so m_Flow is looked up when they are called and
    // is the one of the current round.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"the close key", [this] { Tap("Card/Close"); }},
        {"the back key", [this] { m_Flow->OnAndroidBackButton(); }},
        {"no internet any more", [this] { GoOnline(false); }},
        {"the player leaves", [this] { m_World->SetPaused(true), m_World->SetPaused(false); }},
    };
    for (const auto& [way, leave] : ways)
    {
        SCOPED_TRACE(way);
        StartAnew();
        m_Results = 0;
        // The constructor of NetworkTest goes online once for the whole test, but one of the ways
        // ends offline.
        GoOnline();
        BeginWith("Interstitial");
        ASSERT_TRUE(Show());
        leave();
        ExpectOver();
    }
}

TEST_F(HubCardTest, AFilmCantBeClosedAtOnce)
{
    BeginWith("Video", R"(, "CloseButtonTimer": 3)");
    ASSERT_TRUE(Show());
    Run(40);
    // The timer of 3 still runs after 40 steps. It is over at the latest after 40 + 2 + 30 = 72,
    // when the key is tapped.
    EXPECT_FALSE(FindOnScreen("Card/Close"));
    // The back key is no shortcut past the timer: the card has to stay while the close key is
    // missing.
    m_Flow->OnAndroidBackButton();
    Run(2);
    EXPECT_TRUE(PemboNetworkHubMorePemboAdService::MorePemboIsShowing());
    Run(30);
    Tap("Card/Close");
    ExpectOver();
    // No camera may stay switched off once the film is gone, or a part of the game would not be
    // drawn.
    for (const Ref<Camera>& camera : Camera::All())
        EXPECT_TRUE(camera->IsEnabled());
}

TEST_F(HubCardTest, OnlyAFilmSilencesTheMusic)
{
    for (const char* const type : {"Interstitial", "Video"})
    {
        SCOPED_TRACE(type);
        StartAnew();
        GoOnline();
        // With a timer of 0 the film's close key can be tapped right away, so both kinds go
        // through the same steps.
        BeginWith(type, R"(, "CloseButtonTimer": 0)");
        const Ref<AudioManager> sounds = AudioManager::Instance();
        sounds->PlayMusic("RT_Main_Menu", false, 1);
        ASSERT_TRUE(Show());
        // Compared as string_view, since two const char* would only compare their addresses. The
        // picture leaves the music on, the film stops it.
        EXPECT_EQ(sounds->IsPlayingMusic(), type == std::string_view("Interstitial"));
        Tap("Card/Close");
        // After the film the music has to come back by itself; nobody calls PlayMusic again.
        EXPECT_TRUE(sounds->IsPlayingMusic());
    }
}

TEST_F(HubCardTest, AFilmIsSilentWithTheMusicAndWaitsBehindAnotherWindow)
{
    for (const bool isMusicOn : {true, false})
    {
        StartAnew();
        GoOnline();
        // A film with sound is then written to the local places of both games, as the card may
        // choose either of them. It has to lie there before Show prepares the card.
        BeginWith("Video");
        // Those of the package have no sound.
        for (const char* const film : {"FGL_Film_A_720.mp4", "TBK_Film_A_720.mp4"})
            WriteFile(*CachedDownloadRequest::ToLocalUri(URIExtensions::BuildAssetURI(film)),
                      ReadFile(PackagedFile("Videos/PemboSplashScreen.webm")));
        SoundSwitches::SetMusicEnabled(isMusicOn);
        ASSERT_TRUE(Show());
        const Ref<VideoPlayer> film = WaitForFilm();
        // The highest sample so far. Pure silence leaves it at 0, which is what is expected with
        // the music off.
        float loudest = 0;
        Mixer::Current().m_Record = [&](std::span<const float> samples) { loudest = std::max(loudest, std::ranges::max(samples)); };
        Run(100);
        EXPECT_EQ(loudest > 0, isMusicOn);
        // The recorder holds a reference to loudest, which ends with this round of the loop, so it
        // has to be taken out before that.
        Mixer::Current().m_Record = {};
        // Losing the focus only halts the film. A pause of the whole game, as in
        // EveryWayOutGivesTheGameBack, closes the card.
        m_World->SetFocused(false);
        EXPECT_FALSE(film->IsPlaying());
        m_World->SetFocused(true);
        EXPECT_TRUE(film->IsPlaying());
    }
}

TEST_F(HubCardTest, AFilmGoesOnAfterAVisitToTheStore)
{
    BeginWith("Video", R"(, "CloseButtonTimer": 0)");
    ASSERT_TRUE(Show());
    const Ref<VideoPlayer> film = WaitForFilm();
    Tap("VideoPopupTrigger(Clone)/Film");
    // The gate lies over the film, which waits as soon as it opens.
    EXPECT_FALSE(film->IsPlaying());
    AnswerGate();
    // Stands for the store coming to the front. The gate is already closed here, so from now on
    // only the missing focus holds the film back.
    m_World->SetFocused(false);
    Run(5);
    EXPECT_FALSE(film->IsPlaying());
    m_World->SetFocused(true);
    Run(5);
    EXPECT_TRUE(film->IsPlaying());
}

TEST_F(HubCardTest, AGameWithoutItsPictureGivesWayToTheNextOne)
{
    // No picture can be had for FGL, while that of TBK is packaged. Whichever game is tried first,
    // the card has to end up with TBK, whose StoreKey cake then appears as the id.
    ReplaceResource("Configs/PemboNetworkCreatives.json", R"({"Creatives": {
        "FGL": {"StoreKey": "frog", "IconURI": [{"URI": "FGL_Icon_A_256x256.png"}], "ImageURI": [{"URI": "nowhere.png"}]},
        "TBK": {"StoreKey": "cake", "IconURI": [{"URI": "TBK_Icon_A_256x256.png"}], "ImageURI": [{"URI": "TBK_Image_A_1280x720.jpg"}]}}})");
    BeginWith("Interstitial");
    ASSERT_TRUE(Show());
    Tap("ImagePopup(Clone)/Picture");
    AnswerGate();
    EXPECT_THAT(TakeOpened(), HasSubstr("id=cake"));
}

TEST_F(HubCardTest, AGameThatIsOnlyThoughtAboutAsksTheChild)
{
    ReplaceResource("Configs/PemboNetworkCreatives.json", R"({"Creatives": {"FGL": {"StoreKey": "frog", "CheckUserInterest": true,
        "IconURI": [{"URI": "FGL_Icon_A_256x256.png"}], "VideoURI": [{"URI": "FGL_Film_A_720.mp4"}]}}})");
    BeginWith("Video", R"(, "CloseButtonTimer": 0)");
    ASSERT_TRUE(Show());
    const Ref<VideoPlayer> film = WaitForFilm();
    Tap("VideoPopupTrigger(Clone)/Film");
    // For such a game the question takes the place of the age gate, and no store is opened at the
    // end.
    ASSERT_EQ(ShownView(), "USER_INTEREST");
    EXPECT_FALSE(film->IsPlaying());
    Tap("Buttons/Yes");
    // Reads the text afresh at each call, so the answers to Yes and to No can be compared.
    const auto thanks = [this] { return m_World->Find("Thanks")->GetBelow<PUIText>()->GetText(); };
    const std::string first = thanks();
    Tap("Buttons/No");
    EXPECT_NE(thanks(), first) << "a child may change its mind";
    // Nothing is tapped to close the question; it goes away by itself after an answer.
    ASSERT_TRUE(RunUntil([] { return ShownView() == ROOM; }));
    Settle();
    EXPECT_TRUE(film->IsPlaying());
    EXPECT_EQ(TakeOpened(), "");
    Tap("Card/Close");
    ExpectOver();
}

TEST_F(HubCardTest, WhatIsPreparedCanBeShownWhateverBecomesOfItsFile)
{
    ReplaceResource("Configs/PemboNetworkCreatives.json", R"({"Creatives": {"FGL": {"StoreKey": "frog",
        "IconURI": [{"URI": "FGL_Icon_A_256x256.png"}], "ImageURI": [{"URI": "far.png"}]}}})");
    // The answering lambda refers to this variable, so changing it later turns the server's answer
    // from 200 to 404.
    bool isThere = true;
    Http::AnswerWith([&](const sHttpRequest&)
                     { return isThere ? sHttpAnswer{.m_Status = 200, .m_Body = SmallPicture()} : sHttpAnswer{.m_Status = 404}; });
    BeginWith("Interstitial");
    AdvertisementHelper::PreloadAdvertisement("Swing", true);
    Run(20);
    isThere = false;
    // Now neither the server nor the disk has the picture. Only what was loaded during the
    // preparation can still be shown.
    DeleteFile(DataFolder() / "Creatives/prod/far.png");
    // Show can't be used here, since it would prepare the card a second time, now without a
    // picture.
    AdvertisementHelper::ShowAdvertisement("Swing", 0, "", true);
    ASSERT_TRUE(RunUntil([] { return PemboNetworkHubMorePemboAdService::MorePemboIsShowing(); }));
    Run(20);
    Tap("Card/Close");
    ExpectOver();
}

// Upright screens have cards of their own. Such ones lie here on a screen like any other.
TEST_F(HubCardTest, OnUprightCardsANameLeadsToItsGameToo)
{
    struct sCase
    {
        std::string m_Type, m_Section, m_View, m_Upright;
        float m_Room;
    };
    const std::string card = "Prefabs/Hub/Landscape/_4x3/PemboNetworkHubMorePembo";
    for (const auto& [type, section, view, upright, room] :
         {sCase{"Interstitial", "ImagePopup", "MorePemboImagePopupView", "MorePemboPortraitImagePopupView", -308},
          sCase{"Video", "VideoPopupTrigger", "MorePemboVideoTriggerView", "MorePemboPortraitVideoView", -268}})
    {
        SCOPED_TRACE(type);
        StartAnew();
        m_Results = 0;
        GoOnline();
        // Gives the layout a container that knows the header, too. Like the two changes below, it
        // has to be made before BeginWith.
        Change(
            card, R"("name": "Layout", "components": [)",
            R"("name": "Layout", "components": [{ "type": "UIContentContainer", "m_PanelTransform": ".", "m_BlurbTransform": "../Header" }, )");
        // The logo of the package ignores touches. Here it takes them and becomes a button, so
        // that it can be tapped further down.
        Change("Prefabs/Hub/GameKeys", R"("m_PreservesAspect": true, "m_TakesTouches": false })",
               R"("m_PreservesAspect": true }, { "type": "PUIButton" })");
        Change("Prefabs/Layouts/Landscape/_4x3/" + section, view, upright);
        BeginWith(type, R"(, "CloseButtonTimer": 0)");
        ASSERT_TRUE(Show());
        const Ref<SceneObject> layout = m_World->Find("PemboNetworkHubMorePembo(Clone)")->Child("Canvas")->Child("Card")->Child("Layout");
        // The container sets the heights of both: for the picture -308 for the layout and 80 - 308
        // = -228 for the header, for the film -268 and -188.
        EXPECT_EQ(layout->Get<RectTransform>()->SizeDelta().y, room);
        EXPECT_EQ(layout->Parent()->Child("Header")->Get<RectTransform>()->SizeDelta().y, 80 + room);
        Tap("Logo/Face/Picture");
        AnswerGate();
        EXPECT_THAT(TakeOpened(), HasSubstr("id=com.pembo.froggalosh"));
        m_Flow->OnAndroidBackButton();
        ExpectOver();
    }
}

TEST_F(HubCardTest, WithoutAnyGameNothingIsShownAndTheGameGoesOn)
{
    ReplaceResource("Configs/PemboNetworkCreatives.json", R"({"Creatives": {}})");
    BeginWith("Interstitial");
    // Show waits in vain until its time is up.
    EXPECT_FALSE(Show());
    // A result has to come even without a card, because the game waits for it before it goes on.
    ASSERT_TRUE(RunUntil([this] { return m_Results == 1; }, 800));
    ExpectOver();
}
}
