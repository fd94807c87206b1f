#pragma once

#include "persistence/configuration/DynamicConfiguration.h"

namespace game
{
struct MainMenuTrayConfigData
{
    // Those that are not listed follow.
    std::vector<std::string> PackOrder;
    int PackInsertionRatio = 0;
    bool EnablePackInjection = false;
    bool OrderPacksAroundLastPlayedMap = false;
};

// In which order the main menu shows the packs.
class MainMenuTrayConfiguration : public DynamicConfiguration
{
    ENGINE_CLASS(MainMenuTrayConfiguration, DynamicConfiguration)

public:
    std::string Key() const override { return "MainMenuTrayConfig"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    const MainMenuTrayConfigData& Data() const { return m_Data; }

private:
    MainMenuTrayConfigData m_Data;
};
}
