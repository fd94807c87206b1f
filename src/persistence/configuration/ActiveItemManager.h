#pragma once

#include "core/singletons/Singleton.h"
#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Lists items that are switched on or off from afar.
class ActiveItemManagerConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(ActiveItemManagerConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "ActiveItems"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    const std::vector<std::string>& ActiveItems() const { return m_ActiveItems; }
    const std::vector<std::string>& InactiveItems() const { return m_InactiveItems; }

private:
    std::vector<std::string> m_ActiveItems, m_InactiveItems;
};

// Knows whether an item has been switched off.
class ActiveItemManager : public Singleton<ActiveItemManager>
{
public:
    void Initialize() override;
    bool IsInactive(std::string_view itemName) const;

private:
    Held<ActiveItemManagerConfiguration> m_Configuration;
};
}
