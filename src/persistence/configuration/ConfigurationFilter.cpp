/*
 * Tests whether the entries of a configuration apply to this device and user, and merges the
 * overrides of those that do. Find picks a filter by name from a fixed table, and GetOverrides
 * then runs that filter's test on the entries one after another. The tests keep no state of their
 * own: they compare the entry with the clock, the device, the data server client or the saved
 * values. Where a test takes lists, ListIn makes a missing list and an empty one the same.
 */
#include "persistence/configuration/ConfigurationFilter.h"

#include "core/log/Depembo.h"
#include "engine/data/Dates.h"
#include "engine/data/Version.h"
#include "persistence/dataserver/CountryCodes.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/device/Device.h"
#include "persistence/saving/SaveManager.h"

#include <algorithm>

namespace game
{
namespace
{
const ArrayList& ListIn(const Hashtable& entry, std::string_view key)
{
    // Handed out by reference, so it has to outlive the call.
    static const ArrayList s_None;
    const JsonValue* const value = entry.Find(key);
    const ArrayList* const list = value ? value->As<ArrayList>() : nullptr;
    return list ? *list : s_None;
}

// A version such as 9 may stand there as a number.
bool Holds(const ArrayList& texts, std::string_view text)
{
    const auto isIt = [text](const JsonValue& element)
    { return element.As<double>() ? element.To<std::string>() == text : element == JsonValue(text); };
    return std::ranges::any_of(texts, isIt);
}

// An entry names things of which any must hold, things of which all must hold, or both.
template <class Test>
bool DoAnyAndAllHold(const Hashtable& entry, std::string_view anyKey, std::string_view allKey, Test holds)
{
    // With A and B under the first key and C under the second, C must hold and at least one of A
    // and B. An empty list asks for nothing, but an entry where both are empty fails. Nulls are
    // passed over only in the second list.
    const ArrayList &any = ListIn(entry, anyKey), &all = ListIn(entry, allKey);
    const auto isNoneOrHolds = [&](const JsonValue& element) { return element.IsNull() || holds(element); };
    return !(any.empty() && all.empty()) && (any.empty() || std::ranges::any_of(any, holds)) && std::ranges::all_of(all, isNoneOrHolds);
}

// Time

UtcTime TimeIn(const Hashtable& entry, std::string_view key, UtcTime now)
{
    // A bound that is missing or cannot be read becomes the very moment it is compared with, so
    // that side stays open.
    constexpr std::string_view DATE_TIME_FORMAT = "MM/dd/yyyy HH:mm:ss";
    const auto text = entry.TryGetValue<std::string>(key);
    if (!text)
        return now;
    const auto time = ParseDate(*text, DATE_TIME_FORMAT);
    if (!time)
        Depembo::LogWarning("DateTimeFilter", "\"" + *text + "\" is no date like " + std::string(DATE_TIME_FORMAT) + ", and counts as now");
    return time.value_or(now);
}

bool IsWithinTimes(const Hashtable& entry)
{
    // Read once for both bounds: with a second, later reading, a missing StartTime would lie after
    // now and fail the test.
    const UtcTime now = UtcNow();
    return TimeIn(entry, "StartTime", now) <= now && TimeIn(entry, "EndTime", now) >= now;
}

// System

std::optional<Version> ReadVersion(const std::string& text, const char* what)
{
    // A text without a dot gets one, so 9 is parsed as 9.0.
    const auto version = Version::Parse(text.find('.') == text.npos ? text + ".0" : text);
    if (!version)
        Depembo::LogError("OSVersionFilter", std::string("Unable to parse ") + what + " OS version: " + text);
    return version;
}

// All conditions that the entry names must hold, and an entry that names none passes. With
// GreaterThanOrEqual 8.0 and LessThan 10.0, a device on 9 passes and one on 10 does not.
// AnyOSVersion compares whole texts instead, so there "9" does not fit "9.0".
bool IsSystemVersion(const Hashtable& entry)
{
    constexpr std::pair<std::string_view, bool (*)(const Version&, const Version&)> COMPARISONS[] = {
        {"GreaterThan", [](const Version& device, const Version& given) { return device > given; }},
        {"GreaterThanOrEqual", [](const Version& device, const Version& given) { return device >= given; }},
        {"LessThan", [](const Version& device, const Version& given) { return device < given; }},
        {"LessThanOrEqual", [](const Version& device, const Version& given) { return device <= given; }},
    };
    const std::string device = Device::SystemVersion();
    if (entry.ContainsKey("AnyOSVersion") && !Holds(ListIn(entry, "AnyOSVersion"), device))
        return false;
    for (const auto& [key, compare] : COMPARISONS)
    {
        if (!entry.ContainsKey(key))
            continue;
        const std::string given = entry.TryGetValue<std::string>(key).value_or("");
        const auto deviceVersion = given.empty() ? std::nullopt : ReadVersion(device, "Hardware Manager");
        const auto givenVersion = given.empty() ? std::nullopt : ReadVersion(given, "target");
        // A condition that is present but empty or unreadable fails the entry instead of being
        // ignored.
        if (!deviceVersion || !givenVersion || !compare(*deviceVersion, *givenVersion))
            return false;
    }
    return true;
}

// Place

bool IsInRegion(const Hashtable& entry)
{
    const ArrayList &countries = ListIn(entry, "Countries"), &regions = ListIn(entry, "Regions");
    // Comes before the country is asked for, so the wildcard passes even where the country is
    // unknown, and Regions is then not looked at.
    if (Holds(countries, CountryCodes::WILDCARD))
        return true;
    const std::string& country = DataServerClient::ClientCountryCode();
    // Without Regions the country alone is enough; with them, the region or a wildcard must be
    // listed too.
    return country != CountryCodes::UNKNOWN && Holds(countries, country) &&
           (regions.empty() || Holds(regions, DataServerClient::ClientRegionCode()) || Holds(regions, CountryCodes::WILDCARD));
}

// Saved values

enum class eValueTypes
{
    INT,
    FLOAT,
    BOOL,
    STRING,
};

bool IsSaved(const JsonValue& element)
{
    const Hashtable* const pair = element.As<Hashtable>();
    const Ref<SaveManager> saves = SaveManager::Instance();
    const std::string key = pair ? pair->TryGetValue<std::string>("Key").value_or("") : "";
    // A value that was not saved fails here, so that the default from Load cannot pass for a saved
    // one.
    if (key.empty() || !(saves->ContainsKey(key) || saves->ContainsEncryptedKey(key)))
        return false;
    // One default serves both sides: an INT pair without ExpectedValue asks for a saved 0.
    const auto isExpected = [&]<class T>(T otherwise)
    { return saves->Load(key, otherwise) == pair->TryGetValue<T>("ExpectedValue").value_or(otherwise); };
    switch (pair->TryGetValue<eValueTypes>("ValueType").value_or(eValueTypes::INT))
    {
    case eValueTypes::INT:
        return isExpected(0);
    case eValueTypes::FLOAT:
        return isExpected(0.0f);
    case eValueTypes::BOOL:
        return isExpected(false);
    case eValueTypes::STRING:
        // A text has no such default: the pair must say what it expects, even if that is an empty
        // text.
        return pair->ContainsKey("ExpectedValue") && isExpected(std::string());
    }
    return false;
}

bool AreValuesSaved(const Hashtable& entry) { return DoAnyAndAllHold(entry, "AnyKeyValuePairs", "AllKeyValuePairs", IsSaved); }

// Purchases: the whole game is sold as one, so whoever plays has everything.

bool IsEverything(const JsonValue&) { return true; }
// IsEverything accepts whatever is listed, so one element in either list is enough, but an entry
// that lists nothing still fails.
bool ArePacksUnlocked(const Hashtable& entry) { return DoAnyAndAllHold(entry, "AnyPack", "AllPacks", IsEverything); }
bool AreProductsPurchased(const Hashtable& entry) { return DoAnyAndAllHold(entry, "AnyProduct", "AllProducts", IsEverything); }

constexpr ConfigurationFilter FILTERS[] = {
    {"DateTimeFilter", IsWithinTimes},
    {ConfigurationFilter::INTERNAL_DEVICE, [](const Hashtable&) { return Device::IsInternal(); }},
    {"OSVersionFilter", IsSystemVersion},
    {"RegionFilter", IsInRegion},
    {"SaveManagerFilter", AreValuesSaved},
    {"PaidUserFilter", [](const Hashtable&) { return true; }},
    {"ProductPurchasedFilter", AreProductsPurchased},
    {"PackUnlockedFilter", ArePacksUnlocked},
};
}

const ConfigurationFilter* ConfigurationFilter::Find(std::string_view name)
{
    const auto found = std::ranges::find(FILTERS, name, &ConfigurationFilter::m_Name);
    return found == std::end(FILTERS) ? nullptr : &*found;
}

Hashtable ConfigurationFilter::GetOverrides(const ArrayList& entries) const
{
    // Later entries win: {A: 1, B: 1} followed by {B: 2} gives A 1 and B 2. A nested table is
    // replaced whole, not merged.
    Hashtable all;
    for (const JsonValue& element : entries)
    {
        const Hashtable* const entry = element.As<Hashtable>();
        const JsonValue* const member = entry && m_AreRequirementsMet(*entry) ? entry->Find("Overrides") : nullptr;
        if (const Hashtable* const overrides = member ? member->As<Hashtable>() : nullptr)
            for (const auto& [key, value] : *overrides)
                if (!key.empty())
                    all[key] = value;
    }
    return all;
}
}
