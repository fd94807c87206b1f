#pragma once

#include "localization/Locale.h"

namespace game
{
// The languages as those who speak them call them.
struct LanguageData
{
    // With its region or script where the game speaks the language in several ways. Empty for one that isn't known.
    static std::string GetEndonym(const Locale& locale, bool isQualified);
    // The key of the name by the tag; empty without.
    static std::string FindKey(const std::string& id);
};
}
