#pragma once

#include "modules/FrameworkSettings.h"

namespace game
{
// What saved values are signed and hidden with. Once the game has been given out none of it may change: older saves would be
// refused.
class SaveManagerSettings : public SettingsOfApp<SaveManagerSettings>
{
    ENGINE_CLASS(SaveManagerSettings, SettingsOfApp<SaveManagerSettings>)

public:
    // Around what is signed.
    std::string m_SignaturePrefix, m_SignatureSuffix;
    // Around the names that secure values have among the preferences.
    std::string m_NamePrefix, m_NameSuffix;
};
}
