#include "ads/telemetry/RewardAdsTelemetry.h"
#include "core/json/PemboJson.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/DeviceCalls.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Http.h"
#include "engine/net/Uri.h"
#include "news/PemboNetworkService.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/PemboTelemetryWrapperConfiguration.h"
#include "telemetry/collector/InstallAttributionService.h"
#include "telemetry/player/PemboNetworkTelemetry.h"
#include "telemetry/player/SearchAdAttributionDetailsListener.h"
#include "telemetry/referrer/GooglePlayTelemetry.h"
#include "tests/news/NetworkTest.h"
#include "tests/support/RecordedTelemetry.h"

#include <gmock/gmock.h>

namespace game
{
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// How the game came onto the device, and what is told of the player.
class NetworkTelemetryTest : public NetworkTest
{
protected:
    // With these settings, or the packaged ones.
    explicit NetworkTelemetryTest(const std::string& settings = "")
    {
        // Settings have to be replaced before the service and the managers below are made, or
        // these could start with the packaged ones.
        if (!settings.empty())
            ReplaceResource("Initialization/Settings/PemboTelemetryWrapper.asset", settings);
        m_Telemetry = TelemetryServiceManager::CreateService<RecordedTelemetry>();
        ValidatedTime::PrewarmInstance();
        SaveManager::PrewarmInstance();
        // Whatever was logged while setting up is dropped, so tests begin with no events.
        m_Telemetry->m_Events.clear();
    }
    // Each test may leave behind messages about the time server and no others; an empty log passes
    // as well. A test that causes another error has to take it out itself.
    ~NetworkTelemetryTest() override { EXPECT_THAT(TakeLogged(), testing::Each(HasSubstr("The time server can't be found"))); }

    // The parameters of the last event of this name.
    TelemetryParameters Last(std::string_view name) const
    {
        // Runs from the newest event to the oldest. The index is unsigned, so it is compared
        // before it is lowered: with three events it visits 2, 1, 0 and stops. Without a match the
        // result is empty, which tests use to say that the event was never logged.
        for (std::size_t i = m_Telemetry->m_Events.size(); i-- > 0;)
            if (m_Telemetry->m_Events[i].EventName() == name)
                return m_Telemetry->m_Events[i].GetParameters();
        return {};
    }

    std::shared_ptr<RecordedTelemetry> m_Telemetry;
};

TEST_F(NetworkTelemetryTest, AFirstInstallAndItsLaunchAreTold)
{
    StartNetwork();
    EXPECT_EQ(Last("FirstInstall"), (TelemetryParameters{{"projectID", "RTK"},
                                                         {"pemboID", PemboTelemetry::PLAYER},
                                                         {"icloud_enabled", "False"},
                                                         {"total_nb_install", "1"},
                                                         {"reinstall", "false"},
                                                         {"install_date", "2024-05-14"},
                                                         {"connection_status", "online"},
                                                         {"connection_type", "wifi"}}));
    EXPECT_EQ(Last("Launch").size(), 0u);
    // The launch is logged only during the frames that follow, so it already says offline, while
    // the install before it said online.
    Network::SetConnection(eNetwork::NONE);
    Run(50);
    EXPECT_EQ(Last("Launch"), (TelemetryParameters{{"projectID", "RTK"},
                                                   {"pemboID", PemboTelemetry::PLAYER},
                                                   {"initial_launch_date", "2024-05-14"},
                                                   {"total_nb_install", "1"},
                                                   {"total_nb_launch", "1"},
                                                   {"launch_from_first_install", "true"},
                                                   {"launch_from_reinstall", "false"},
                                                   {"connection_status", "offline"},
                                                   {"connection_type", "No Connection"}}));
    // PLAYER is a placeholder; the real user id must not turn up in any property.
    for (const auto& [name, value] : m_Telemetry->m_Properties)
        EXPECT_NE(value, PemboNetworkService::GetUserID()) << name << " tells what opens the account";
}

TEST_F(NetworkTelemetryTest, APlayerWhoWasHereBeforeInstallsAgain)
{
    // A record with one install and nine launches is there before the network starts. That makes
    // this a reinstall, and the launch is number ten.
    SaveManager::Instance()->Save(PemboNetworkUser::PEMBO_NETWORK_TELEMETRY_SAVE_KEY, R"({"TotalNbInstall": 1, "TotalNbLaunch": 9})");
    StartNetwork();
    EXPECT_EQ(Last("Reinstall")["reinstall"], "true");
    Run(50);
    EXPECT_EQ(Last("Launch")["launch_from_reinstall"] + Last("Launch")["total_nb_launch"], "true10");
}

TEST_F(NetworkTelemetryTest, TheDeviceIsDescribed)
{
    sDeviceFacts& device = DeviceFacts();
    device.m_Megabytes = 2048;
    device.m_Battery = 1;
    device.m_BatteryState = "Charging";
    std::string output = "Speakers";
    // The lambda holds output by reference, so changing the variable below changes what the device
    // answers without setting the call again.
    DeviceCalls::Set("com.NativeUtilities.Utils.Utils", "GetDeviceAudioSource", [&](const DeviceArguments&) { return Value(output); });
    PemboNetworkTelemetry::SetHardwareInfoProperties();
    const auto value = [&](const std::string& key) { return m_Telemetry->m_Properties["DEVICE_" + key]; };
    EXPECT_EQ(value("RAM"), "2048");
    // A full battery is called "Full" even while the device says "Charging", and "Speakers" are
    // told as "Device".
    EXPECT_EQ(value("BATTERY_STATE") + value("BATTERY_LEVEL"), "Full100%");
    EXPECT_EQ(value("VOLUME_SOURCE") + value("VOLUME_LEVEL"), "Device100%");
    EXPECT_THAT(value("TIMEZONE"), testing::MatchesRegex("UTC-?[0-9]+:[0-9]+:00"));
    EXPECT_THAT(value("REMAINING_STORAGE"), testing::MatchesRegex("[0-9]+%"));
    EXPECT_EQ(value("ASPECTRATIO"), "16:9");
    // With a total space of 0 there is nothing to take a share of, and the second description
    // below still has to get to its end.
    DeviceCalls::Set("com.NativeUtilities.Utils.Utils", "GetTotalDeviceSpace",
                     [](const DeviceArguments&) { return Value(std::int64_t(0)); });
    // A level of -1 is told as "NoBattery" and 0 megabytes as "Unknown", not as numbers.
    device.m_Battery = -1;
    device.m_Megabytes = 0;
    // Some names are translated, an empty one becomes "Unknown", and one without a translation,
    // such as "Hdmi", passes unchanged.
    for (const auto& [name, entry] :
         {std::pair("", "Unknown"), {"BluetoothA2dp", "Bluetooth"}, {"Headphones", "Headphone"}, {"Hdmi", "Hdmi"}})
    {
        output = name;
        EXPECT_EQ(PemboNetworkTelemetry::GetAudioOutputEntry(), entry);
    }
    PemboNetworkTelemetry::SetHardwareInfoProperties();
    EXPECT_EQ(value("RAM") + value("BATTERY_LEVEL"), "UnknownNoBattery");
}

TEST_F(NetworkTelemetryTest, OnlyALongAbsenceCountsAsAStart)
{
    // Moves the clock while the game is paused, so the absence takes no real time.
    const auto leaveFor = [&](int seconds)
    {
        m_World->SetPaused(true);
        Clock().SetUtc(Clock().Utc() + std::chrono::seconds(seconds));
        m_World->SetPaused(false);
    };
    StartNetwork();
    Run(50);
    // One second short of an hour is no new start. 3690 seconds are, and 3690 / 60 gives the 61.5
    // minutes.
    leaveFor(3599);
    EXPECT_EQ(Last("ResumeLaunch").size(), 0u);
    leaveFor(3690);
    EXPECT_EQ(Last("ResumeLaunch")["duration_minimized"], "61.5");
    EXPECT_EQ(Last("ResumeLaunch")["resume_entry_point"], "GameLoop");
    m_Telemetry->m_Events.clear();
    m_World->SetPaused(false);
    EXPECT_THAT(m_Telemetry->Names(), ElementsAre()) << "it was never away";
}

// Rewarded advertisements

TEST_F(NetworkTelemetryTest, RewardsAreCountedInThePlayersRecord)
{
    using eResult = AdRewardInfo::eRewardResult;
    // Called before the network has started, and it must do no harm. It isn't counted: the total
    // further down is 2, from the two calls in the loop.
    RewardAdsTelemetry::UpdateTotalRewardedAdsCached();
    StartNetwork();
    const auto close = [&](eResult result, bool isSkippable)
    {
        // 31.8 seconds are told as "31", cut off and not rounded.
        RewardAdsTelemetry::CloseRewardedAd(result, 31.8, isSkippable);
        return Last("CloseRewardedAd");
    };
    // No button has been shown or tapped yet, so the entry point is "Unknown" and the quantity 0.
    EXPECT_EQ(close(eResult::REWARD_SUCCESS, false), (TelemetryParameters{{"entry_point", "Unknown"},
                                                                          {"entry_point_details", "Unknown"},
                                                                          {"currency_given_qty", "0"},
                                                                          {"type", "ThirdParty"},
                                                                          {"skippable_result", "NotSkippable"},
                                                                          {"total_duration", "31"},
                                                                          {"exit_reason", "ReturnGame"}}));
    RewardAdsTelemetry::ShowRewardedAdButton("Shop", "Top", 5);
    RewardAdsTelemetry::TapRewardedAdButton("Shop", "Top", 5);
    RewardAdsTelemetry::TapRewardedAdCTA("Shop", "Middle", 7);
    // A success is "NotSkipped" if skipping was possible and "NotSkippable" if it wasn't; a
    // failure counts as "Skipped" even when it wasn't.
    EXPECT_EQ(close(eResult::REWARD_SUCCESS, true)["skippable_result"], "NotSkipped");
    EXPECT_EQ(close(eResult::REWARD_FAILED, false)["skippable_result"], "Skipped");
    // The details come from the latest tap, "Middle" with 7, and closing an advertisement doesn't
    // clear them.
    EXPECT_EQ(Last("CloseRewardedAd")["entry_point_details"] + Last("CloseRewardedAd")["currency_given_qty"], "Middle7");

    RewardAdsTelemetry::CacheRewardedAd("success", "CrossPromo");
    for (int i = 0; i < 2; ++i)
        RewardAdsTelemetry::UpdateTotalRewardedAdsCached();
    RewardAdsTelemetry::UpdateTotalRewardedAdsViewed();
    RewardAdsTelemetry::UpdateTotalCurrencyFromRewardedAds(7);
    RewardAdsTelemetry::UpdateRewardedAdsEligibility(false);
    std::string totals;
    for (const char* const key : {"CACHE", "VIEWS", "CURRENCY", "TAPS"})
        totals += m_Telemetry->m_Properties[std::string("AD_REWARDED_TOTAL_") + key] + " ";
    // Cached, viewed, currency and taps in this order. Of the two taps above one counts, and
    // CacheRewardedAd adds nothing to the first total.
    EXPECT_EQ(totals, "2 1 7 1 ");
    // Read through a new user object, which shows that the totals are in the saved record and not
    // just in the properties. 21 stands for 2 cached and 1 tap.
    const PemboNetworkTracking saved = PemboNetworkUser().UserTelemetry();
    EXPECT_EQ(saved.TotalRewardedAdsCached * 10 + saved.TotalRewardedAdButtonTaps, 21);
    EXPECT_FALSE(saved.RewardedAdsEligible);
}

// Search ads

class SearchAdsTest : public NetworkTelemetryTest
{
protected:
    SearchAdsTest() : NetworkTelemetryTest(R"({ "type": "PemboTelemetryWrapperSettings", "m_NetworkApiUrl": "https://api.test" })")
    {
        // Requests to other addresses get the same status but aren't noted, so m_Requests holds
        // only what went to the address in the settings.
        Http::AnswerWith(
            [this](const sHttpRequest& request)
            {
                if (request.m_Url.starts_with("https://api.test"))
                    m_Requests.push_back(request);
                return sHttpAnswer{.m_Status = m_Status};
            });
    }
    static void Tell(const char* function, const std::string& text) { SendMessage("SearchAdAttributionDetailsListener", function, text); }
    // Sets both the resource and the configuration in memory, so it holds whether the document is
    // read before or after this call.
    void Allow()
    {
        ReplaceResource("Configs/Telemetry.json", R"({"EnableSearchAdsAttributes": true})");
        PemboTelemetry::Configuration()->LoadFromJsonString(R"({"EnableSearchAdsAttributes": true})");
    }

    std::vector<sHttpRequest> m_Requests;
    std::int64_t m_Status = 200;
};

TEST_F(SearchAdsTest, NothingIsTakenUnlessAllowed)
{
    StartNetwork();
    Tell("AdAttributionDetailsJson", R"({"3.1": {"iad-attribution": "true"}})");
    EXPECT_FALSE(m_Telemetry->m_Properties.contains("IAD-ATTRIBUTION"));
    Allow();
    // An empty text, broken JSON, two versions at once, and a version that holds no object. From
    // none of them may even the version number be taken.
    for (const char* const wrong : {"", "{ broken", R"({"3.1": {}, "3.2": {}})", R"({"3.1": 5})"})
        Tell("AdAttributionDetailsJson", wrong);
    EXPECT_FALSE(m_Telemetry->m_Properties.contains("IAD-ATTRIBUTES-VERSION"));
}

TEST_F(SearchAdsTest, ThePlayerWhoCameByAnAdvertisementIsToldOnce)
{
    Allow();
    StartNetwork();
    // An attribution of "false" names no source, and an empty keyword sets no property.
    Tell("AdAttributionDetailsJson", R"({"3.1": {"iad-attribution": "false", "iad-keyword": ""}})");
    EXPECT_EQ(Last("IdentifySource").size(), 0u);
    EXPECT_FALSE(m_Telemetry->m_Properties.contains("IAD-KEYWORD"));
    // The outer name "3.1" becomes the version property. An entry that is null, like the
    // organization's name here, must not disturb the others.
    Tell("AdAttributionDetailsJson", R"({"3.1": {"iad-attribution": "true", "iad-keyword": "train", "iad-org-name": null}})");
    EXPECT_EQ(m_Telemetry->m_Properties["IAD-KEYWORD"] + m_Telemetry->m_Properties["IAD-ATTRIBUTES-VERSION"], "train3.1");
    EXPECT_EQ(Last("IdentifySource")["source"] + Last("IdentifySource")["reinstall"], "SearchAdsfalse");
    EXPECT_TRUE(PemboNetworkService::User()->UserTelemetry().SearchAdDataAvailable);
    m_Telemetry->m_Events.clear();
    // The record now says that the data is there, and asking again logs nothing.
    PemboNetworkTelemetry::LogIdentifySource();
    EXPECT_THAT(m_Telemetry->Names(), ElementsAre());
    Tell("UserLimitedAdTracking", "true");
    EXPECT_EQ(m_Telemetry->m_Properties["IAD-ADTRACKING-LIMITED"], "true");
}

TEST_F(SearchAdsTest, ATokenIsSentUntilItHasArrived)
{
    StartNetwork();
    m_Status = 500;
    // The same token comes three times. The first request meets a 500, the second arrives, and the
    // third is never made, hence two requests. Run(3) lets each finish before the status changes.
    for (int i = 0; i < 3; ++i)
    {
        Tell("AttributionTokenReceived", "t&ken");
        Run(3);
        m_Status = 200;
    }
    ASSERT_EQ(m_Requests.size(), 2u);
    EXPECT_THAT(m_Requests[1].m_Url, testing::MatchesRegex("https://api.test/live/v1/ios-search-ads-attribution\\?id=[0-9a-f-]+&app=RTK"));
    const Hashtable body = PemboJson::hashtableFromJson(m_Requests[1].m_Body);
    // The "&" in the token has to come through unharmed. The type is "UA" and is_dev is the text
    // "False".
    EXPECT_EQ(body.GetValue("token", "") + body.GetValue("type", "") + body.GetValue("is_dev", ""), "t&kenUAFalse");
    // The address carries an id, but it must not be the one that opens the account.
    EXPECT_THAT(m_Requests[1].m_Body + m_Requests[1].m_Url, testing::Not(HasSubstr(PemboNetworkService::GetUserID())));
}

// Install referrer and attribution

class ReferrerTest : public NetworkTelemetryTest
{
protected:
    static constexpr const char* REFERRER =
        R"({"installreferrer": "utm_source=fair", "ReferrerClickTimestampSeconds": 1766501000, "InstallBeginTimestampSeconds": 1766501200})";
};

TEST_F(ReferrerTest, TheStoreIsAskedOnceAndEachStartTells)
{
    PemboTelemetry::Initialize();
    Run(2);
    EXPECT_EQ(Last("InstallReferral").size(), 0u) << "no campaign";
    ReplaceResource("Referrer.json", REFERRER);
    // Kept in a variable so that it is still there while the store's answer comes in during Run.
    GooglePlayTelemetry telemetry;
    telemetry.LogInstallReferrerDetails();
    Run(2);
    const TelemetryParameters expected{{"InstallBeginTimestampSeconds", "1766501200"},
                                       {"ReferrerClickTimestampSeconds", "1766501000"},
                                       {"InstallReferrer", "utm_source=fair"}};
    EXPECT_EQ(Last("InstallReferral"), expected);

    // From here on asking the store would throw, so the second report can come only from what was
    // saved. It is there at once, without a frame in between.
    DeviceCalls::Set("com.pembo.telemetry.GooglePlayInstallReferrerClient", "connect",
                     [](const DeviceArguments&) -> Value { throw DeviceError("asked again"); });
    m_Telemetry->m_Events.clear();
    GooglePlayTelemetry().LogInstallReferrerDetails();
    EXPECT_EQ(Last("InstallReferral"), expected);
    // Saved text that can't be parsed counts as nothing saved.
    Preferences().Set(GooglePlayInstallReferrerClient::REFERRER_DETAILS_JSON, std::string("{ broken"));
    EXPECT_FALSE(GooglePlayInstallReferrerClient::SavedDetails());
}

TEST_F(ReferrerTest, AnInstallIsReportedOnce)
{
    std::vector<std::string> bodies;
    Http::AnswerWith(
        [&](const sHttpRequest& request)
        {
            // Other services may use the network as well; only what goes to this collector is
            // gathered.
            if (request.m_Url == "https://from.test/i")
                bodies.push_back(request.m_Body);
            return sHttpAnswer{.m_Status = 200};
        });
    ReplaceResource("Referrer.json", REFERRER);
    ReplaceResource("Configs/InstallAttribution.json", R"({"Enabled": true, "ServerUrl": "https://from.test", "AppID": "toys"})");
    PemboTelemetry::Initialize();
    Run(60, 0.5f);
    ASSERT_EQ(bodies.size(), 1u);
    EXPECT_THAT(bodies[0], HasSubstr("apg_icq=Fu5tVl6XvU7bDq9QjO8dXy"));
    EXPECT_THAT(PercentDecode(bodies[0]), HasSubstr(R"("key":"Install", "count":1)"));
    EXPECT_THAT(PercentDecode(bodies[0]), HasSubstr(R"("segmentation":{"AppID":"toys", "InstallReferrer":"utm_source=fair"})"));
    // An ordinary event afterwards must not reach this collector, even after 20 seconds, in which
    // a batch would have left.
    PemboTelemetry::LogEvent("Play");
    Run(20, 1);
    EXPECT_EQ(bodies.size(), 1u) << "only where the install came from";
}

TEST_F(ReferrerTest, TheFirstDocumentDecidesForTheRun)
{
    PemboTelemetry::Initialize();
    EXPECT_TRUE(InstallAttributionService::IsInstanceNull());
    // The run began with the packaged document, which made no service. An enabled one that comes
    // later doesn't make one either.
    ReplaceResource("Configs/InstallAttribution.json", R"({"Enabled": true, "ServerUrl": "https://from.test"})");
    InstallAttributionService::Configuration();
    EXPECT_TRUE(InstallAttributionService::IsInstanceNull());
}
}
