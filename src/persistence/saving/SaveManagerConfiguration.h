#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Values that count in place of saved ones, so that a mistake in the game can be helped from afar.
class SaveManagerConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(SaveManagerConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "SaveManager"; }
    // One that a later document no longer has stays in force until the app ends.
    void LoadFromJsonFile(const JSONFile& document) override;

    const Hashtable& Overrides() const { return m_SaveManagerOverrides; }

private:
    Hashtable m_SaveManagerOverrides;
};
}
