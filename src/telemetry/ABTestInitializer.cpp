/*
 * Starts the experiments as a module and reports success once ABTest::Initialize returns;
 * readiness is read from ABTest, not stored here.
 */
#include "telemetry/ABTestInitializer.h"

#include "telemetry/ABTest.h"

namespace game
{
ENGINE_FIELDS(ABTestSettings)
ENGINE_FIELDS(ABTestInitializer)

void ABTestInitializer::InitializeModule()
{
    ABTest::Initialize();
    OnSuccess();
}

bool ABTestInitializer::IsModuleInitialized() const { return ABTest::IsInitialized(); }
}
