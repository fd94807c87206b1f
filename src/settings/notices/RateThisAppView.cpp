/*
 * Hides the stars when the view is created and moves the message to NewPosition.
 */
#include "settings/notices/RateThisAppView.h"

namespace game
{
ENGINE_FIELDS(RateThisAppView, m_StarsContainer, m_Message, NewPosition)

void RateThisAppView::OnCreate()
{
    Super::OnCreate();
    // Without stars to hide, the words stay where they are.
    if (!m_StarsContainer)
        return;
    m_StarsContainer->SetActive(false);
    if (m_Message)
        m_Message->SetPosition(NewPosition);
}
}
