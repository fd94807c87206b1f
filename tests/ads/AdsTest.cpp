/*
 * Builds the small world in which advertisements are tested: two plain screens, a service that
 * only pretends to show something, and the documents a data server would send. SetUpRun() prepares
 * a run and notes the helper's events in m_Results. Begin() then writes the documents, starts the
 * client and the helper, and registers the service, in this order. From there the service's
 * handler answers by TestAds::s_Plan, and Show() waits for the result.
 */
#include "tests/ads/AdsTest.h"

#include "device/PemboInternetReachability.h"
#include "engine/net/Network.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/dataserver/DataServerClientSettings.h"
#include "persistence/saving/SaveManager.h"
#include "ui/flow/FlowManager.h"

namespace game
{
namespace
{
class TestAdsConfiguration : public AdWrapperConfiguration
{
    ENGINE_CLASS(TestAdsConfiguration, AdWrapperConfiguration)

public:
    // Begin() puts the service's document at Configs/SwingAds.json, under this key.
    std::string Key() const override { return "SwingAds"; }
};
ENGINE_FIELDS(TestAdsConfiguration)

class TestAdHandler : public AdHandler
{
    ENGINE_CLASS(TestAdHandler, AdHandler)

protected:
    void LoadInterstitialAd(const std::string&) override { Prepare(); }
    void LoadRewardedAd(const std::string&) override { Prepare(); }
    void CallService() override
    {
        AdHandler::CallService();
        // SILENCE matches neither branch, so nothing is reported and the helper has to give up by
        // itself.
        if (*TestAds::s_Plan == eAdPlan::FAIL)
            AdShowFailed(eRewardResult::REWARD_FAILED);
        else if (*TestAds::s_Plan == eAdPlan::SHOW)
            Start(Appear());
    }

private:
    void Prepare()
    {
        // A failure leaves s_IsReady as it was. SILENCE turns it false and reports nothing, so the
        // request to prepare stays open.
        if (*TestAds::s_Plan == eAdPlan::FAIL)
            return CacheFailed("");
        *TestAds::s_IsReady = *TestAds::s_Plan == eAdPlan::SHOW;
        if (*TestAds::s_IsReady)
            CacheSuccess("");
    }
    Routine Appear()
    {
        // Noted at the start, so one that is cut short within its two seconds counts as shown,
        // too.
        TestAds::s_Shown->push_back(AdvertisementHelper::LocationBeingShown());
        Listener().SendServiceStatus(AdStatusListener::eAdvertisementServiceStatus::AD_DISPLAYED);
        co_yield Seconds(2);
        AdShowSuccess(eRewardResult::REWARD_SUCCESS);
    }
};
ENGINE_FIELDS(TestAdHandler)

std::string With(Hashtable document, const Hashtable& changes)
{
    // Whole members are replaced, nested tables aren't merged: a CooldownIntervals of {"0": 60}
    // takes the place of {"0": 0}. The document is a copy, so HELPER keeps its values.
    for (const auto& [key, value] : changes)
        document[key] = value;
    JSONFile file;
    file.Values() = std::move(document);
    return file.ToJson();
}

const Hashtable HELPER{
    {"Enabled", true}, {"ListOfAdServices", std::vector<std::string>{"TestAds"}}, {"CooldownIntervals", Hashtable{{"0", 0}}}};
}

ENGINE_FIELDS(TestAds)
PerRun<eAdPlan> TestAds::s_Plan;
// Ready from the start, so a test can show something without preparing it first.
PerRun<bool> TestAds::s_IsReady([] { return true; });
PerRun<std::vector<std::string>> TestAds::s_Shown;

void TestAds::CreateInstance() { GetHandlerInstance<TestAdHandler>(); }
Held<AdWrapperConfiguration> TestAds::GetWrapperConfiguration() { return MakeAsset<TestAdsConfiguration>(); }

AdsTest::AdsTest() { SetUpRun(); }

void AdsTest::SetUpRun()
{
    m_Results.clear();
    Network::SetConnection(eNetwork::LOCAL);
    PemboInternetReachability::PrewarmInstance();
    ReplaceResource("XML/Flow.xml", R"(<flow>
        <action key="GO_TO_GARDEN" view="GARDEN"/>
        <view key="PLAYGROUND" name="Playground"/><view key="GARDEN" name="Garden"/>
    </flow>)");
    for (const char* name : {"Playground", "Garden"})
        ReplaceResource("Scenes/" + std::string(name) + ".scene",
                        R"({ "children": [{ "name": ")" + std::string(name) + R"(", "components": [{ "type": "View" }] }] })");
    // The flow and the scenes have to be replaced before this point, where they are first needed.
    FlowManager::Instance()->Launch("XML/Flow", "PLAYGROUND");
    // Past the service's first run, in which it shows nothing.
    SaveManager::Instance()->Save("TESTADS_FirstLaunch", false);
    Run(3);
    // Words are joined by blanks, so two advertisements in a row leave "success result success
    // result".
    const auto note = [this](const char* word)
    { return [this, word] { m_Results += (m_Results.empty() ? "" : " ") + std::string(word); }; };
    const Ref<Object> owner = SaveManager::Instance();
    AdvertisementHelper::OnAdSuccess().Add(owner, note("success"));
    AdvertisementHelper::OnAdFailure().Add(owner, note("failure"));
    AdvertisementHelper::OnAdResult().Add(owner, note("result"));
}

void AdsTest::Begin(const Hashtable& helper, const Hashtable& service, const Hashtable& entry)
{
    Hashtable swing{{"Location", "Swing"}, {"Type", "Interstitial"}, {"Enabled", true}, {"PaidFrequency", 1}};
    for (const auto& [key, value] : entry)
        swing[key] = value;
    ReplaceResource("Configs/AdvertisementHelper.json", With(HELPER, helper));
    ReplaceResource("Configs/SwingAds.json", With({{"Enabled", true}, {"Locations", ArrayList{swing}}}, service));
    DataServerClient::Instance()->Initialize(*DataServerClientSettings::Get(), "", DataServerClient::eDataServerCallbackMode::Additive);
    AdvertisementHelper::Initialize();
    AdWrapper::RegisterService<TestAds>("TESTADS");
    Run(50);
}

// It starts from HELPER again, so what Begin() or an earlier change had added is gone unless it is
// given anew.
void AdsTest::ChangeHelper(const Hashtable& helper)
{
    ReplaceResource("Configs/AdvertisementHelper.json", With(HELPER, helper));
    AdvertisementHelper::UpdateConfiguration();
    Run(50);
}

std::vector<std::string> AdsTest::ConsoleLines()
{
    std::vector<std::string> lines;
    if (const Ref<AdvertisementConsole> console = World::Current().FindFirst<AdvertisementConsole>())
        for (const Ref<engine::Text>& row : console->Owner()->GetAllBelow<engine::Text>(true))
            lines.push_back(row->GetText());
    return lines;
}

std::string AdsTest::Show(const std::string& location, float seconds)
{
    m_Results.clear();
    AdvertisementHelper::ShowAdvertisement(location);
    // A frame counts as 0.05 seconds, so 30 seconds are 600 frames. When they run out, the text
    // holds what was noted until then, and is empty if nothing has ended.
    RunUntil([this] { return m_Results.ends_with("result"); }, int(seconds / 0.05f));
    return m_Results;
}
}
