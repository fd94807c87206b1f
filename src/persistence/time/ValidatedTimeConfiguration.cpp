/*
 * Takes the margin and the interval from the JSON values, with the defaults for what isn't there.
 */
#include "persistence/time/ValidatedTimeConfiguration.h"

namespace game
{
ENGINE_FIELDS(ValidatedTimeConfiguration)

void ValidatedTimeConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const Hashtable& values = document.Values();
    m_ErrorMargin = Defaults::ERROR_MARGIN;
    // A table replaces the default as a whole, and its missing parts count as 0: 2 hours and 30
    // minutes give 9000 seconds.
    if (const Hashtable* const margin = values.GetTable("ErrorMargin"))
        m_ErrorMargin = std::chrono::days(margin->GetValue("Days", 0)) + std::chrono::hours(margin->GetValue("Hours", 0)) +
                        std::chrono::minutes(margin->GetValue("Minutes", 0)) + std::chrono::seconds(margin->GetValue("Seconds", 0));
    m_RefreshInterval = std::max(0, values.GetValue("RefreshInterval", Defaults::REFRESH_INTERVAL));
}
}
