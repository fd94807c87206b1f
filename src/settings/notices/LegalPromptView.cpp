/*
 * Completes the dialog with what the notice adds: a row for each link, and the rating sign where
 * it is wanted. The notice arrives as a flow parameter and is used once, on loading.
 */
#include "settings/notices/LegalPromptView.h"

#include "engine/input/Input.h"
#include "settings/notices/LegalLink.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(LegalPromptView, m_LinkParent, m_LinkAnchor, m_LinkTemplate, m_ESRBLogo)

void LegalPromptView::OnViewLoaded(const Parameters& parameters)
{
    Super::OnViewLoaded(parameters);
    if (const auto notice = parameters.Get<Ref<LegalPopupConfiguration>>(CONFIG_KEY))
        SetupElements(**notice);
    // Remembered here and put back in OnViewClosed, so the dialog leaves multi-touch as it found
    // it.
    m_HandleMultiTouchCachedValue = Input::IsMultiTouch();
}

void LegalPromptView::SetupElements(const LegalPopupConfiguration& notice)
{
    for (const LegalPopupConfiguration::PopupItem& item : notice.Links())
        Instantiate(m_LinkTemplate, m_LinkAnchor)->Setup(item);
    // Among five children it gets index 3, the last but one.
    if (m_LinkParent)
    {
        // Above the answer.
        m_LinkParent->SetChildIndex(m_LinkParent->Parent()->ChildCount() - 2);
        m_LinkParent->SetActive(!notice.Links().empty());
    }
    if (m_ESRBLogo)
        m_ESRBLogo->SetActive(notice.ESRBLogo().Show);
}

// Only tells the flow to close; nothing is saved as seen.
void LegalPromptView::OnCloseButtonReleased(Ref<IPUIButton>) { FlowManager::Instance()->TriggerAction("CLOSE_LEGAL_PROMPT"); }

void LegalPromptView::OnViewClosed()
{
    Super::OnViewClosed();
    Input::SetMultiTouch(m_HandleMultiTouchCachedValue);
}
}
