/*
 * Takes over a language that was saved as a number: the number is an index into a table of codes,
 * and the locale found there is set on the localization service and stored as the preferred one.
 * The service and the SaveManager must both exist by then. Each check that fails returns before
 * the old number is touched, so a later call can still take it over.
 */
#include "localization/LocaleUpdateInitializer.h"

#include "core/singletons/CoreServices.h"
#include "localization/ILocalizationService.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
constexpr std::string_view OLD_SAVE_LANG_KEY = "LOCALIZATION_LANGUAGE";

// By that number. The gap and "xx" never were languages.
constexpr std::string_view LEGACY_LANGUAGE_CODES[]{
    "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en", "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is",      "id",
    "it", "ja", "ko", "lv", "lt", "nn", "pl", "pt", "ro", "ru", "hr", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi", "zh-Hans", "zh-Hant",
    "xx", "",   "",   "",   "",   "",   "",   "",   "",   "",   "",   "",   "",   "",   "",   "",   "",   "",   "",   "ms",      "hi"};
static_assert(std::size(LEGACY_LANGUAGE_CODES) == 63);
}

bool LocaleUpdateInitializer::SetLocaleUponVersionUpdate()
{
    const auto localization = CoreServices::Get<ILocalizationService>();
    if (!localization || SaveManager::IsInstanceNull())
        return false;
    const Ref<SaveManager> saves = SaveManager::Instance();
    const int number = saves->Load(OLD_SAVE_LANG_KEY, -1);
    // The sign is tested before the cast, which would turn -1 into a huge index. For example, 10
    // gives "en" and 63 is already out of range.
    if (number < 0 || std::size_t(number) >= std::size(LEGACY_LANGUAGE_CODES))
        return false;
    const auto locale = Locale::Parse(LEGACY_LANGUAGE_CODES[number]);
    if (!locale)
        return false;
    localization->SetLocale(*locale);
    localization->SetPreferredLocale(locale);
    // The player's account is told of it too, or it would bring the old language back one day.
    saves->Save(OLD_SAVE_LANG_KEY, -1);
    saves->Remove(OLD_SAVE_LANG_KEY);
    return true;
}
}
