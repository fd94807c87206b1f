#pragma once

#include "app/modules/ModuleSettings.h"

namespace game
{
// What saved values are signed and hidden with. Once the game has been given out none of it may change: older saves would be
// refused.
class SaveManagerSettings : public ModuleSettings
{
    ENGINE_CLASS(SaveManagerSettings, ModuleSettings)

public:
    // Around what is signed.
    std::string m_SignaturePrefix, m_SignatureSuffix;
    // Around the names that secure values have among the preferences.
    std::string m_NamePrefix, m_NameSuffix;

    // Those of the app, else the defaults.
    static Held<SaveManagerSettings> Get();
};
}
