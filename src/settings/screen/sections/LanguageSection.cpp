/*
 * Builds toggles for the supported locales and keeps the marked one in step with the localization
 * service. A tap runs from the toggle group to OnActiveToggleChanged, which sets the locale.
 * LocaleUpdated leads the other way, to SetActiveButton, which marks the matching toggle. Rebuild
 * makes the toggles anew when the section is enabled or configured.
 */
#include "settings/screen/sections/LanguageSection.h"

#include "audio/VoiceoverManager.h"
#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"
#include "settings/screen/sections/LanguageData.h"
#include "settings/screen/sections/LanguageToggleButton.h"

namespace game
{
ENGINE_FIELDS(LanguageSection, m_ToggleGroup, m_ToggleTemplate)

void LanguageSection::OnEnable()
{
    Rebuild();
    Super::OnEnable();
}

void LanguageSection::RegisterDelegates()
{
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.AddOnce(this, &LanguageSection::OnLocaleUpdated);
    if (m_ToggleGroup)
        m_ToggleGroup->ActiveToggleChanged.AddOnce(this, &LanguageSection::OnActiveToggleChanged);
}

void LanguageSection::UnregisterDelegates()
{
    if (const auto localization = CoreServices::Get<ILocalizationService>())
        localization->LocaleUpdated.Remove(this, &LanguageSection::OnLocaleUpdated);
    if (m_ToggleGroup)
        m_ToggleGroup->ActiveToggleChanged.Remove(this, &LanguageSection::OnActiveToggleChanged);
}

void LanguageSection::Rebuild()
{
    // Nobody chooses anything while they come and go.
    UnregisterDelegates();
    for (const Ref<LanguageToggleButton>& button : std::exchange(m_Buttons, {}))
        DestroyNow(button->Owner());
    const auto localization = CoreServices::Get<ILocalizationService>();
    const std::vector<Locale> locales = localization ? localization->SupportedLocales() : std::vector<Locale>();
    for (const Locale& locale : locales)
    {
        const auto isSameLanguage = [&](const Locale& other) { return other.GetLanguage() == locale.GetLanguage(); };
        // The count includes the locale itself, so more than one means that the language comes in
        // several forms. With en-US, en-GB and de-DE, the first two count 2 and are named by their
        // full IDs, while de-DE counts 1 and goes by de.
        AddButton(locale, LanguageData::GetEndonym(locale, std::ranges::count_if(locales, isSameLanguage) > 1));
    }
    // The delegates are still removed, so marking the current language isn't taken for a choice.
    if (const auto locale = localization ? localization->GetLocale() : std::nullopt)
        SetActiveButton(*locale);
    // While the section is disabled, registering is left to OnEnable.
    if (IsActiveAndEnabled())
        RegisterDelegates();
}

void LanguageSection::AddButton(const Locale& locale, const std::string& text)
{
    if (!m_ToggleGroup || !m_ToggleTemplate)
        return;
    const Ref<LanguageToggleButton> button = Instantiate(m_ToggleTemplate, Ref(m_ToggleGroup->Owner()));
    button->Owner()->SetName(locale.ID());
    // The text has to be there before SetLocale, which copies it into the telemetry, and the
    // locale before SetGroup, as OnActiveToggleChanged reads it unchecked.
    button->SetTextValue(text);
    button->SetLocale(locale);
    button->SetGroup(m_ToggleGroup);
    m_Buttons.push_back(button);
}

void LanguageSection::SetActiveButton(const Locale& locale)
{
    // Without a toggle that matches in language, region and script, the marked one stays.
    for (const Ref<LanguageToggleButton>& button : m_Buttons)
        if (const auto& own = button->GetLocale(); own && own->GetLanguage() == locale.GetLanguage() &&
                                                   own->GetRegion() == locale.GetRegion() && own->GetScript() == locale.GetScript())
            return button->SetOn(true);
}

void LanguageSection::OnActiveToggleChanged(Ref<Toggle> toggle)
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    const Ref<LanguageToggleButton> button = Cast<LanguageToggleButton>(toggle);
    // Nothing is set when the toggle already has the current ID. This ends the round in which a
    // new locale marks a toggle and the group reports that as a change.
    if (button && localization && (!localization->GetLocale() || localization->GetLocale()->ID() != button->GetLocale()->ID()))
    {
        localization->SetLocale(*button->GetLocale());
        localization->SetPreferredLocale(*button->GetLocale());
    }
    // They are loaded anew, in the language that is spoken now.
    if (!VoiceoverManager::IsInstanceNull())
        VoiceoverManager::Instance()->ClearCached();
}
}
