#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

#include <chrono>

namespace game
{
// How far the clock may be off and still be trusted, and how often that is looked at.
class ValidatedTimeConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(ValidatedTimeConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "ValidatedTime"; }
    void LoadFromJsonFile(const JSONFile& document) override;

    std::chrono::seconds ErrorMargin() const { return m_ErrorMargin; }
    // Seconds; 0 means every frame.
    int RefreshInterval() const { return m_RefreshInterval; }

private:
    struct Defaults
    {
        static constexpr std::chrono::seconds ERROR_MARGIN = std::chrono::hours(6);
        static constexpr int REFRESH_INTERVAL = 300;
    };

    std::chrono::seconds m_ErrorMargin = Defaults::ERROR_MARGIN;
    int m_RefreshInterval = Defaults::REFRESH_INTERVAL;
};
}
