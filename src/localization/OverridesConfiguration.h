#pragma once

#include "localization/TextTable.h"
#include "persistence/DynamicConfiguration.h"

namespace game
{
// Texts that are corrected without a new version of the game: { "pt-BR": { "PLAY": "Jogar" } }.
class OverridesConfiguration : public DynamicConfiguration
{
    ENGINE_CLASS(OverridesConfiguration, DynamicConfiguration)

public:
    std::string Key() const override { return "LocalizationOverrides"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    // Empty for a language without any.
    TextTable Get(const std::string& localeID) const;

private:
    std::unordered_map<std::string, TextTable> m_Content;
};
}
