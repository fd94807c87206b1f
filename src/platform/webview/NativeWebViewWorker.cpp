/*
 * Passes the page's settings and commands to the device's controller and looks after multi-touch
 * meanwhile. OpenURL remembers the game's multi-touch setting and switches it off; CloseView puts
 * it back and then reports the end to NativeWebViewManager.
 */
#include "platform/webview/NativeWebViewWorker.h"

#include "engine/device/DeviceCalls.h"
#include "engine/input/Input.h"
#include "platform/webview/NativeWebViewManager.h"

namespace game
{
namespace
{
constexpr std::string_view CONTROLLER = "com.NativeUtilities.NativeWebView.NativeWebViewController";

void Call(std::string_view function, const DeviceArguments& arguments = {}) { DeviceCalls::Call(CONTROLLER, function, arguments); }

// As it was before a page opened. None when none is open.
PerRun<std::optional<bool>> s_InputMultitouchEnabledValue;
}

void NativeWebViewWorker::OpenURL(const std::string& url)
{
    Call("ShowWebView", {url});
    // Asks whether a value is held, not whether it is true. A second page opened over the first
    // would otherwise store the false set below, and the game's true would be lost.
    if (!*s_InputMultitouchEnabledValue)
        *s_InputMultitouchEnabledValue = Input::IsMultiTouch();
    Input::SetMultiTouch(false);
}

void NativeWebViewWorker::CloseView()
{
    Call("CloseWebView");
    // The exchange empties the store, so closing again changes nothing. It has to come before the
    // report: a close callback may open the next page, whose multi-touch must stay off.
    if (const auto before = std::exchange(*s_InputMultitouchEnabledValue, {}))
        Input::SetMultiTouch(*before);
    NativeWebViewManager::Instance()->HandleWebViewCallback("CLOSE");
}

std::string NativeWebViewWorker::GetCurrentURL() { return DeviceCalls::Ask<std::string>(CONTROLLER, "GetCurrentURL"); }

void NativeWebViewWorker::SetupDomainWhitelist(const std::string& domainWhitelist) { Call("SetAllowedDomains", {domainWhitelist}); }
void NativeWebViewWorker::SetupDomainBlacklist(const std::string& domainBlacklist) { Call("SetDeniedDomains", {domainBlacklist}); }
void NativeWebViewWorker::SetupPageLoadJavascript(const std::string& javascriptSource) { Call("SetScript", {javascriptSource}); }
void NativeWebViewWorker::SetupLanguage(const std::string& language) { Call("SetLanguage", {language}); }
void NativeWebViewWorker::SetupAllowScrolling(bool allowScrolling) { Call("SetScrollable", {allowScrolling}); }
void NativeWebViewWorker::SetupAllowZooming(bool allowZooming) { Call("SetZoomable", {allowZooming}); }
void NativeWebViewWorker::ForgetSetup() { Call("ForgetSettings"); }
}
