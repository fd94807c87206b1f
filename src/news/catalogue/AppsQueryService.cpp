/*
 * Turns the device's comma-separated list of packages into game codes. The list is kept, so that a
 * later query can go by another table without asking the device again.
 */
#include "news/catalogue/AppsQueryService.h"

#include "core/extensions/DictionaryExtensions.h"
#include "core/extensions/StringExtensions.h"
#include "device/Utils.h"

namespace game
{
std::string AppsQueryService::GetListOfInstalledApps()
{
    m_Packages = Utils::GetInstalledApps();
    return QuerySchemeToAppAcronym(PemboStudiosAndroidPackageIds::DEFAULT_PACKAGE_MAPPING());
}

std::string AppsQueryService::QuerySchemeToAppAcronym(const PemboStudiosAndroidPackageIds::Map& packages) const
{
    std::vector<std::string> codes;
    // Packages without a code are dropped, and two with the same code give it once, where the
    // first stood.
    for (const std::string& package : Split(m_Packages, ','))
        if (const std::string code = GetValue(packages, package); !code.empty() && std::ranges::find(codes, code) == codes.end())
            codes.push_back(code);
    return Join(codes, ",");
}
}
