/*
 * Compares versions part by part as numbers, from the left, until two parts differ or both texts
 * are used up.
 */
#include "modules/ModuleVersion.h"

#include "core/log/Depembo.h"
#include "engine/data/NumberText.h"

namespace game
{
namespace
{
// "0" behind the end.
std::string_view TakePart(std::string_view& version)
{
    // A null data pointer marks a text that is used up. So 1.2 against 1.2.0 compares 0 with 0 in
    // the third round.
    if (!version.data())
        return "0";
    const std::size_t end = version.find_first_of("._");
    const std::string_view part = version.substr(0, end);
    version = end == version.npos ? std::string_view() : version.substr(end + 1);
    return part;
}
}

int CompareVersion(std::string_view versionA, std::string_view versionB)
{
    while (versionA.data() || versionB.data())
    {
        const std::string_view a = TakePart(versionA), b = TakePart(versionB);
        const auto numberA = ParseWhole(a), numberB = ParseWhole(b);
        if (!numberA || !numberB)
            Depembo::LogWarning("Failure to parse subset of versionA: " + std::string(a) + " with subset of versionB: " + std::string(b));
        else if (numberA != numberB)
            return *numberA > *numberB ? 1 : -1;
    }
    return 0;
}
}
