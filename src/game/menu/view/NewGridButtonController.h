#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/base/Event.h"

namespace game
{
class MainMenuGear;
class PemboAnimator;
class UIButton;
class UIScaleButtonPanel;

// The button on an empty table. Three engines can't wait for their railway: they hop up around it and look at the child.
class NewGridButtonController : public Component
{
    ENGINE_CLASS(NewGridButtonController, Component)

public:
    void Show();
    void Hide();
    Ref<UIButton> Button() const { return m_NewGridButton; }

protected:
    void OnCreate() override;
    void OnFrame() override { m_AnimationTimer.Update(); }

private:
    void OnButtonHidden();
    void PlayLoopAnimation();
    std::array<Ref<PemboAnimator>, 4> Animations() const;

    Ref<UIScaleButtonPanel> m_NewBuilderButtonPanel;
    Ref<UIButton> m_NewGridButton;
    Ref<PemboAnimator> m_ChuffyAnimation, m_BackGroundAnimation, m_WendleAnimation, m_RuskoAnimation;
    std::vector<Ref<MainMenuGear>> m_Gears;

    Timer m_AnimationTimer;
};
}
