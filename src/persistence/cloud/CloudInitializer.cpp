/*
 * Starts cloud saving as a module and makes it available as the ICloudSaving service.
 */
#include "persistence/cloud/CloudInitializer.h"

#include "core/singletons/CoreServices.h"
#include "persistence/cloud/CloudSaving.h"

namespace game
{
ENGINE_FIELDS(CloudInitializer)

void CloudInitializer::InitializeModule()
{
    const auto saving = std::make_shared<CloudSaving>();
    if (!saving->Initialize())
        return OnFailure();
    // Registered only after Initialize has succeeded, because IsModuleInitialized takes a
    // registered service as the sign of success.
    CoreServices::Set<ICloudSaving>(saving);
    OnSuccess();
}

bool CloudInitializer::IsModuleInitialized() const { return bool(CoreServices::Get<ICloudSaving>()); }
}
