#pragma once

#include "core/singletons/SingletonComponent.h"
#include "platform/webview/NativeWebViewConfiguration.h"
#include "platform/webview/NativeWebViewOption.h"

namespace game
{
// Shows pages of the net over the game: help, privacy, terms. They come from the domains that its configuration allows.
class NativeWebViewManager : public SingletonComponent<NativeWebViewManager>
{
    ENGINE_CLASS(NativeWebViewManager, SingletonComponent<NativeWebViewManager>)

public:
    // Whether the device can show pages. Without that one opens in the browser, if it has any, and counts as closed.
    static bool IsAvailable();
    // Throws std::invalid_argument for a second callback of one kind, also when the first belongs to a page that is still open, and
    // opens nothing then.
    void OpenNativeWebView(const std::string& url, const std::vector<NativeWebViewOption>& parameters = {});
    static void NativeWebViewShowView(const std::string& url) { Instance()->OpenNativeWebView(url); }
    [[deprecated("Use OpenNativeWebView instead")]] static void NativeWebViewShowViewWithCallback(const std::string& sceneObjectName,
                                                                                                  const std::string& callbackName,
                                                                                                  const std::string& url);
    static void CloseNativeWebView();
    static std::string GetCurrentURL();
    // From the request to the report of its end.
    bool IsWebViewOpen() const { return m_IsWebViewOpen; }

    // From the device: CLOSE, TIMEOUT or PAGE_LOAD. Other texts are no reports.
    void HandleWebViewCallback(const std::string& callbackName);

protected:
    void Initialize() override;

private:
    // From the device, when the user has closed the page.
    void CloseCurrentWebView() { CloseNativeWebView(); }

    static void HandleNativeWebViewOption(const NativeWebViewOption& option);
    void SetupDomains() const;
    void OnClose();
    void OnTimeout();
    void OnPageLoad();
    static void ShowNoInternetPopup();

    Held<NativeWebViewConfiguration> m_Configuration;
    bool m_IsWebViewOpen = false;
};
}
