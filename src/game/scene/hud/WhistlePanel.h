#pragma once

#include "engine/Engine.h"

namespace game
{
class BaseHint;
class UIPanel;
class Whistle;

// The whistle's cord comes down while the child drives.
class WhistlePanel : public Component
{
    ENGINE_CLASS(WhistlePanel, Component)

public:
    void Activate();
    void Deactivate();
    Ref<Whistle> GetWhistle() const { return m_Whistle; }

private:
    Ref<UIPanel> m_Panel;
    Ref<Whistle> m_Whistle;
    // A hand that pulls it, until the child has done so once.
    Ref<BaseHint> m_PullHint;
};
}
