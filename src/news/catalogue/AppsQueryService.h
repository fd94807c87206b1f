#pragma once

#include "news/catalogue/PemboNetworkConfiguration.h"

namespace game
{
// Finds out which of the maker's other games are on this device. The answers are their codes with commas between them.
class AppsQueryService
{
public:
    // Asks the device.
    std::string GetListOfInstalledApps();
    // What it said last, by another table.
    std::string QuerySchemeToAppAcronym(const PemboStudiosAndroidPackageIds::Map& packages) const;

private:
    std::string m_Packages;
};
}
