/*
 * Builds the privacy policy that the player reads from the localized template and the current
 * setup of the game. Text asks FindFacts what holds, drops the lines whose condition fails, strips
 * the conditions from the others and fills in the placeholders. Nothing is cached, so a changed
 * setting shows at the next call.
 */
#include "settings/texts/PrivacyPolicyConfiguration.h"

#include "core/extensions/StringExtensions.h"
#include "persistence/cloud/CloudSaving.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/saving/SaveManager.h"
#include "settings/screen/SettingsInitializer.h"
#include "telemetry/collector/InstallAttributionConfiguration.h"
#include "telemetry/collector/InstallAttributionService.h"
#include "telemetry/collector/ProductAnalyticsConfiguration.h"
#include "telemetry/collector/ProductAnalyticsWrapper.h"

#include <sstream>

namespace game
{
ENGINE_FIELDS(PrivacyPolicyConfiguration)

namespace
{
std::set<std::string, std::less<>> FindFacts()
{
    std::set<std::string, std::less<>> facts;
    if (DataServerClient::HasServer())
        facts.insert("server");
    if (SaveManager::Instance()->Load(CloudSaving::CLOUD_SAVING_ACTIVE_SAVE_KEY, false))
        facts.insert("accounts");
    if (ProductAnalyticsWrapper::Configuration()->Enabled() || InstallAttributionService::Configuration()->Enabled())
        facts.insert("reports");
    // Must come before "maker" is added, or a filled-in owner alone would make the game count as
    // online.
    if (!facts.empty())
        facts.insert("online");
    const sMaker& maker = SettingsInitializer::Configuration()->Maker();
    // All three are needed, so a line that asks for "maker" can use each placeholder.
    if (!maker.m_Name.empty() && !maker.m_Address.empty() && !maker.m_PolicyDate.empty())
        facts.insert("maker");
    return facts;
}
}

std::string PrivacyPolicyConfiguration::Text() const
{
    const auto facts = FindFacts();
    std::string text;
    std::istringstream lines(Super::Text());
    for (std::string line; std::getline(lines, line);)
    {
        if (const std::size_t end = line.find("] "); line.starts_with('[') && end != line.npos)
        {
            const bool isDenied = line.starts_with("[no ");
            // In "[no online] Nothing", begin is 4 and end is 10, which gives "online"; erasing 12
            // characters then leaves "Nothing".
            const std::size_t begin = isDenied ? 4 : 1;
            // Drops the line if a wanted fact is missing or a denied one holds. An unknown word
            // counts as missing.
            if (facts.contains(line.substr(begin, end - begin)) == isDenied)
                continue;
            line.erase(0, end + 2);
        }
        text += line + "\n";
    }
    const sMaker& maker = SettingsInitializer::Configuration()->Maker();
    return ReplaceAll(ReplaceAll(ReplaceAll(text, "{maker}", maker.m_Name), "{address}", maker.m_Address), "{date}", maker.m_PolicyDate);
}
}
