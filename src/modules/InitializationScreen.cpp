/*
 * Switches the screen's root object and then tells the listeners, even when no root is set.
 */
#include "modules/InitializationScreen.h"

namespace game
{
ENGINE_FIELDS(InitializationScreen, m_Root)

void InitializationScreen::Show()
{
    if (m_Root)
        m_Root->SetActive(true);
    OnShown();
}

void InitializationScreen::Hide()
{
    if (m_Root)
        m_Root->SetActive(false);
    // Comes last because a listener may destroy this screen, as AppInitializer's does.
    OnHidden();
}
}
