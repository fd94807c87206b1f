#pragma once

#include "localization/TextTable.h"
#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Texts that are corrected without a new version of the game: { "pt-BR": { "PLAY": "Jogar" } }.
class OverridesConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(OverridesConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "LocalizationOverrides"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    // Empty for a language without any.
    TextTable Get(const std::string& localeID) const;

private:
    std::unordered_map<std::string, TextTable> m_Content;
};
}
