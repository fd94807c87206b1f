/*
 * Leads from a settings button to a page or to the store. The connection is checked before the
 * gate, and the address is looked up only when the deed is done. The rating button goes through
 * the manager as the rating dialog does, so its press also marks the game as rated.
 */
#include "settings/screen/effects/OpenUrlButtonEffect.h"

#include "core/log/Depembo.h"
#include "engine/resources/TextAsset.h"
#include "settings/ShowPage.h"
#include "settings/notices/RateThisAppManager.h"
#include "ui/dialogs/NetworkReachabilityDialog.h"

namespace game
{
ENGINE_FIELDS(OpenUrlButtonEffect, m_UrlType, m_UseNativeWebView, m_JavascriptSource)
ENGINE_FIELDS(MoreAppsButtonEffect)
ENGINE_FIELDS(RateThisAppButtonEffect)

bool OpenUrlButtonEffect::ArePreconditionsSatisfied() { return NetworkReachabilityDialog::EvaluateConnectivity({}, {}); }

// Empty while no configuration has been set.
std::string OpenUrlButtonEffect::Url() const { return Configuration() ? Configuration()->GetUrl(m_UrlType) : ""; }

void OpenUrlButtonEffect::OpenUrl(const std::string& url, bool useNativeView)
{
    const std::string script = m_JavascriptSource ? ProcessJavascript(m_JavascriptSource->Text()) : "";
    // Only the view in the game takes the script; the other way gets the address alone.
    useNativeView ? ShowPageInGame(url, script) : ShowPage(url);
}

std::string MoreAppsButtonEffect::Url() const
{
    // Asks for MORE_APPS whatever type the base class holds.
    const std::string url = Configuration() ? Configuration()->GetUrl(eUrlType::MORE_APPS) : "";
    if (url.empty())
        Depembo::LogWarning("PemboSettings", "MOREAPPS is undefined.");
    return url;
}

bool RateThisAppButtonEffect::ArePreconditionsSatisfied() { return NetworkReachabilityDialog::EvaluateConnectivity({}, {}); }

void RateThisAppButtonEffect::OnAgeGateSuccess()
{
    // Without a manager the press has no effect.
    if (!RateThisAppManager::IsInstanceNull())
        RateThisAppManager::Instance()->HandleRateItPressed();
}
}
