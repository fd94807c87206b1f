#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class ProductAnalyticsSettings : public ModuleSettings
{
    ENGINE_CLASS(ProductAnalyticsSettings, ModuleSettings)
};

// Reports how the game is played, where an owner has a collector for it.
class ProductAnalyticsInitializer : public ModuleInitializerWith<ProductAnalyticsSettings>
{
    ENGINE_CLASS(ProductAnalyticsInitializer, ModuleInitializerWith<ProductAnalyticsSettings>)

protected:
    void InitializeModule() override;
    // Only once a document has switched it on.
    bool IsModuleInitialized() const override;
};
}
