/*
 * Turns a document's table into an AdEntry and back, and answers questions about the entry.
 * FromHashtable walks three tables that pair a key with a member, so a key added to one of them is
 * read without further code, whereas ToList names its keys by hand and has to be extended too.
 * CheckRequiredKeys compares RequiredKeys with what SaveManager holds, through the two IsSaved
 * overloads. AdType makes an enum value from the text in Type.
 */
#include "ads/configuration/AdConfig.h"

#include "engine/data/NumberText.h"
#include "persistence/configuration/ReadSetting.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
using AdEntry = AdConfig::AdEntry;

constexpr std::pair<const char*, bool AdEntry::*> FLAGS[] = {
    {"Enabled", &AdEntry::Enabled},
    {"IsWhiteListed", &AdEntry::IsWhiteListed},
    {"ShowCloseButton", &AdEntry::ShowCloseButton},
    {"CloseAutomatically", &AdEntry::CloseAutomatically},
    {"UseBumperPage", &AdEntry::UseBumperPage},
    {"CanSmallClick", &AdEntry::CanSmallClick},
    {"ShowRewardGate", &AdEntry::ShowRewardGate},
};
constexpr std::pair<const char*, int AdEntry::*> NUMBERS[] = {
    {"Orientation", &AdEntry::Orientation},
    {"CloseButtonTimer", &AdEntry::CloseButtonTimer},
    {"Priority", &AdEntry::Priority},
    {"SecondsBetweenInterstitials", &AdEntry::SecondsBetweenInterstitials},
    {"PaidFrequency", &AdEntry::PaidFrequency},
    {"UnpaidFrequency", &AdEntry::UnpaidFrequency},
    {"ConfigLocation", &AdEntry::ConfigLocation},
    {"CurrencyValue", &AdEntry::CurrencyValue},
    {"MaxAdsPerDay", &AdEntry::MaxAdsPerDay},
};
constexpr std::pair<const char*, std::string AdEntry::*> TEXTS[] = {
    {"Id", &AdEntry::Id},
    {"Type", &AdEntry::Type},
    {"LocationPrefix", &AdEntry::LocationPrefix},
    {"Location", &AdEntry::Location},
    {"CurrencyType", &AdEntry::CurrencyType},
};

template <class T>
bool IsSaved(const std::string& key, const JsonValue& value, T otherwise)
{
    try
    {
        return SaveManager::Instance()->Load(key, otherwise) == value.To<T>();
    }
    catch (const std::invalid_argument&)
    {
        // An invalid_argument counts as a mismatch, so that the caller can go on with another
        // type.
        return false;
    }
}

// The default is each time a value that doesn't fit.
bool IsSaved(const std::string& key, const JsonValue& value)
{
    // A missing key never matches, whatever value is required.
    if (!SaveManager::Instance()->ContainsKey(key))
        return false;
    // The default is "", so an empty required text couldn't be told from a load that fell back to
    // it.
    if (const std::string* const text = value.As<std::string>(); text && !text->empty())
        if (SaveManager::Instance()->Load(key, "") == *text)
            return true;
    // For a required true the default is false, so a fallback can't pass for a match.
    if (const bool* const flag = value.As<bool>())
        return SaveManager::Instance()->Load(key, !*flag) == *flag;
    // A number is tried as an int first and then as a float, each with the lowest value of its
    // type as the default.
    return IsSaved(key, value, std::numeric_limits<int>::min()) || IsSaved(key, value, std::numeric_limits<float>::lowest());
}
}

AdEntry AdEntry::FromHashtable(const Hashtable& table)
{
    // Members without a row in the tables, such as ShowExitGate and EntryPoint, keep their
    // defaults here; AdWrapperConfiguration sets those two afterwards.
    AdEntry entry;
    for (const auto& [key, field] : FLAGS)
        entry.*field = ReadSetting(table, key, entry.*field);
    for (const auto& [key, field] : NUMBERS)
        entry.*field = ReadSetting(table, key, entry.*field);
    // A missing key leaves the default, but a key with something other than a text empties the
    // member: a number under "Type" gives "" and not "Video".
    for (const auto& [key, field] : TEXTS)
        if (const JsonValue* const value = table.Find(key))
            entry.*field = value->As<std::string>() ? *value->As<std::string>() : "";
    if (const JsonValue* const keys = table.Find("RequiredKeys"); keys && keys->As<Hashtable>())
        entry.RequiredKeys = *keys->As<Hashtable>();
    return entry;
}

bool AdEntry::CheckRequiredKeys() const
{
    // An empty table passes, so an entry without RequiredKeys has no condition.
    return std::ranges::all_of(RequiredKeys, [](const Hashtable::sMember& member) { return IsSaved(member.Key, member.Value); });
}

std::vector<std::pair<std::string, JsonValue>> AdEntry::ToList() const
{
    return {
        {"Enabled", Enabled},
        {"LocationPrefix", LocationPrefix},
        {"Location", Location},
        {"Id", Id},
        {"Orientation", Orientation},
        {"CloseButtonTimer", CloseButtonTimer},
        {"Type", Type},
        {"IsWhiteListed", IsWhiteListed},
        {"UnpaidFrequency", UnpaidFrequency},
        {"PaidFrequency", PaidFrequency},
        {"SecondsBetweenInterstitials", SecondsBetweenInterstitials},
        {"ShowCloseButton", ShowCloseButton},
        {"CloseAutomatically", CloseAutomatically},
        {"UseBumperPage", UseBumperPage},
        {"ConfigLocation", ConfigLocation},
        {"CanSmallClick", CanSmallClick},
        {"Priority", Priority},
        {"RequiredKeys", RequiredKeys},
        {"EntryPoint", EntryPoint},
        {"CurrencyValue", CurrencyValue},
        {"CurrencyType", CurrencyType},
        {"MaxAdsPerDay", MaxAdsPerDay},
        {"ShowRewardGate", ShowRewardGate},
    };
}

Hashtable AdEntry::ToHashtable() const
{
    Hashtable table;
    for (auto& [key, value] : ToList())
        table[key] = std::move(value);
    return table;
}

AdConfig::AdType AdEntry::AdType() const
{
    if (const auto named = MemberNamed<AdConfig::AdType>(Type))
        return *named;
    const auto number = ParseNumber(Type);
    // Type may also hold the number of a member: "2" gives Video. "9" has no name and gives None,
    // as does a text that is no number, by way of 0.
    const auto type = AdConfig::AdType(int(number.value_or(0)));
    return NameOf(type).empty() ? AdConfig::AdType::None : type;
}
}
