/*
 * Opens a page when a button is released, after checking the address, the connection and, if set,
 * the age gate. LegalLogoButtonEffect fills in the link from the notice and then takes the same
 * path with an event of its own. TelemetryEventButtonEffect opens nothing and merely logs.
 */
#include "settings/notices/OpenLinkButtonEffect.h"

#include "settings/ShowPage.h"
#include "settings/gates/AgeGateBuilder.h"
#include "settings/notices/LegalRequirementsInitializer.h"
#include "telemetry/PemboTelemetry.h"
#include "ui/dialogs/NetworkReachabilityDialog.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(OpenLinkButtonEffect, m_Text, m_URL, m_UseAgeGate)
ENGINE_FIELDS(LegalLogoButtonEffect)
ENGINE_FIELDS(TelemetryEventButtonEffect)

void OpenLinkButtonEffect::SetLink(std::string url, bool useAgeGate)
{
    m_URL = std::move(url);
    m_UseAgeGate = useAgeGate;
}

void OpenLinkButtonEffect::OnButtonReleased(Ref<IPUIButton>)
{
    // Nobody passes a gate for nothing.
    if (m_URL.empty() || !NetworkReachabilityDialog::EvaluateConnectivity({}, {}))
        return;
    if (!m_UseAgeGate)
        return OpenURL();
    AgeGateBuilder gate;
    // With a gate, the page waits for its success; otherwise nothing is opened or logged.
    gate.Succeeded().Add(this, &OpenLinkButtonEffect::OpenURL);
    gate.ShowAgeGate();
}

void OpenLinkButtonEffect::OpenURL() const
{
    // Logged here rather than on the tap, so it counts pages that are about to open. The call is
    // virtual, which lets the logo report itself differently.
    LogTelemetry();
    ShowPageInGame(m_URL);
}

void OpenLinkButtonEffect::LogTelemetry() const { PemboTelemetry::LogEvent("Link", {{"Link", m_Text ? m_Text->GetText() : ""}}); }

void LegalLogoButtonEffect::OnButtonReleased(Ref<IPUIButton> button)
{
    const Ref<LegalPopupConfiguration> notice = LegalRequirementsInitializer::Configuration();
    if (!notice || !notice->ESRBLogo().CanTap)
        return;
    // Set anew at each tap, since the notice may have been loaded again in between.
    SetLink(notice->ESRBLogo().Url, notice->ESRBLogo().UseAgeGate);
    // The base still does all its checks, so a logo without an address does nothing.
    Super::OnButtonReleased(button);
}

void LegalLogoButtonEffect::LogTelemetry() const { PemboTelemetry::LogEvent("Logo", {{"Logo", "ESRB"}}); }

void TelemetryEventButtonEffect::OnButtonReleased(Ref<IPUIButton>) { PemboTelemetry::LogEvent("LegalPopup.ConfirmPressed"); }
}
