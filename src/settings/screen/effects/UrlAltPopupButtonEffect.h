#pragma once

#include "settings/screen/effects/OpenUrlButtonEffect.h"

namespace game
{
// Leads to a page whose text is packaged too. Where there is no page, or the device can show none, that is shown in its place. What comes
// with the game leads nowhere, and needs neither net nor gate.
class UrlAltPopupButtonEffect : public OpenUrlButtonEffect
{
    ENGINE_CLASS(UrlAltPopupButtonEffect, OpenUrlButtonEffect)

protected:
    void OnButtonReleased(Ref<IPUIButton> button) override;

    virtual std::string Title() const = 0;
    virtual std::string Text() const = 0;

private:
    void OpenAlternatePopup() const;

    bool m_IsMessageTextScrollable = true;
};

class PrivacyPolicyButtonEffect : public UrlAltPopupButtonEffect
{
    ENGINE_CLASS(PrivacyPolicyButtonEffect, UrlAltPopupButtonEffect)

protected:
    std::string Title() const override;
    std::string Text() const override;
};

class UserAgreementButtonEffect : public UrlAltPopupButtonEffect
{
    ENGINE_CLASS(UserAgreementButtonEffect, UrlAltPopupButtonEffect)

protected:
    std::string Title() const override;
    std::string Text() const override;
};

// The page learns on which device it is read, so that whoever writes from there needs not say so.
class HelpAndFaqOpenUrlButtonEffect : public UrlAltPopupButtonEffect
{
    ENGINE_CLASS(HelpAndFaqOpenUrlButtonEffect, UrlAltPopupButtonEffect)

protected:
    std::string Title() const override;
    std::string Text() const override;
    std::string ProcessJavascript(const std::string& originalSource) const override;
};

// The sign of the board that has rated the game.
class ESRBButtonEffect : public OpenUrlButtonEffect
{
    ENGINE_CLASS(ESRBButtonEffect, OpenUrlButtonEffect)

public:
    void SetConfiguration(Ref<SettingsConfiguration> configuration) override;

protected:
    void OnCreate() override;
    void OnButtonReleased(Ref<IPUIButton> button) override;
    std::string Url() const override { return Configuration()->ESRBLogo().Url; }

private:
    void UpdateLogo();
};
}
