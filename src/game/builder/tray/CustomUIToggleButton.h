#pragma once

#include "ui/widgets/buttons/UIToggleButton.h"

namespace game
{
// A tab of the tray. It rests while the tray changes. The open one is told by its place, so all look alike until a finger presses them.
class CustomUIToggleButton : public UIToggleButton
{
    ENGINE_CLASS(CustomUIToggleButton, UIToggleButton)

public:
    void SetButtonOn(bool isOn) override;
    bool OnButtonDown() override;
    void OnButtonUp() override;
    void OnButtonFire() override;
    void OnButtonCancel() override;

protected:
    void OnStart() override;

private:
    // A step of the tutorial watches the tabs, or the game's screen does.
    static bool IsHeard();

    int m_PressedAnimationId = 2;
    std::string m_PressedSpriteName;
};
}
