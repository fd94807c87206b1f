#pragma once

#include "persistence/DynamicConfiguration.h"

namespace game
{
// Values that count in place of saved ones, so that a mistake in the game can be helped from afar.
class SaveManagerConfiguration : public DynamicConfiguration
{
    ENGINE_CLASS(SaveManagerConfiguration, DynamicConfiguration)

public:
    std::string Key() const override { return "SaveManager"; }
    // One that a later document no longer has stays in force until the app ends.
    void LoadFromJsonFile(const JSONFile& document) override;

    const Hashtable& Overrides() const { return m_SaveManagerOverrides; }

private:
    Hashtable m_SaveManagerOverrides;
};
}
