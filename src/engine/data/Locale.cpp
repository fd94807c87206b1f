/*
 * Finds the system's locale in environment variables and derives language, region and price texts
 * from locale tags. The tag is kept in s_SystemLocale, and SetSystemLocale overwrites it, so later
 * calls of the other System functions follow the new tag. CurrencyText works from the tag it is
 * given and leaves that state alone.
 */
#include "engine/data/Locale.h"

#include "engine/base/PerRun.h"

#include <unicode/locid.h>
#include <unicode/numfmt.h>

#include <algorithm>
#include <cstdlib>
#include <memory>

namespace engine
{
namespace
{
// "de_AT.UTF-8@euro" is "de-AT".
std::string FromEnvironment()
{
    // The first variable that is set and not empty decides, even when it holds "C" and the answer
    // is therefore empty.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
    {
        const char* const value = std::getenv(name);
        if (!value || !*value)
            continue;
        std::string tag = value;
        // Without a dot or an at sign the search gives npos, and the min then keeps the whole
        // text.
        tag.resize(std::min(tag.find_first_of(".@"), tag.size()));
        std::replace(tag.begin(), tag.end(), '_', '-');
        return tag == "C" || tag == "POSIX" ? "" : tag;
    }
    return "";
}

PerRun<std::string> s_SystemLocale(FromEnvironment);

// With the region that most people of the language live in, if it names none.
icu::Locale Find(std::string_view tag)
{
    UErrorCode status = U_ZERO_ERROR;
    std::string text(tag);
    std::replace(text.begin(), text.end(), '_', '-');
    icu::Locale locale = icu::Locale::forLanguageTag(text, status);
    if (U_FAILURE(status) || !*locale.getLanguage())
        return icu::Locale::getRoot();
    // "de" becomes "de_Latn_DE"; CurrencyText needs such a region to arrive at a currency, here
    // the euro.
    locale.addLikelySubtags(status);
    return locale;
}
}

std::string SystemLocale() { return *s_SystemLocale; }
void SetSystemLocale(std::string_view tag) { *s_SystemLocale = tag; }

std::string SystemLanguage()
{
    const std::string language = Find(SystemLocale()).getLanguage();
    return language.empty() ? "en" : language;
}

std::string SystemRegion()
{
    // Not the likely one: prices and laws depend on it.
    const icu::Locale locale(SystemLocale().c_str());
    return locale.getCountry();
}

std::string CurrencyText(double amount, std::string_view locale)
{
    const icu::Locale found = Find(locale);
    if (!*found.getLanguage())
        return "";
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<icu::NumberFormat> format(icu::NumberFormat::createCurrencyInstance(found, status));
    if (U_FAILURE(status))
        return "";
    icu::UnicodeString text;
    std::string utf8;
    return format->format(amount, text).toUTF8String(utf8);
}
}
