#pragma once

#include "persistence/configuration/FilterableConfiguration.h"
#include "persistence/configuration/UrlMap.h"

namespace game
{
// When parents are asked how they like the game, and where they can say so. Before the first document they never are.
class RateThisAppConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(RateThisAppConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "RateThisApp"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    // The page of the store, without what stands behind its path. Empty without a store.
    std::string Url() const;
    // Where a store says which number a game has. Empty where none is needed.
    const std::string& LookUpUrl() const { return m_LookUpUrl; }
    // Whether the question may come at all.
    bool ShowToPaid() const { return m_ShowToPaid; }
    // How often the child must have played before, in this run and in all.
    int MinLoopsSession() const { return m_MinLoopsSession; }
    int MinLoopsLifetime() const { return m_MinLoopsLifetime; }
    // Questions in one run.
    int MaxPerSession() const { return m_MaxPerSession; }
    bool UseAgeGate() const { return m_UseAgeGate; }

private:
    PlatformSpecificUrl m_PlatformUrl;
    std::string m_LookUpUrl;
    bool m_ShowToPaid = false, m_UseAgeGate = false;
    int m_MinLoopsSession = 0, m_MinLoopsLifetime = 0, m_MaxPerSession = 0;
};
}
