#pragma once

#include "settings/screen/effects/AgeGateButtonEffect.h"

namespace engine
{
class TextAsset;
}

namespace game
{
// Leads to a page of the net.
class OpenUrlButtonEffect : public AgeGateButtonEffect
{
    ENGINE_CLASS(OpenUrlButtonEffect, AgeGateButtonEffect)

protected:
    bool ArePreconditionsSatisfied() override;
    void OnAgeGateSuccess() override { OpenUrl(Url(), m_UseNativeWebView); }

    virtual std::string Url() const;
    virtual void OpenUrl(const std::string& url, bool useNativeView);
    // What the page is to run.
    virtual std::string ProcessJavascript(const std::string& originalSource) const { return originalSource; }

private:
    eUrlType m_UrlType = eUrlType::NONE;
    // Over the game, in place of the browser.
    bool m_UseNativeWebView = false;
    // Runs on each page there.
    Ref<TextAsset> m_JavascriptSource;
};

// Leads to the maker's other games.
class MoreAppsButtonEffect : public OpenUrlButtonEffect
{
    ENGINE_CLASS(MoreAppsButtonEffect, OpenUrlButtonEffect)

protected:
    std::string Url() const override;
};

// Lets parents rate the game in its store.
class RateThisAppButtonEffect : public AgeGateButtonEffect
{
    ENGINE_CLASS(RateThisAppButtonEffect, AgeGateButtonEffect)

protected:
    bool ArePreconditionsSatisfied() override;
    void OnAgeGateSuccess() override;
};
}
