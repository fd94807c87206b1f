#pragma once

#include <compare>
#include <string>
#include <string_view>

namespace game
{
// 1 when the first is higher, -1 when it is lower, 0 when they are equal; 1.2 equals 1.2.0. Parts that are no numbers say
// nothing, and a warning tells.
int CompareVersion(std::string_view versionA, std::string_view versionB);

// A version that can be compared with others and with texts: `if (version > "1.9")`.
class ModuleVersion
{
public:
    ModuleVersion(std::string version) : m_Version(std::move(version)) {}
    ModuleVersion(const char* version) : m_Version(version) {}

    bool operator==(const ModuleVersion& other) const { return CompareVersion(m_Version, other.m_Version) == 0; }
    std::weak_ordering operator<=>(const ModuleVersion& other) const { return CompareVersion(m_Version, other.m_Version) <=> 0; }

private:
    std::string m_Version;
};
}
