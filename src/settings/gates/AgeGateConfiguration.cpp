/*
 * Reads the rules of the gates from a JSON document and answers which kind of question a place
 * gets. LoadFromJsonFile takes the plain values first and passes the list of overrides, if there
 * is one, to LoadOverrides. GetLocationOverride then looks a place up among them and falls back to
 * the common kind.
 */
#include "settings/gates/AgeGateConfiguration.h"

#include "engine/data/Characters.h"
#include "persistence/configuration/ReadSetting.h"
#include "settings/gates/questions/ExitGateChallenge.h"

namespace game
{
ENGINE_FIELDS(AgeGateConfiguration)

std::vector<std::string> AgeGateConfiguration::AllPrints()
{
    std::vector<std::string> names;
    for (const auto print : AllMembers<ExitGateChallenge::eChallengeGraphic>())
        names.emplace_back(NameOf(print));
    return names;
}

void AgeGateConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    m_MaximumAge = ReadSetting(values, "MaximumAge", 114);
    m_MinimumAge = ReadSetting(values, "MinimumAge", 0);
    m_ShowCloseButton = ReadSetting(values, "ShowCloseButton", true);
    m_AgeEnteredDelay = ReadSetting<float>(values, "AgeEnteredDelay", 0);
    m_FullScreenCloseButtonEnabled = ReadSetting(values, "FullScreenCloseButtonEnabled", true);
    // The kind goes through its name, so that GetChallengeType can turn one that a configuration
    // may not name into DEFAULT.
    m_ChallengeType =
        AgeGate::GetChallengeType(NameOf(ReadSetting(values, "DefaultAgeGateChallengeType", AgeGate::eChallengeType::DEFAULT)));
    m_ShowESRBLogoInExitGate = ReadSetting(values, "ShowESRBLogoInExitGate", true);
    m_ExitGateImages = values.GetTexts("ExitGateImages");
    // An empty list stands for all prints, so the shirts are never left without one.
    if (m_ExitGateImages.empty())
        m_ExitGateImages = AllPrints();
    const JsonValue* const overrides = values.Find("AgeGateOverrides");
    if (const ArrayList* const list = overrides ? overrides->As<ArrayList>() : nullptr)
        LoadOverrides(*list);
}

void AgeGateConfiguration::LoadOverrides(const ArrayList& overrides)
{
    // A new list replaces the old one as a whole. A document without a list doesn't get here and
    // leaves the earlier overrides standing.
    m_OverridenChallengeLocations.clear();
    for (const JsonValue& value : overrides)
    {
        const Hashtable* const entry = value.As<Hashtable>();
        // An entry that is no object leaves both values empty and ends at the first warning; the
        // entries after it are still read.
        const auto location = entry ? entry->TryGetValue<std::string>("Location") : std::nullopt;
        const auto type = entry ? entry->TryGetValue<std::string>("OverrideChallengeType") : std::nullopt;
        if (!location)
            Depembo::LogWarning("Attempting to override Age Gate without a location");
        else if (!type)
            Depembo::LogWarning("Attempting to override Age Gate without an overriden Challenge Type");
        else
        {
            // Whoever names no kind that is known gets digits, also where all other places ask for something else.
            const AgeGate::eChallengeType named = AgeGate::GetChallengeType(*type);
            m_OverridenChallengeLocations[ToUpper(*location)] =
                named == AgeGate::eChallengeType::DEFAULT ? AgeGate::eChallengeType::SEQUENCE : named;
        }
    }
}

AgeGate::eChallengeType AgeGateConfiguration::GetLocationOverride(const std::string& location) const
{
    // The name is compared as it stands, while the keys are in capitals: "SETTINGS" can be found,
    // "settings" gets the common kind.
    const auto found = m_OverridenChallengeLocations.find(location);
    return found == m_OverridenChallengeLocations.end() ? m_ChallengeType : found->second;
}
}
