/*
 * Opens web pages over the game and passes the device's reports on to whoever asked for the page.
 * A request first registers its callbacks and sets up the device through NativeWebViewWorker, then
 * opens the address. Reports come back as texts through HandleWebViewCallback, which finds the
 * manager's own handler in the Native registry; that handler then invokes the matching callback in
 * the User registry. Initialize has to run first, as it loads the domains and registers those
 * handlers.
 */
#include "platform/webview/NativeWebViewManager.h"

#include "core/extensions/EnumExtensions.h"
#include "core/singletons/CoreServices.h"
#include "engine/device/DeviceCalls.h"
#include "localization/ILocalizationService.h"
#include "platform/webview/CallbackHandler.h"
#include "platform/webview/NativeWebViewWorker.h"
#include "ui/dialogs/DialogBuilder.h"

namespace game
{
ENGINE_FIELDS(NativeWebViewManager, &NativeWebViewManager::CloseCurrentWebView, &NativeWebViewManager::HandleWebViewCallback)

using eType = NativeWebViewOption::eType;

void NativeWebViewManager::Initialize()
{
    SingletonComponent::Initialize();
    m_Configuration = MakeAsset<NativeWebViewConfiguration>();
    m_Configuration->Load();
    using eKey = CallbackHandler::eKey;
    auto& reports = CallbackHandler::Native();
    // The registry is shared and Register throws for a key that is taken, so a second Initialize
    // would fail without this.
    reports.Clear();
    reports.Register(eKey::CLOSE, Bind(this, &NativeWebViewManager::OnClose));
    reports.Register(eKey::TIMEOUT, Bind(this, &NativeWebViewManager::OnTimeout));
    reports.Register(eKey::PAGE_LOAD, Bind(this, &NativeWebViewManager::OnPageLoad));
}

bool NativeWebViewManager::IsAvailable()
{
    return DeviceCalls::Ask<bool>("com.NativeUtilities.NativeWebView.NativeWebViewController", "IsAvailable");
}

void NativeWebViewManager::OpenNativeWebView(const std::string& url, const std::vector<NativeWebViewOption>& parameters)
{
    // A copy to go back to. With two OnClose options the first is registered before the second
    // throws; the catch then restores this list, so a page that is still open keeps its own
    // callbacks.
    const auto before = CallbackHandler::User();
    try
    {
        for (const NativeWebViewOption& option : parameters)
            HandleNativeWebViewOption(option);
        SetupDomains();
        if (const auto localization = CoreServices::Get<ILocalizationService>())
            if (const auto locale = localization->GetLocale())
                NativeWebViewWorker::SetupLanguage(locale->ID());
        // Comes last, because the settings above count for the next page that opens.
        NativeWebViewWorker::OpenURL(url);
    }
    catch (...)
    {
        // Nothing of this request may meet the next one.
        CallbackHandler::User() = before;
        NativeWebViewWorker::ForgetSetup();
        throw;
    }
    // Not reached after a failure, so a refused request leaves the flag of an earlier page alone.
    m_IsWebViewOpen = true;
}

void NativeWebViewManager::HandleNativeWebViewOption(const NativeWebViewOption& option)
{
    switch (option.OptionType())
    {
    case eType::CloseCallback:
    case eType::TimeoutCallback:
    case eType::PageLoadedCallback:
        // An empty function is passed over and doesn't take the single place that its kind has.
        if (const auto callback = option.OptionAs<NativeWebViewOption::Callback>())
            CallbackHandler::User().Register(option.OptionType(), callback);
        break;
    case eType::Javascript:
        if (const auto source = option.OptionAs<std::string>(); !source.empty())
            NativeWebViewWorker::SetupPageLoadJavascript(source);
        break;
    case eType::IsScrollable:
        NativeWebViewWorker::SetupAllowScrolling(option.OptionAs<bool>());
        break;
    case eType::IsZoomable:
        NativeWebViewWorker::SetupAllowZooming(option.OptionAs<bool>());
        break;
    }
}

// The first list says all that is allowed, so the second has nothing to add.
void NativeWebViewManager::SetupDomains() const
{
    // With both lists empty the device is sent neither.
    if (m_Configuration->HasWhitelist())
        NativeWebViewWorker::SetupDomainWhitelist(m_Configuration->Whitelist());
    else if (m_Configuration->HasBlacklist())
        NativeWebViewWorker::SetupDomainBlacklist(m_Configuration->Blacklist());
}

void NativeWebViewManager::NativeWebViewShowViewWithCallback(const std::string& sceneObjectName, const std::string& callbackName,
                                                             const std::string& url)
{
    // The names are captured by copy, since the page closes long after this call has returned.
    Instance()->OpenNativeWebView(url, {NativeWebViewOption::OnClose([=] { SendMessage(sceneObjectName, callbackName); })});
}

void NativeWebViewManager::CloseNativeWebView() { NativeWebViewWorker::CloseView(); }
std::string NativeWebViewManager::GetCurrentURL() { return NativeWebViewWorker::GetCurrentURL(); }

void NativeWebViewManager::HandleWebViewCallback(const std::string& callbackName)
{
    // The text "CLOSE" becomes eKey::CLOSE, for example, and so leads to OnClose.
    if (const auto report = ParseMember<CallbackHandler::eKey>(callbackName))
        CallbackHandler::Native().Invoke(*report);
}

void NativeWebViewManager::OnClose()
{
    // Cleared before the callback runs: if that opens another page, the flag becomes true again
    // and must stay so.
    m_IsWebViewOpen = false;
    // Whoever hears of it may open the next page at once, with callbacks of its own.
    std::exchange(CallbackHandler::User(), {}).Invoke(eType::CloseCallback);
}

void NativeWebViewManager::OnTimeout()
{
    ShowNoInternetPopup();
    // The callbacks stay registered here, as the report of closing that follows still needs its
    // own.
    CallbackHandler::User().Invoke(eType::TimeoutCallback);
}

void NativeWebViewManager::OnPageLoad() { CallbackHandler::User().Invoke(eType::PageLoadedCallback); }

void NativeWebViewManager::ShowNoInternetPopup()
{
    DialogBuilder dialog;
    // The texts below are keys to be translated, not words to show.
    dialog.m_IsLocalized = true;
    dialog.m_IsCloseButtonActive = false;
    dialog.m_MessageText = "NO_INTERNET_POPUP_MSG";
    dialog.m_ConfirmButtonText = "CONFIRM_BUTTON_MSG";
    dialog.CloseOnConfirm();
    dialog.ShowDialog();
}
}
