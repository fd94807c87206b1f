#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Names those whose work is in the game.
class CreditsConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(CreditsConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "Credits"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    // Line by line.
    const std::string& Content() const { return m_Content; }

    // Headings with their entries, and others below them.
    static std::string Parse(const ArrayList& nodes);

private:
    std::string m_Content;
};
}
