#pragma once

#include "modules/FrameworkSettings.h"

namespace game
{
// Where the maker's configurations come from, and how the game names itself there.
class DataServerClientSettings : public SettingsOfApp<DataServerClientSettings>
{
    ENGINE_CLASS(DataServerClientSettings, SettingsOfApp<DataServerClientSettings>)

public:
    std::string m_BrandName, m_AppName;
    // With a slash at the end. Without an address the package answers.
    std::string m_ProductionURL, m_DevelopmentURL;
    // The key whose owner signs the configurations, as XML with Modulus and Exponent. Without it nothing from outside is used.
    std::string m_PublicKey;

    bool HasAppKeys() const { return !m_BrandName.empty() && !m_AppName.empty(); }
};
}
