/*
 * Reads two lists of item names from a configuration and tells whether a name is in the inactive
 * one; Initialize must run before that is asked.
 */
#include "persistence/configuration/ActiveItemManager.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(ActiveItemManagerConfiguration)

void ActiveItemManagerConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    m_ActiveItems = document.Values().GetTexts("ACTIVE");
    m_InactiveItems = document.Values().GetTexts("INACTIVE");
}

void ActiveItemManager::Initialize()
{
    m_Configuration = MakeAsset<ActiveItemManagerConfiguration>();
    m_Configuration->Load();
}

bool ActiveItemManager::IsInactive(std::string_view itemName) const
{
    // The active list has no say: a name in both is inactive.
    return std::ranges::find(m_Configuration->InactiveItems(), itemName) != m_Configuration->InactiveItems().end();
}
}
