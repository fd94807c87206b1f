/*
 * Checks by which rules the advertisement helper shows something, refuses, waits or gives up, with
 * a service that follows a plan. Typically a test sets saves, calls Begin() with the members that
 * differ from the plain documents, asks for an advertisement at "Swing" and compares the words in
 * m_Results. Time passes through Run() and Show(), so a limit can be tested just before and just
 * after it by counting frames. What a service reads from the saves when it starts has to be there
 * before it is registered.
 */
#include "ads/PlayTimeTracker.h"
#include "ads/services/TimedAdService.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/net/Network.h"
#include "persistence/dataserver/DataServerClientLocale.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/UserPreferences.h"
#include "persistence/time/ValidatedTime.h"
#include "telemetry/PemboTelemetry.h"
#include "tests/ads/AdsTest.h"
#include "ui/flow/FlowManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace game
{
using AdvertisementHelperTest = AdsTest;

TEST_F(AdvertisementHelperTest, AnAdvertisementIsShownAndTheNextHasItsTurn)
{
    EXPECT_FALSE(AdvertisementHelper::Initialized());
    EXPECT_EQ(Show(), "failure result") << "nobody has said yet that there are any";
    Begin();
    EXPECT_TRUE(AdvertisementHelper::Initialized());
    EXPECT_EQ(Show(), "success result");
    EXPECT_THAT(*TestAds::s_Shown, ElementsAre("Swing"));
    EXPECT_EQ(AdvertisementHelper::LastServedService(), "TESTADS");
    EXPECT_TRUE(IsFree());

    // Two at once: one after the other.
    m_Results.clear();
    AdvertisementHelper::ShowAdvertisement("Swing");
    AdvertisementHelper::ShowAdvertisement("Swing");
    // 200 frames are ten seconds, enough for two shows of two seconds each.
    Run(200);
    EXPECT_EQ(m_Results, "success result success result");
    EXPECT_EQ(TestAds::s_Shown->size(), 3u);

    // Who asks again when he hears of a refusal is heard.
    Network::SetConnection(eNetwork::NONE);
    Run(30);
    // It is called from inside the first refusal, brings the network back and asks again. It is
    // removed right afterwards, or each later failure would ask once more.
    const EventToken token = AdvertisementHelper::OnAdFailure().Add(SaveManager::Instance(),
                                                                    []
                                                                    {
                                                                        Network::SetConnection(eNetwork::LOCAL);
                                                                        AdvertisementHelper::ShowAdvertisement("Swing", 0, "", true);
                                                                    });
    m_Results.clear();
    AdvertisementHelper::ShowAdvertisement("Swing");
    AdvertisementHelper::OnAdFailure().Remove(token);
    Run(200);
    EXPECT_THAT(m_Results, HasSubstr("failure result"));
    EXPECT_TRUE(IsFree());
}

// One rule and what it takes to break it. The three tables change the documents that Begin()
// writes; a row that leaves them empty keeps the plain ones, with which an advertisement would be
// shown.
struct sRefusal
{
    const char* m_Reason;
    Hashtable m_Helper, m_Service, m_Entry;
    // Before the service comes, and when it is ready.
    std::function<void()> m_Before, m_After;
};

// Each rule refuses by its own name, which developers see, and the child plays on at once.
TEST_F(AdvertisementHelperTest, EveryRuleRefusesByItsName)
{
    const auto save = [](const char* key, auto value) { return [=] { SaveManager::Instance()->Save(key, value); }; };
    // A timer between advertisements needs one that was shown, so these rows begin with a success.
    const auto show = [this] { EXPECT_EQ(Show(), "success result"); };
    const Hashtable rule{{"LocationsCheckedForCondition", std::vector<std::string>{"DEFAULT"}},
                         {"SkipDisplayForTheseLocations", std::vector<std::string>{"Swing"}},
                         {"ServicesToCheck", std::vector<std::string>()}};
    // Some values sit right at the limit: 19 minutes played where 20 are needed, 3 shown where 3
    // are allowed. The prefix fails because the loop asks with "Morning" and the row wants
    // "Evening".
    const sRefusal REFUSALS[] = {
        {"ADVERTISEMENT_DISABLED", {}, {{"Enabled", false}}, {}, {}, {}},
        {"FIRST_LAUNCH_CHECK_FAILED", {}, {}, {}, save("TESTADS_FirstLaunch", true), {}},
        {"SHOW_MINUTES_BEFORE_FIRST_AD_FAILED", {}, {{"MinutesBeforeFirstAd", 20}}, {}, save("TotalPlayTime", 19), {}},
        {"SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED", {}, {{"SecondsBeforeFirstAdForSession", 60}}, {}, {}, {}},
        {"GLOBAL_TIMER_FAILED", {{"CooldownIntervals", Hashtable{{"0", 60}}}}, {}, {}, {}, show},
        {"NO_ADS_IN_LOCATION_ENABLED", {}, {}, {{"Enabled", false}}, {}, {}},
        {"MAX_ADS_SHOWN_TODAY", {}, {}, {{"Type", "Reward"}, {"MaxAdsPerDay", 3}}, save("AdsShownTodayCount", 3), {}},
        {"LOCATION_PREFIX_UNDEFINED", {}, {}, {{"LocationPrefix", "Evening"}}, {}, {}},
        {"PROMO_TOGGLE_DISABLED", {{"CanToggleAdvertisement", true}}, {}, {}, {}, save("AdvertisementPromoKey", false)},
        {"CONDITIONAL_LOCATION_SHOWN", {{"ConditionalLocations", ArrayList{rule}}}, {}, {}, {}, {}},
        {"FREQUENCY_CHECK_FAILED", {}, {}, {{"PaidFrequency", 0}}, {}, {}},
        {"AD_TIMER_FAILED", {}, {}, {{"SecondsBetweenInterstitials", 60}}, {}, show},
        {"REQUIRED_KEY_CHECK_FAILED", {}, {}, {{"RequiredKeys", Hashtable{{"FTUX_COMPLETED", true}}}}, save("FTUX_COMPLETED", false), {}},
        {"nothing is ready", {}, {}, {}, {}, [] { *TestAds::s_IsReady = false; }},
        {"no grown-up has agreed", {}, {}, {}, {}, [] { AdvertisementHelper::CanShowAdvertisements() = [] { return false; }; }},
        {"advertisements are off", {{"Enabled", false}}, {}, {}, {}, {}},
        {"nothing is shown there", {{"ListOfDisabledLocations", std::vector<std::string>{"Swing"}}}, {}, {}, {}, {}},
        {"there is no service", {{"ListOfAdServices", ArrayList()}}, {}, {}, {}, {}},
        {"offline", {}, {}, {}, {}, [] { Network::SetConnection(eNetwork::NONE); }},
    };
    for (const sRefusal& refusal : REFUSALS)
    {
        SCOPED_TRACE(refusal.m_Reason);
        // Each row gets a new run, so that no save or timer of the row before is the reason for
        // its refusal. SetUpRun() has to follow, since what the constructor had set up belonged to
        // the earlier run.
        StartAnew();
        WriteFile(DataRoot() / "shared/.PemboGameFiles/internaldevice.json", "{}");
        SetUpRun();
        if (refusal.m_Before)
            refusal.m_Before();
        Begin(refusal.m_Helper, refusal.m_Service, refusal.m_Entry);
        if (refusal.m_After)
            refusal.m_After();
        Run(30);
        // Rows that have shown one first may have left lines here and an entry in s_Shown. So the
        // console is emptied and the count taken just before the request that is to be refused.
        AdvertisementConsole::ClearConsole();
        const std::size_t shown = TestAds::s_Shown->size();
        m_Results.clear();
        AdvertisementHelper::ShowAdvertisement("Swing", 0, "Morning");
        // No frame runs in between: the refusal has to be complete when the call returns.
        EXPECT_EQ(m_Results, "failure result");
        EXPECT_TRUE(IsFree());
        EXPECT_EQ(TestAds::s_Shown->size(), shown);
        EXPECT_THAT(ConsoleLines(), testing::Contains(testing::EndsWith(std::string(": ") + refusal.m_Reason)));
    }
}

TEST_F(AdvertisementHelperTest, TooSoonAfterTheLastOneNothingComes)
{
    Begin({{"CooldownIntervals", Hashtable{{"0", 60}}}});
    EXPECT_EQ(Show(), "success result");
    EXPECT_EQ(Show(), "failure result");
    // 11 steps of 5.9 seconds are 64.9, just past the cooldown of 60.
    Run(11, 5.9f);
    EXPECT_EQ(Show(), "success result");
}

TEST_F(AdvertisementHelperTest, AServiceThatFailsOrNeverAnswersHoldsNobodyUp)
{
    Begin();
    *TestAds::s_Plan = eAdPlan::FAIL;
    EXPECT_EQ(Show("Swing", 1), "failure result");
    *TestAds::s_Plan = eAdPlan::SILENCE;
    // Nine seconds here and two more with the 40 frames below: one look before the limit of ten
    // and one after it.
    EXPECT_EQ(Show("Swing", 9), "") << "it has ten seconds";
    EXPECT_TRUE(AdvertisementHelper::IsAttemptingToShowAd());
    Run(40);
    EXPECT_EQ(m_Results, "failure result");
    EXPECT_TRUE(IsFree());

    // Nothing is ready, and nothing can be made ready.
    *TestAds::s_IsReady = false;
    // The plan is still SILENCE, yet the answer comes within two frames, because a service that
    // has nothing ready isn't waited for.
    EXPECT_EQ(Show("Swing", 0.1f), "failure result");
    *TestAds::s_Plan = eAdPlan::FAIL;
    std::string preloads;
    AdvertisementHelper::OnPreloadResult().Add(SaveManager::Instance(), [&](bool isReady, const std::string& location)
                                               { preloads += location + (isReady ? " ready " : " failed "); });
    AdvertisementHelper::PreloadAdvertisement("Swing");
    Run(20);
    EXPECT_EQ(preloads, "Swing failed ");
    *TestAds::s_Plan = eAdPlan::SHOW;
    AdvertisementHelper::PreloadAdvertisement("Swing");
    Run(20);
    EXPECT_EQ(preloads, "Swing failed Swing ready ");
    EXPECT_TRUE(IsFree());

    // Some only report it.
    *TestAds::s_IsReady = false;
    *TestAds::s_Plan = eAdPlan::SILENCE;
    preloads.clear();
    AdvertisementHelper::PreloadAdvertisement("Swing");
    Run(20);
    EXPECT_EQ(preloads, "");
    // The report is enough: s_IsReady is still false, and the handler has said nothing by itself.
    AdvertisementHelper::GetAdServiceFromName("TESTADS")->Listener().SendServiceStatus(
        AdStatusListener::eAdvertisementServiceStatus::AD_CACHE_SUCCESS);
    Run(20);
    EXPECT_EQ(preloads, "Swing ready ");
    EXPECT_TRUE(IsFree());
}

TEST_F(AdvertisementHelperTest, WhatEndsAfterAResetIsNobodysAnyMore)
{
    Begin();
    AdvertisementHelper::ShowAdvertisement("Swing");
    // Half a second, so the advertisement is still running when the reset comes. The 100 frames
    // later on are five seconds, well past its end.
    Run(10);
    AdvertisementHelper::ResetAll();
    EXPECT_TRUE(IsFree());
    m_Results.clear();
    Run(100);
    EXPECT_EQ(m_Results, "");
    ChangeHelper({});
    EXPECT_EQ(Show(), "success result");
}

// Neither has the next service, once the first one has given up.
TEST_F(AdvertisementHelperTest, AnotherScreenHasNothingToDoWithIt)
{
    Begin({{"ListOfAdServices", std::vector<std::string>{"TestAds", "Others"}}});
    // Saved before the service is registered, or this would count as its first run, in which it
    // shows nothing.
    SaveManager::Instance()->Save("OTHERS_FirstLaunch", false);
    AdWrapper::RegisterService<TestAds>("OTHERS");
    Run(50);
    *TestAds::s_Plan = eAdPlan::SILENCE;
    AdvertisementHelper::ShowAdvertisement("Swing");
    AdvertisementHelper::ShowAdvertisement("Swing");
    Run(2);
    // One request is with the silent service and the other waits behind it when the screen
    // changes. Although the plan is SHOW from now on, 250 frames, or 12.5 seconds, bring two
    // failures and nothing shown.
    FlowManager::Instance()->TriggerAction("GO_TO_GARDEN");
    *TestAds::s_Plan = eAdPlan::SHOW;
    Run(250);
    EXPECT_EQ(m_Results, "failure result failure result");
    EXPECT_TRUE(TestAds::s_Shown->empty());
}

TEST_F(AdvertisementHelperTest, ServicesTakeTurnsAndTheLastOneNeverBeginsAgain)
{
    Begin({{"PriorityType", "cycle"}, {"ListOfAdServices", std::vector<std::string>{"TestAds", "Nobody", "Others"}}});
    SaveManager::Instance()->Save("OTHERS_FirstLaunch", false);
    AdWrapper::RegisterService<TestAds>("OTHERS");
    Run(50);
    EXPECT_EQ(Show(), "success result");
    EXPECT_EQ(AdvertisementHelper::LastServedService(), "TESTADS");
    // The index moves on by one with each show, whoever has served it: from 0 to 1, then to 2,
    // then around to 0, as the list has three names. The absent "Nobody" keeps its place in it.
    EXPECT_EQ(AdvertisementHelper::GetAdServiceIndex(), 1);
    // "Nobody" would begin, and isn't there.
    EXPECT_EQ(Show(), "success result");
    EXPECT_EQ(AdvertisementHelper::LastServedService(), "OTHERS");
    // "OTHERS" would begin, and was the last.
    EXPECT_EQ(Show(), "success result");
    EXPECT_EQ(AdvertisementHelper::LastServedService(), "TESTADS");
    EXPECT_EQ(AdvertisementHelper::GetAdServiceIndex(), 0);
}

TEST_F(AdvertisementHelperTest, RewardsAreCountedByTheDay)
{
    Begin({}, {}, {{"Type", "Reward"}, {"MaxAdsPerDay", 2}});
    EXPECT_EQ(Show(), "success result");
    EXPECT_EQ(Show(), "success result");
    EXPECT_EQ(Show(), "failure result");
    // 23 hours later the count still holds; two more make 25, and it begins anew.
    ValidatedTime::SetUtcTime(ValidatedTime::UtcTime() + std::chrono::hours(23));
    EXPECT_EQ(Show(), "failure result");
    ValidatedTime::SetUtcTime(ValidatedTime::UtcTime() + std::chrono::hours(2));
    EXPECT_EQ(Show(), "success result");
}

TEST_F(AdvertisementHelperTest, AnotherCountryAndAnotherAgeCountAtOnce)
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    saves->Save("_LastCountryInitialized", "CA");
    saves->Save("BIRTHYEAR", 1990);
    Begin({{"AdulthoodAge", 18}});
    // 1990 makes 34, which is above 18. UNDERAGE is loaded with true as its default, so false
    // proves that the answer was saved.
    EXPECT_FALSE(AdvertisementHelper::IsUnderage());
    EXPECT_FALSE(saves->Load("UNDERAGE", true));
    // Nobody knows where the device is: all stays.
    AdvertisementHelper::CheckCountryChange("XX");
    EXPECT_TRUE(saves->ContainsKey("BIRTHYEAR"));
    // CA was the last country, so US is a change and the birth year goes. The second call with US
    // finds no change and keeps the new year.
    AdvertisementHelper::CheckCountryChange("US");
    EXPECT_FALSE(saves->ContainsKey("BIRTHYEAR"));
    EXPECT_TRUE(AdvertisementHelper::IsUnderage()) << "so is everybody whose age isn't known";
    // The parents are asked once in the new country, not at every answer.
    saves->Save("BIRTHYEAR", 2010);
    AdvertisementHelper::CheckCountryChange("US");
    EXPECT_EQ(saves->Load("BIRTHYEAR", 0), 2010);
    EXPECT_TRUE(AdvertisementHelper::IsUnderage()) << "it is 2024";
    // 2010 makes 14: too young where the limit is 18, old enough where it is 14. Reaching the
    // limit counts as grown up.
    ChangeHelper({{"AdulthoodAge", 14}});
    EXPECT_FALSE(AdvertisementHelper::IsUnderage());
}

// The first event of a run has asked it already.
TEST_F(AdvertisementHelperTest, AFamilyThatHasMovedIsNoticedAlsoWhenTheServerAnswersBeforeTheStart)
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    saves->Save("_LastCountryInitialized", "CA");
    saves->Save("BIRTHYEAR", 1990);
    // Begin() isn't called here, so the saved country has to be compared although the helper
    // hasn't been initialized.
    AdvertisementHelper::CheckCountryChange("US");
    EXPECT_FALSE(saves->ContainsKey("BIRTHYEAR"));
}

TEST_F(AdvertisementHelperTest, ParentsAreWarnedAsTheOwnerSaysAndAskedWhereTheyLive)
{
    Begin({{"AdvertisementWarningEnabled", true},
           {"AdvertisementWarningFrequency", 3},
           {"FilterActions", Hashtable{{"EnabledMixedAudienceAgeGate", Hashtable{{"Countries", std::vector<std::string>{"US"}}}},
                                       {"DisabledMixedAudienceAgeGate", Hashtable{{"Countries", std::vector<std::string>{"US"}}}}}}});
    EXPECT_TRUE(AdvertisementHelper::ShouldShowAdvertisementWarning()) << "before the menu it comes each time";
    *TestAds::s_Plan = eAdPlan::SILENCE;
    SaveManager::Instance()->Save("Swing", 4);
    // The saved four become five with this attempt. The next would be the sixth, and six is a
    // multiple of the frequency, three.
    AdvertisementHelper::ShowAdvertisement("Swing");
    EXPECT_TRUE(AdvertisementHelper::ShouldShowAdvertisementWarning()) << "the sixth attempt there";
    EXPECT_FALSE(AdvertisementHelper::ShouldShowAdvertisementWarning());
    EXPECT_FALSE(AdvertisementHelper::IsAdvertisementMixedAudienceGateEnabledByCountry());
    // FilterActions isn't given again, so its lists are gone. The warning stays away because it
    // may come once and has been given above.
    ChangeHelper({{"AdvertisementWarningEnabled", true}, {"AdvertisementWarningShowOnce", true}});
    EXPECT_TRUE(AdvertisementHelper::IsAdvertisementMixedAudienceGateEnabledByCountry()) << "no list: everywhere";
    EXPECT_FALSE(AdvertisementHelper::ShouldShowAdvertisementWarning());
}

TEST_F(AdvertisementHelperTest, MinutesOfPlayAreCountedAlsoInPauses)
{
    PlayTimeTracker::Instance()->StartTimer();
    // 150 seconds are two whole minutes; the half minute left over isn't counted.
    Run(150, 1);
    EXPECT_EQ(SaveManager::Instance()->Load("TotalPlayTime", 0), 2);
}

TEST_F(AdvertisementHelperTest, SomeTimeAfterOneTheNextIsPrepared)
{
    Begin({{"BaseTimedAdCooldown", 120}}, {}, {{"Location", "TimedAd"}});
    int ready = 0;
    TimedAdService::Instance()->TimedAdReady.Add(SaveManager::Instance(), [&](const std::string&) { ++ready; });
    EXPECT_EQ(Show("TimedAd"), "success result");
    // 1150 steps of 0.1 are 115 seconds, short of the 120; the 100 steps after them make 125.
    Run(1150, 0.1f);
    EXPECT_EQ(ready, 0);
    Run(100, 0.1f);
    EXPECT_EQ(ready, 1);
}

// An event of the game may bring an advertisement, an event of the advertisements none.
TEST_F(AdvertisementHelperTest, EventsCanBringOne)
{
    Begin({{"ListOfEnabledTelemetryLocations", std::vector<std::string>{"Swing", "StartAd"}}});
    PemboTelemetry::Listener() = &AdvertisementHelper::ShowTelemetryInterstitial;
    // "Slide" isn't in the list. "StartAd" is, but it is an event of the advertisements
    // themselves, so of the three "Swing" alone brings one.
    for (const char* const event : {"Slide", "Swing", "StartAd"})
        PemboTelemetry::LogEvent(event);
    Run(100);
    EXPECT_EQ(m_Results, "success result");
    // The counter of an event has a prefix of its own, apart from the bare name under which a
    // place is counted.
    EXPECT_EQ(SaveManager::Instance()->Load("LogEvent.Swing", 0), 1);
    EXPECT_FALSE(SaveManager::Instance()->ContainsKey("Swing")) << "others may keep something under the name of an event";
}
}
