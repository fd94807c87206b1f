#pragma once

#include "localization/Locale.h"
#include "localization/TextTable.h"

namespace game
{
// Reads packaged texts. Each language has a folder of tables.
class IContentProvider
{
public:
    virtual ~IContentProvider() = default;

    // Of all tables of a language, or of the one with this name. Empty when there are none.
    virtual TextTable GetStrings(const Locale& locale, const std::string& fileName = {}) const = 0;
};
}
