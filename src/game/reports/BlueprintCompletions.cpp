/*
 * Keeps a list of blueprint ids with a done flag, read from one saved string and written back
 * whole. The constructor parses the string, Set changes one entry and Save joins all of them
 * again, so an id must not contain ';' or '='.
 */
#include "game/reports/BlueprintCompletions.h"

#include "engine/data/Comparison.h"
#include "persistence/saving/SaveManager.h"
#include "telemetry/TelemetryText.h"

#include <algorithm>
#include <ranges>

namespace game
{
BlueprintCompletions::BlueprintCompletions()
{
    const std::string saved = SaveManager::Instance()->Load(SAVE_KEY, "");
    for (const auto part : std::views::split(saved, ';'))
    {
        const std::string_view record(part.begin(), part.end());
        const std::string_view id = record.substr(0, record.find('='));
        const bool isNew = std::ranges::find(m_Statuses, id, &std::pair<std::string, bool>::first) == m_Statuses.end();
        // The saved text ends in ';', so its last part is empty and is dropped here. A record
        // without '=' yields an empty value, which is not "True".
        if (!id.empty() && isNew)
            m_Statuses.emplace_back(id, engine::EqualsIgnoringCase(record.substr(std::min(id.size() + 1, record.size())), "True"));
    }
}

int BlueprintCompletions::NumberOfCompleted() const
{
    return int(std::ranges::count(m_Statuses, true, &std::pair<std::string, bool>::second));
}

void BlueprintCompletions::Set(std::string_view id, bool isCompleted)
{
    // An unknown id is saved even when it is not completed, a known one only if its flag changes.
    const auto found = std::ranges::find(m_Statuses, id, &std::pair<std::string, bool>::first);
    if (found == m_Statuses.end())
        m_Statuses.emplace_back(id, isCompleted);
    else if (std::exchange(found->second, isCompleted) == isCompleted)
        return;
    Save();
}

void BlueprintCompletions::Save() const
{
    std::string text;
    for (const auto& [id, isCompleted] : m_Statuses)
        text += id + "=" + TelemetryText(isCompleted) + ";";
    SaveManager::Instance()->Save(SAVE_KEY, text);
}
}
