#pragma once

#include <string>
#include <string_view>

namespace engine
{
// What the system speaks, as a tag such as "pt-BR"; empty when it does not say.
std::string SystemLocale();
// For the rest of this run.
void SetSystemLocale(std::string_view tag);
// Two letters, "en" when the system does not say.
std::string SystemLanguage();
// Two letters, or empty.
std::string SystemRegion();

// "4,99 €" or "$4.99", as people of that place write it. Empty for a tag that names no language.
std::string CurrencyText(double amount, std::string_view locale);
}
