#pragma once

#include "settings/gates/AgeGate.h"
#include "ui/toolkit/PUIEventSystem.h"

namespace game
{
// Says which key of a gate the arrow keys begin with.
class AgeGateEventSystemInitializer : public Component
{
    ENGINE_CLASS(AgeGateEventSystemInitializer, Component)

public:
    void Initialize(AgeGate::eChallengeType type);
    // While no key could be used, another widget was chosen.
    void BeginAnew() { m_EventSystem->SetSelected({}); }

private:
    Ref<PUIEventSystem> m_EventSystem;
    Ref<SceneObject> m_DefaultFirstSelected, m_ShapeGateFirstSelected, m_ExitGateFirstSelected;
};
}
