/*
 * Decides what a tap on a settings link opens. A tap with no page to go to, or on a device that
 * can show none, builds a dialog from the subclass's Title() and Text(). A packaged page goes
 * straight to OnAgeGateSuccess(), and other pages take the base class's way. The rating logo
 * stands apart: its configuration decides whether it is seen, whether it can be tapped and whether
 * the age gate is used.
 */
#include "settings/screen/effects/UrlAltPopupButtonEffect.h"

#include "engine/device/DeviceFacts.h"
#include "settings/ShowPage.h"
#include "ui/dialogs/DialogBuilder.h"

namespace game
{
ENGINE_FIELDS(UrlAltPopupButtonEffect, m_IsMessageTextScrollable)
ENGINE_FIELDS(PrivacyPolicyButtonEffect)
ENGINE_FIELDS(UserAgreementButtonEffect)
ENGINE_FIELDS(HelpAndFaqOpenUrlButtonEffect)
ENGINE_FIELDS(ESRBButtonEffect)

namespace
{
// As the inside of a script's text between single quotes.
std::string Escape(std::string_view text)
{
    std::string escaped;
    // An apostrophe becomes \x27, so that it can't end the quoted text, and a less-than sign
    // becomes \x3c, so that no closing script tag can arise. Line breaks turn into spaces, as a
    // raw one would break the literal. The test for letter >= 0 lets UTF-8 bytes above 127 pass
    // unchanged where char is signed.
    for (const char letter : text)
        if (letter == '\'' || letter == '\\' || letter == '<')
            escaped += std::string("\\x") + "0123456789abcdef"[letter >> 4] + "0123456789abcdef"[letter & 15];
        else if (letter >= 0 && letter < ' ')
            escaped += ' ';
        else
            escaped += letter;
    return escaped;
}
}

void UrlAltPopupButtonEffect::OnButtonReleased(Ref<IPUIButton> button)
{
    if (Url().empty() || !CanShowPages())
        OpenAlternatePopup();
    else if (IsPackagedPage(Url()))
        OnAgeGateSuccess();
    else
        Super::OnButtonReleased(button);
}

void UrlAltPopupButtonEffect::OpenAlternatePopup() const
{
    // Only one of the two text fields is filled; the other stays as the builder made it.
    DialogBuilder dialog;
    dialog.m_TitleText = Title();
    (m_IsMessageTextScrollable ? dialog.m_ScrollMessageText : dialog.m_MessageText) = Text();
    dialog.ShowDialog();
}

std::string PrivacyPolicyButtonEffect::Title() const { return Configuration() ? Configuration()->PrivacyPolicy()->Title() : ""; }
std::string PrivacyPolicyButtonEffect::Text() const { return Configuration() ? Configuration()->PrivacyPolicy()->Text() : ""; }

std::string UserAgreementButtonEffect::Title() const { return Configuration() ? Configuration()->UserAgreement()->Title() : ""; }
std::string UserAgreementButtonEffect::Text() const { return Configuration() ? Configuration()->UserAgreement()->Text() : ""; }

std::string HelpAndFaqOpenUrlButtonEffect::Title() const { return Configuration() ? Configuration()->HelpAndFaq()->Title() : ""; }
std::string HelpAndFaqOpenUrlButtonEffect::Text() const
{
    if (!Configuration())
        return "";
    const std::string more = Configuration()->GetUrl(eUrlType::MORE_FAQ);
    return Configuration()->HelpAndFaq()->Text() + (IsPackagedPage(more) ? "" : more);
}

std::string HelpAndFaqOpenUrlButtonEffect::ProcessJavascript(const std::string& originalSource) const
{
    // Declared ahead of the page's own script, which can then read it. The doubled backslash
    // reaches the script as \n, so system and model stand on two lines of one value.
    return "var pemboFormData='" + Escape(DeviceFacts().m_System) + "\\n" + Escape(DeviceFacts().m_Model) + "';\n" + originalSource;
}

void ESRBButtonEffect::OnCreate()
{
    Super::OnCreate();
    UpdateLogo();
}

// Hidden as long as nobody says that there is one.
void ESRBButtonEffect::UpdateLogo() { Owner()->SetActive(Configuration() && Configuration()->ESRBLogo().Show); }

void ESRBButtonEffect::SetConfiguration(Ref<SettingsConfiguration> configuration)
{
    Super::SetConfiguration(configuration);
    UpdateLogo();
}

void ESRBButtonEffect::OnButtonReleased(Ref<IPUIButton> button)
{
    // Url() reads the configuration unchecked, so this test has to come before the base class is
    // called.
    if (!Configuration() || !Configuration()->ESRBLogo().CanTap)
        return;
    // Set before the base class takes over the tap, so that the gate follows the configuration
    // held now.
    SetUseAgeGate(Configuration()->ESRBLogo().UseAgeGate);
    Super::OnButtonReleased(button);
}
}
