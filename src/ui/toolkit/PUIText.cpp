/*
 * Shows a text after fitting it to the present language. A key's text and a plain value both go
 * through Show, which deals with the marks of no width before the text is set. On enabling, on a
 * new key and on a change of locale, UpdateLocalization renews text, style and font in turn. Style
 * and font each keep what was designed apart from what is shown, so that a language can replace
 * them and a later one bring them back. Where lines need formatting, that waits for the end of the
 * layout.
 */
#include "ui/toolkit/PUIText.h"

#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"
#include "localization/LocalizedFont.h"
#include "ui/toolkit/TextLineBreakFormatter.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(PUIText, m_LocalizationKey)

namespace
{
constexpr std::string_view ZERO_WIDTH_SPACE = "\u200B", SPACE = " ";
constexpr std::string_view CJK_LANGUAGE_CODES[] = {"zh", "ja", "ko"};
// Lines of these may end after any character, whose texts are not made for it.
constexpr std::string_view LANGUAGES_THAT_DONT_USE_SPACES[] = {"zh", "zh-Hant"};
// Lines of these end where the text says so.
constexpr std::string_view LANGUAGES_WITH_MARKED_WORDS[] = {"zh", "ja", "th"};

bool IsAmong(const auto& list, std::string_view one) { return std::ranges::find(list, one) != std::end(list); }

std::optional<Locale> PresentLocale()
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    return localization ? localization->GetLocale() : std::nullopt;
}

void ReplaceMarks(std::string& text, std::string_view by)
{
    // The search goes on behind what was put in. With nothing put in, it stays where it is, so
    // that two marks in a row are both found.
    for (std::size_t at = 0; (at = text.find(ZERO_WIDTH_SPACE, at)) != text.npos; at += by.size())
        text.replace(at, ZERO_WIDTH_SPACE.size(), by);
}
}

void PUIText::OnCreate()
{
    Super::OnCreate();
    m_DefaultValue = GetText();
    m_FontStyle = m_ShownStyle = Style();
}

void PUIText::OnEnable()
{
    Super::OnEnable();
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.AddOnce(this, &PUIText::OnLocaleUpdated);
    // It doesn't listen while it is disabled, so the language may have changed since.
    UpdateLocalization();
    // OnDisable withdraws the request but leaves the flag, so a text still waiting has to ask
    // again.
    if (m_RequiresReformatting)
        CanvasLayout::Ask(this);
}

void PUIText::OnDisable()
{
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.Remove(this, &PUIText::OnLocaleUpdated);
    CanvasLayout::Forget(this);
    Super::OnDisable();
}

void PUIText::SetLocalizationKey(std::string key)
{
    // Once there is a key, what is shown may be its translation, which must not become the
    // default.
    if (m_LocalizationKey.empty())
        m_DefaultValue = GetText();
    m_LocalizationKey = std::move(key);
    UpdateLocalization();
}

void PUIText::SetValue(const std::string& value)
{
    // With the key left in place, the next change of language could put its text over this value.
    m_LocalizationKey.clear();
    Show(value);
}

void PUIText::Show(std::string value)
{
    // In "zh" the marks go and the formatter finds the line ends; in "ja" and "th" they stay; in
    // "en", or without a locale, they become spaces.
    if (const std::optional<Locale> locale = value.empty() ? std::nullopt : PresentLocale();
        locale && IsAmong(LANGUAGES_THAT_DONT_USE_SPACES, locale->ID()))
    {
        ReplaceMarks(value, "");
        m_RequiresReformatting = true;
        if (IsActiveAndEnabled())
            CanvasLayout::Ask(this);
    }
    else if (!locale || !IsAmong(LANGUAGES_WITH_MARKED_WORDS, locale->GetLanguage().GetTag()))
        ReplaceMarks(value, SPACE);
    SetText(std::move(value));
}

// Its rectangle has its size by now.
void PUIText::OnLayoutCompleted()
{
    // Cleared here, so that later layouts don't format the same text again until Show asks for it.
    if (std::exchange(m_RequiresReformatting, false))
        TextLineBreakFormatter::FormatText(this);
}

// The language

void PUIText::UpdateLocalization()
{
    // Without a text in this language, what is shown stays.
    if (const std::string text = GetLocalizedText(m_LocalizationKey, ""); !text.empty())
        Show(text == m_LocalizationKey ? m_DefaultValue : text);
    const std::optional<Locale> locale = PresentLocale();
    UpdateStyle(locale ? locale->GetLanguage().GetTag() : "");
    UpdateFont();
}

void PUIText::SetStyle(eFontStyle style)
{
    if (style == Style())
        return;
    m_FontStyle = m_ShownStyle = style;
    SetFontData(&sFontData::m_FontStyle, style);
}

void PUIText::UpdateStyle(std::string_view language)
{
    // Somebody may have set another one with all of the font's data.
    if (Style() != m_ShownStyle)
        m_FontStyle = Style();
    // A bold text turns normal in "ja" while m_FontStyle stays bold, so "en" makes it bold again.
    m_ShownStyle = IsAmong(CJK_LANGUAGE_CODES, language) ? eFontStyle::NORMAL : m_FontStyle;
    if (Style() != m_ShownStyle)
        SetFontData(&sFontData::m_FontStyle, m_ShownStyle);
}

void PUIText::UpdateFont()
{
    // A style may have set another one meanwhile.
    const Ref<Font> shown = FontData().m_Font;
    // A font that isn't the replacement put in here came from elsewhere and is the new own one.
    // The replacement itself must not count, or the own font would be lost.
    if (shown != m_Replacement)
        m_OwnFont = shown;
    const auto localization = CoreServices::Get<ILocalizationService>();
    const auto locale = localization ? localization->GetLocale() : std::nullopt;
    // Without an own font the standard one is looked up, but m_OwnFont stays empty.
    const LocalizedFont* const found = locale ? localization->GetFont(*locale, m_OwnFont ? m_OwnFont : Font::Standard()) : nullptr;
    m_Replacement = found ? found->m_Font : Ref<Font>();
    if (const Ref<Font> font = m_Replacement ? m_Replacement : m_OwnFont; font != shown)
        SetFontData(&sFontData::m_Font, font);
}
}
