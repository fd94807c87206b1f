#pragma once

#include "engine/Engine.h"
#include "localization/Locale.h"

namespace engine
{
class Font;
}

namespace game
{
struct LocalizedFont;

// The language of the player, and all that depends on it. Found through CoreServices, once the app has started that far. Texts
// alone are simpler to have from GetLocalizedText. A service that knows nothing but texts need not override the rest.
class ILocalizationService
{
public:
    virtual ~ILocalizationService() = default;

    // After each change of the language, with the new one. Whoever shows texts asks for them again.
    Event<Locale> LocaleUpdated;

    // The language of the game. None until one is found that the game speaks.
    virtual std::optional<Locale> GetLocale() const { return {}; }
    // Where the game does not speak it, the closest one that it does speak.
    virtual void SetLocale(const Locale&) {}
    // What the player has chosen, for the next start too. None forgets it.
    virtual void SetPreferredLocale(const std::optional<Locale>&) {}
    virtual std::optional<Locale> DefaultLocale() const { return {}; }
    // All that the game speaks, in the order in which the settings show them.
    virtual std::vector<Locale> SupportedLocales() const { return {}; }
    // That of the device. None when it does not say.
    virtual std::optional<Locale> SystemLocale() const { return {}; }

    // "4,99 €". Empty when nobody can tell.
    virtual std::string FormatCurrency(const Locale&, double) const { return {}; }
    // A locale and those that stand in for it, the best first: fr-CA, fr, en.
    virtual std::vector<Locale> GetFallbacks(const Locale& locale) const { return {locale}; }
    // What replaces a font in a language. None when the font can stay.
    virtual const LocalizedFont* GetFont(const Locale&, Ref<Font>) const { return nullptr; }

    // The default when the language has no text of this key.
    virtual std::string GetText(const std::string& key, const std::string& defaultValue) const = 0;
    // In another language than the game's. That reads all texts of the language anew.
    virtual std::string GetText(const std::string& key, const Locale&, const std::string& defaultValue) const
    {
        return GetText(key, defaultValue);
    }
};
}
