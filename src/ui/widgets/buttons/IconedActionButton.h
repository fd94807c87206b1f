#pragma once

#include "ui/widgets/buttons/ActionUIButton.h"

namespace game
{
// Its sign looks different while it is pressed.
class IconedActionButton : public ActionUIButton
{
    ENGINE_CLASS(IconedActionButton, ActionUIButton)

public:
    bool OnButtonDown() override;
    void OnButtonUp() override;
    void OnButtonFire() override;
    void OnButtonCancel() override;

private:
    std::string m_IconUpSpriteName, m_IconDownSpriteName;
};
}
