/*
 * Stands between two screens and either shows the notice or passes straight on. OnViewOpened loads
 * the configuration again, notes the next action and asks LegalRequirementsManager. Every way out
 * of here leads through GoOn, and only Confirm saves the notice as seen.
 */
#include "settings/notices/LegalView.h"

#include "settings/notices/LegalPromptView.h"
#include "settings/notices/LegalRequirementsInitializer.h"
#include "settings/notices/LegalRequirementsManager.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/dialogs/DialogBuilder.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(LegalView)

void LegalView::OnViewOpened()
{
    Super::OnViewOpened();
    // The server may have sent another notice since the start.
    if (const Ref<LegalPopupConfiguration> notice = LegalRequirementsInitializer::Configuration())
        notice->Load();
    // Has to be read before either branch, as GoOn triggers whatever is kept here.
    m_ActionKey = LatestParameters().Get(NEXT_ACTION_KEY, std::string());
    if (LegalRequirementsManager::ShouldShowPopup())
        ShowNotice();
    else
        GoOn();
}

void LegalView::ShowNotice()
{
    // Not checked for none: ShouldShowPopup has just said yes, which takes a configuration.
    const Ref<LegalPopupConfiguration> notice = LegalRequirementsInitializer::Configuration();
    DialogBuilder dialog;
    dialog.m_FlowAction = ACTION_KEY;
    // The title and message below are keys, not finished texts.
    dialog.m_IsLocalized = true;
    dialog.m_TitleText = notice->TitleKey();
    dialog.m_MessageText = notice->MessageKey();
    dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
    dialog.m_IsCloseButtonActive = notice->ShowCloseButton();
    // LegalPromptView looks for the notice under this same key to build its links.
    dialog.m_FlowParameters[LegalPromptView::CONFIG_KEY] = notice;
    dialog.Confirmed().Add(this, &LegalView::Confirm);
    PemboTelemetry::LogEvent("LegalPopup.PopupShown");
    dialog.ShowDialog();
}

void LegalView::GainFocus(const Parameters& parameters)
{
    Super::GainFocus(parameters);
    GoOn();
}

void LegalView::GoOn() const { FlowManager::Instance()->TriggerAction(m_ActionKey); }

void LegalView::Confirm() const
{
    // Saved before the flow moves on, so that the next check already finds it.
    LegalRequirementsManager::SaveLastShown();
    GoOn();
}
}
