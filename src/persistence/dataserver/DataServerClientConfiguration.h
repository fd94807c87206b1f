/*
 * Holds the production and the development address of the data server as a configuration with a
 * key of its own. OnCreate or LoadFromJsonFile fills them, and two getters hand them out.
 */
#pragma once

#include "persistence/configuration/FilterableConfiguration.h"

namespace game
{
// Where the data server is. It can announce that it moves.
class DataServerClientConfiguration : public FilterableConfiguration
{
    ENGINE_CLASS(DataServerClientConfiguration, FilterableConfiguration)

public:
    std::string Key() const override { return "DataServerClient"; }
    bool IsCacheEnabled() const override { return false; }
    void LoadFromJsonFile(const JSONFile& document) override;

    const std::string& ProductionURL() const { return m_ProductionURL; }
    const std::string& DevelopmentURL() const { return m_DevelopmentURL; }

protected:
    void OnCreate() override;

private:
    // Empty until OnCreate has run.
    std::string m_ProductionURL, m_DevelopmentURL;
};
}
