#pragma once

#include "ads/AdvertisementHelper.h"
#include "ads/debugging/AdvertisementConsole.h"
#include "ads/services/AdHandler.h"
#include "tests/support/GameTest.h"

namespace game
{
// What a service of the tests does with what it is asked for.
enum class eAdPlan
{
    SHOW,
    FAIL,
    // It never answers.
    SILENCE,
};

// A service without pictures: it shows for two seconds, by a plan.
class TestAds : public AdWrapper
{
    ENGINE_CLASS(TestAds, AdWrapper)

public:
    static PerRun<eAdPlan> s_Plan;
    static PerRun<bool> s_IsReady;
    // Where something was shown, in order.
    static PerRun<std::vector<std::string>> s_Shown;

    void Initialize() override
    {
        AdWrapper::Initialize();
        if (Initialized() && !std::exchange(m_IsAdFeaturesInitialized, true))
            SetInitComplete();
    }
    std::optional<bool> IsInterstitialLoaded(const AdEntry&) const override { return *s_IsReady; }
    std::optional<bool> IsRewardAdLoaded(const AdEntry&) const override { return *s_IsReady; }
    bool IsAdsSDK() const override { return false; }

protected:
    void CreateInstance() override;
    Held<AdWrapperConfiguration> GetWrapperConfiguration() override;
};

// Advertisements with one service, "TESTADS", and one place, "Swing". Begin() answers for the data server.
class AdsTest : public GameTest
{
protected:
    AdsTest();
    // After StartAnew, too.
    void SetUpRun();
    // Both documents, with these members added or replaced.
    void Begin(const Hashtable& helper = {}, const Hashtable& service = {}, const Hashtable& entry = {});
    // Another answer of the data server.
    void ChangeHelper(const Hashtable& helper);
    // How it ended: "success result" or "failure result".
    std::string Show(const std::string& location = "Swing", float seconds = 30);
    // What developers see in the ad console.
    static std::vector<std::string> ConsoleLines();
    bool IsFree() const { return !AdvertisementHelper::IsAttemptingToShowAd() && !AdvertisementHelper::CurrentProcessingAdService(); }

    std::string m_Results;
};
}
