/*
 * Declares the two settings of the button's module and the initializer that hands them to the
 * manager.
 */
#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class PemboNetworkHubButtonSettings : public ModuleSettings
{
    ENGINE_CLASS(PemboNetworkHubButtonSettings, ModuleSettings)

public:
    const std::string& OverlayTemplatePath() const { return m_OverlayTemplatePath; }
    bool UseUnscaledTime() const { return m_UseUnscaledTime; }

private:
    std::string m_OverlayTemplatePath;
    // If true, the pauses between pictures, the slides and the timer after a tap run on real time,
    // even while game time is slowed or stopped.
    bool m_UseUnscaledTime = false;
};

// The button that leads to the maker's other games.
class PemboNetworkHubButtonInitializer : public ModuleInitializerWith<PemboNetworkHubButtonSettings>
{
    ENGINE_CLASS(PemboNetworkHubButtonInitializer, ModuleInitializerWith<PemboNetworkHubButtonSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
