#pragma once

#include "ui/widgets/buttons/UIButton.h"

namespace game
{
// Leads to another screen.
class ActionUIButton : public UIButton
{
    ENGINE_CLASS(ActionUIButton, UIButton)

public:
    void OnButtonFire() override;

protected:
    // Of the flow. Without one it is a button like any other.
    std::string m_ActionKey;
};
}
