/*
 * Swaps the icon along with the base button's press, release and fire.
 */
#include "game/scene/hud/IconedActionButton.h"

namespace game
{
ENGINE_FIELDS(IconedActionButton, m_IconUpSpriteName, m_IconDownSpriteName)

bool IconedActionButton::OnButtonDown()
{
    const bool isPressed = Super::OnButtonDown();
    // A press that the base class refuses leaves the icon alone, and the refusal is passed on.
    if (isPressed)
        SwitchIconSprite(m_IconDownSpriteName);
    return isPressed;
}

void IconedActionButton::OnButtonUp()
{
    Super::OnButtonUp();
    SwitchIconSprite(m_IconUpSpriteName);
}

void IconedActionButton::OnButtonFire()
{
    Super::OnButtonFire();
    SwitchIconSprite(m_IconUpSpriteName);
}
}
