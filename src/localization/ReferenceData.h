#pragma once

#include "localization/Locale.h"

namespace game
{
// All languages, countries, areas and scripts that have a code, with their English names.
class ReferenceData
{
public:
    // Read when the first locale is made.
    static const ReferenceData& Instance();
    ReferenceData();

    // The whole record of a part that has one of its codes. The part itself when there is none.
    Language GetLanguage(const Language& language) const;
    Region GetRegion(const Region& region) const;
    Script GetScript(const Script& script) const;

private:
    std::vector<Language> m_Languages;
    std::vector<Region> m_Regions;
    std::vector<Script> m_Scripts;
};
}
