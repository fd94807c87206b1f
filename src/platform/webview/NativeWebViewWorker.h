#pragma once

#include <string>

namespace game
{
// The device's side of the page that the game shows. What is set up counts for the next page that opens.
class NativeWebViewWorker
{
public:
    // Two fingers belong to the page while it is open.
    static void OpenURL(const std::string& url);
    // Ends in the manager's report of it, whether a page was open or not.
    static void CloseView();
    // Empty when none is open.
    static std::string GetCurrentURL();

    static void SetupDomainWhitelist(const std::string& domainWhitelist);
    static void SetupDomainBlacklist(const std::string& domainBlacklist);
    static void SetupPageLoadJavascript(const std::string& javascriptSource);
    static void SetupLanguage(const std::string& language);
    static void SetupAllowScrolling(bool allowScrolling);
    static void SetupAllowZooming(bool allowZooming);
    // No page comes after all.
    static void ForgetSetup();
};
}
