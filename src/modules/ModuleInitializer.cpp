/*
 * Runs a module's start and turns exceptions into a log entry and a reported failure.
 * AttemptInitialization checks the dependencies, then whether the module already stands or is
 * disabled, and only then calls InitializeModule.
 */
#include "modules/ModuleInitializer.h"

namespace game
{
ENGINE_FIELDS(ModuleInitializer, m_Dependencies)

void ModuleInitializer::Initialize()
{
    try
    {
        AttemptInitialization();
    }
    catch (const std::exception& error)
    {
        Log(HaltOnFailure() ? eLog::ERROR : eLog::WARNING, error.what());
        OnFailure();
    }
}

void ModuleInitializer::AttemptInitialization()
{
    std::string missing;
    for (const Ref<ModuleInitializer>& dependency : m_Dependencies)
        if (dependency && !dependency->IsInitialized())
            missing += (missing.empty() ? "" : ", ") + std::string(dependency->GetClass().m_Name);
    // Fail throws, so nothing below runs; Initialize catches it and reports the failure.
    if (!missing.empty())
        Fail("Uninitialized dependencies (" + missing + ").");
    // Starting a module again reports success without setting it up twice.
    if (IsInitialized())
        return OnSuccess();
    if (!IsEnabled())
        return LogWarning(std::string(GetClass().m_Name) + ": Module is disabled.");
    InitializeModule();
}

void ModuleInitializer::Fail(const std::string& reason) const
{
    throw std::runtime_error(std::string(GetClass().m_Name) + (reason.empty() ? "" : ": ") + reason);
}
}
