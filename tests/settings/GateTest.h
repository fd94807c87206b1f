#pragma once

#include "engine/input/Input.h"
#include "settings/gates/AgeGateBuilder.h"
#include "settings/gates/AgeGateInitializer.h"
#include "settings/gates/IAgeGateLabels.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"
#include "ui/toolkit/PUIButton.h"
#include "window/Sight.h"

namespace game
{
// Gates that open over a screen. Without a language their texts are the keys, which tell what is asked.
class GateTest : public GameTest
{
protected:
    GateTest()
    {
        AgeGateInitializer::OnApplicationLaunch();
        m_Flow->Launch("XML/Flow", "CREDITS");
        Settle();
    }
    Ref<SceneObject> Screen() { return m_Flow->CurrentView()->Owner(); }

    // Writes down how it goes.
    void Listen(AgeGateBuilder& gate)
    {
        gate.Opened().Add(m_Flow, [this] { m_Story += "opened "; });
        gate.Succeeded().Add(m_Flow, [this] { m_Story += "succeeded "; });
        gate.Failed().Add(m_Flow, [this] { m_Story += "failed "; });
        gate.Cancelled().Add(m_Flow, [this] { m_Story += "cancelled "; });
        gate.Closed().Add(m_Flow, [this](AgeGate::eResult result) { m_Story += "closed " + std::string(NameOf(result)); });
    }
    void Ask(AgeGate::eChallengeType type)
    {
        AgeGateBuilder gate;
        gate.m_ChallengeType = type;
        Listen(gate);
        gate.ShowAgeGate();
        Settle();
    }

    void Tap(const std::string& path)
    {
        Touch("tap " + path);
        Settle();
    }

    std::string Label(eAgeGateLabel label) { return Screen()->GetBelow<IAgeGateLabels>(true)->GetLabel(label); }
    void TypeKey(eKey key)
    {
        Input::PressKey(key);
        Run(1);
        Input::LiftKey(key);
        Run(1);
    }
    void Type(std::string_view digits)
    {
        for (const char digit : digits)
            TypeKey(eKey(int(eKey::DIGIT_0) + digit - '0'));
    }
    // What a grown-up reads out of it: digits, or the name of a picture.
    std::string FindAnswer();
    void Answer(bool isRight);
    // The message stays for a second.
    void WaitForMessage()
    {
        Run(30);
        Settle();
    }

    Ref<FlowManager> m_Flow = FlowManager::Instance();
    std::string m_Story;
};
}
