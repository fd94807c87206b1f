#pragma once

#include "ads/AdvertisementHelper.h"
#include "engine/device/Desktop.h"
#include "news/button/PemboNetworkHubButtonManager.h"
#include "news/drawer/CrossPromoDrawer.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/dataserver/DataServerClientSettings.h"
#include "persistence/saving/SaveManager.h"
#include "settings/gates/AgeGate.h"
#include "settings/gates/AgeGateInitializer.h"
#include "settings/gates/ExitGateTitleText.h"
#include "telemetry/ABTest.h"
#include "telemetry/PemboTelemetry.h"
#include "tests/news/NetworkTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/PUIButton.h"
#include "window/Sight.h"

namespace game
{
// The maker's network from its start on, switched on by an owner, over a screen without anything on it. The packaged documents answer for
// the data server, or those that a test puts in their place before. Stores and pages that are opened are written down.
class HubTest : public NetworkTest
{
protected:
    // Follows the landing page. Here nothing is in it.
    static constexpr const char* ROOM = "INTRO_BUILDER_SHOW_CASE";

    // After StartAnew, too.
    void Begin()
    {
        ReplaceResource("Initialization/Settings/PemboNetwork.asset",
                        R"({ "type": "PemboNetworkSettings", "m_ProjectID": "RTK", "m_StoreURL": ")" + m_Store + "\" }");
        ReplaceResource("Scenes/IntroBuilderShowCase.scene",
                        R"({ "children": [{ "name": "IntroBuilderShowCase", "components": [{ "type": "View" }] }] })");
        ShowOtherGames();
        Desktop().m_Open = [this](const std::string& address) { m_Opened.push_back(address); };
        ABTest::Initialize();
        DataServerClient::Instance()->Initialize(*DataServerClientSettings::Get(), m_DataServer,
                                                 DataServerClient::eDataServerCallbackMode::Additive);
        AgeGateInitializer::OnApplicationLaunch();
        // Past the first run, in which no card comes by itself.
        SaveManager::Instance()->Save("PEMBONETWORKHUB_FirstLaunch", false);
        m_Flow = FlowManager::Instance();
        m_Flow->Launch("XML/Flow", ROOM);
        Settle();
    }
    static void StartModule(const std::string& name) { Load<ModuleInitializer>("Initialization/Modules/" + name)->Initialize(); }
    // Until the button may be asked for.
    void BeginHub()
    {
        Begin();
        for (const char* const module : {"PemboNetwork", "PemboNetworkHub", "PemboNetworkCrossPromotion"})
            StartModule(module);
        ASSERT_TRUE(RunUntil([] { return PemboNetworkHubButtonManager::Initialized(); }));
        // The button's own document and its pictures.
        Run(40);
    }

    void Tap(const std::string& path)
    {
        Touch("tap " + path);
        Settle();
    }
    // The gate asks for the picture that was tapped.
    void AnswerGate()
    {
        ASSERT_EQ(ShownView(), "AGE_GATE");
        const Ref<SceneObject> gate = m_Flow->CurrentView()->Owner();
        EXPECT_EQ(gate->Get<AgeGate>()->ChallengeType(), AgeGate::eChallengeType::EXIT_SHAPE_IMAGE);
        const std::string prompt = gate->GetBelow<ExitGateTitleText>()->Owner()->Child("End")->Get<PUIText>()->GetText();
        const std::string answer = prompt.substr(std::size("EXIT_GATE_WITHEXIT_GATE_") - 1);
        for (const Ref<PUIButton>& key : gate->GetAllBelow<PUIButton>())
            if (key->GetText() && key->GetText()->GetText() == answer)
            {
                Tap(key->Owner()->Name());
                Run(40);
                return Settle();
            }
        FAIL() << answer << " is on no key";
    }
    std::string TakeOpened()
    {
        std::string opened;
        for (const std::string& address : std::exchange(m_Opened, {}))
            opened += (opened.empty() ? "" : " ") + address;
        return opened;
    }

    // Its address; without one the package answers.
    std::string m_DataServer;
    std::string m_Store = "https://store";
    Ref<FlowManager> m_Flow;
    std::vector<std::string> m_Opened;
};
}
