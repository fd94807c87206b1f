#pragma once

#include "modules/FrameworkSettings.h"
#include "modules/ModuleInitializer.h"

namespace game
{
class CrossPromoSettings : public SettingsOfApp<CrossPromoSettings>
{
    ENGINE_CLASS(CrossPromoSettings, SettingsOfApp<CrossPromoSettings>)

public:
    // Of the page around the drawer. Without it, whatever plays goes on.
    const std::string& CrossPromoSceneMusic() const { return m_CrossPromoSceneMusic; }

private:
    std::string m_CrossPromoSceneMusic;
};

// The drawer with the maker's other games.
class CrossPromoInitializer : public ModuleInitializerWith<CrossPromoSettings>
{
    ENGINE_CLASS(CrossPromoInitializer, ModuleInitializerWith<CrossPromoSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
