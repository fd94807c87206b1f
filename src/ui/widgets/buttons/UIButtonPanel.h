#pragma once

#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
class UIButton;
class UIToggleButton;

// Carries one button, which can only be pressed while the panel is shown.
class UIButtonPanel : public UIPanel
{
    ENGINE_CLASS(UIButtonPanel, UIPanel)

public:
    using UIPanel::Hide;
    void Show(bool playSFX = true, bool canPause = true, bool useUnscaledTime = false) override;
    void Hide(float duration, bool playSFX, bool canPause, bool useUnscaledTime) override;

    // It has one of them.
    Ref<UIButton> GetUIButton() const { return m_UIButton; }

private:
    Ref<UIButton> m_UIButton;
    Ref<UIToggleButton> m_UIToggleButton;
};
}
