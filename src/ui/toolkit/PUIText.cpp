#include "ui/toolkit/PUIText.h"

#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"
#include "localization/LocalizedFont.h"

namespace game
{
ENGINE_FIELDS(PUIText, m_LocalizationKey)

void PUIText::OnCreate()
{
    Super::OnCreate();
    m_DefaultValue = GetText();
}

void PUIText::OnEnable()
{
    Super::OnEnable();
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.AddOnce(this, &PUIText::OnLocaleUpdated);
    UpdateLocalization();
}

void PUIText::OnDisable()
{
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.Remove(this, &PUIText::OnLocaleUpdated);
    Super::OnDisable();
}

void PUIText::SetLocalizationKey(std::string key)
{
    if (m_LocalizationKey.empty())
        m_DefaultValue = GetText();
    m_LocalizationKey = std::move(key);
    UpdateLocalization();
}

void PUIText::SetValue(const std::string& value)
{
    m_LocalizationKey.clear();
    SetText(value);
}

void PUIText::UpdateLocalization()
{
    if (!m_LocalizationKey.empty())
        SetText(GetLocalizedText(m_LocalizationKey, m_DefaultValue));
    UpdateFont();
}

void PUIText::UpdateFont()
{
    // A style may have set another one meanwhile.
    const Ref<Font> shown = FontData().m_Font;
    if (shown != m_Replacement)
        m_OwnFont = shown;
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->GetLocale() : std::nullopt;
    const LocalizedFont* const found = locale ? localization->GetFont(*locale, m_OwnFont ? m_OwnFont : Font::Standard()) : nullptr;
    m_Replacement = found ? found->m_Font : Ref<Font>();
    if (const Ref<Font> font = m_Replacement ? m_Replacement : m_OwnFont; font != shown)
        SetFontData(&sFontData::m_Font, font);
}
}
