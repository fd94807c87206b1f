/*
 * Asks for product analytics to load and reports success without waiting; whether the module
 * counts as initialized is asked of the wrapper.
 */
#include "telemetry/ProductAnalyticsInitializer.h"

#include "telemetry/collector/ProductAnalyticsWrapper.h"

namespace game
{
ENGINE_FIELDS(ProductAnalyticsSettings)
ENGINE_FIELDS(ProductAnalyticsInitializer)

void ProductAnalyticsInitializer::InitializeModule()
{
    ProductAnalyticsWrapper::Load();
    OnSuccess();
}

bool ProductAnalyticsInitializer::IsModuleInitialized() const { return ProductAnalyticsWrapper::Initialized(); }
}
