#pragma once

#include "ui/widgets/buttons/ActionUIButton.h"

namespace game
{
// A button to another screen whose sign has a second picture for when it is pressed.
class IconedActionButton : public ActionUIButton
{
    ENGINE_CLASS(IconedActionButton, ActionUIButton)

public:
    bool OnButtonDown() override;
    void OnButtonUp() override;
    void OnButtonFire() override;

private:
    // Without a name the sign stays as it is.
    std::string m_IconUpSpriteName, m_IconDownSpriteName;
};
}
