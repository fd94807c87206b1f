/*
 * Swaps the sprite of an icon by name: one for a press, the other for release, firing and
 * cancelling. The base class acts first each time.
 */
#include "ui/widgets/buttons/IconedActionButton.h"

namespace game
{
ENGINE_FIELDS(IconedActionButton, m_IconUpSpriteName, m_IconDownSpriteName)

bool IconedActionButton::OnButtonDown()
{
    // A press that the base class refuses leaves the icon as it is.
    if (!Super::OnButtonDown())
        return false;
    SwitchIconSprite(m_IconDownSpriteName);
    return true;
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

void IconedActionButton::OnButtonCancel()
{
    Super::OnButtonCancel();
    SwitchIconSprite(m_IconUpSpriteName);
}
}
