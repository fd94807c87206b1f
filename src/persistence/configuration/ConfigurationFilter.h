#pragma once

#include "core/json/JsonValue.h"

namespace game
{
// A kind of condition under which a configuration says something else: a time, a country, a version of the system, … A document
// lists entries of it, each with what it requires and the values that count then:
//
//     {"Countries": ["CA"], "Overrides": {"MaxNumberOfSaves": 10}}
class ConfigurationFilter
{
public:
    static constexpr std::string_view INTERNAL_DEVICE = "InternalDeviceFilter";

    // None when there is no such kind.
    static const ConfigurationFilter* Find(std::string_view name);

    // Of the entries that hold now. The later one wins.
    Hashtable GetOverrides(const ArrayList& entries) const;

    std::string_view m_Name;
    bool (*m_AreRequirementsMet)(const Hashtable& entry);
};
}
