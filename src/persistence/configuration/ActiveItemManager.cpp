#include "persistence/configuration/ActiveItemManager.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(ActiveItemManagerConfiguration)

void ActiveItemManagerConfiguration::LoadFromJsonFile(const JSONFile& document)
{
    const auto read = [&](const char* key)
    {
        std::vector<std::string> names;
        const JsonValue* const member = document.Values().Find(key);
        if (const ArrayList* const list = member ? member->As<ArrayList>() : nullptr)
            for (const JsonValue& element : *list)
                if (const std::string* const name = element.As<std::string>())
                    names.push_back(*name);
        return names;
    };
    m_ActiveItems = read("ACTIVE");
    m_InactiveItems = read("INACTIVE");
}

void ActiveItemManager::Initialize()
{
    m_Configuration = MakeAsset<ActiveItemManagerConfiguration>();
    m_Configuration->Load();
}

bool ActiveItemManager::IsInactive(std::string_view itemName) const
{
    return std::ranges::find(m_Configuration->InactiveItems(), itemName) != m_Configuration->InactiveItems().end();
}
}
