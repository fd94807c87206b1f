/*
 * Shows an age gate that asks for the access code, and calls back after the right one. Without a
 * callback the gate is shown all the same.
 */
#include "settings/gates/AccessCodeAgeGate.h"

#include "settings/gates/AgeGateBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(AccessCodeAgeGate, m_AccessCode)

void AccessCodeAgeGate::Show(std::function<void()> passed)
{
    AgeGateBuilder gate;
    gate.m_ChallengeType = AgeGate::eChallengeType::ACCESS_CODE;
    gate.m_ShowLeavingAgeGate = false;
    if (passed)
        gate.Succeeded().Add(FlowManager::Instance(), std::move(passed));
    gate.ShowAgeGate();
}
}
