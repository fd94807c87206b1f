/*
 * Merges the document's SaveManagerOverrides table into the overrides already held, replacing
 * equal names and skipping empty ones; without such a table nothing changes.
 */
#include "persistence/saving/SaveManagerConfiguration.h"

namespace game
{
ENGINE_FIELDS(SaveManagerConfiguration)

void SaveManagerConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const JsonValue* const member = document.Values().Find("SaveManagerOverrides");
    const Hashtable* const overrides = member ? member->As<Hashtable>() : nullptr;
    if (!overrides)
        return;
    for (const auto& [key, value] : *overrides)
        if (!key.empty())
            m_SaveManagerOverrides[key] = value;
}
}
