#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class InitializationScreen;

class InitializationSettings : public ModuleSettings
{
    ENGINE_CLASS(InitializationSettings, ModuleSettings)

public:
    Ref<InitializationScreen> GetInitializationScreen() const { return m_InitializationScreen; }

private:
    Ref<InitializationScreen> m_InitializationScreen;
};

// Shows the start-up screen. It stands first in the list, and nobody waits for it.
class InitializationInitializer : public ModuleInitializerWith<InitializationSettings>
{
    ENGINE_CLASS(InitializationInitializer, ModuleInitializerWith<InitializationSettings>)

public:
    bool IsReporting() const override { return false; }

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override { return true; }
};
}
