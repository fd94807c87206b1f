/*
 * Opens pages in the browser or over the game, after checking that the address has a scheme the
 * game accepts. An address that fails the check goes no further than IsPage.
 */
#include "settings/ShowPage.h"

#include "core/log/Depembo.h"
#include "device/Utils.h"
#include "engine/net/Uri.h"
#include "platform/webview/NativeWebViewManager.h"
#include "settings/NativeWebViewTelemetry.h"

namespace game
{
namespace
{
bool IsPage(const std::string& url)
{
    if (url.empty())
        return false;
    const auto address = Uri::Parse(url);
    const std::string scheme = address ? address->Scheme() : "";
    if (scheme == "http" || scheme == "https" || scheme == "packaged")
        return true;
    Depembo::LogWarning("PemboSettings", "\"" + url + "\" is no address of a page");
    return false;
}
}

void ShowPage(const std::string& url)
{
    if (IsPage(url))
        Utils::OpenUrl(url);
}

void ShowPageInGame(const std::string& url, const std::string& script)
{
    if (!IsPage(url))
        return;
    NativeWebViewTelemetry::LogOpenURLTelemetry(url);
    NativeWebViewManager::Instance()->OpenNativeWebView(url, {NativeWebViewOption::Javascript(script)});
}

// Looks at the beginning alone; whether such a page exists isn't checked.
bool IsPackagedPage(const std::string& url) { return url.starts_with("packaged:"); }

bool CanShowPages() { return NativeWebViewManager::IsAvailable(); }
}
