/*
 * Gives the telemetry one user property for each configured module that the project knows and that
 * has a version. The property is named after the module's metadata, not after the configured
 * entry.
 */
#include "telemetry/PemboTelemetryWrapperPostInitializationAction.h"

#include "engine/data/Format.h"
#include "modules/ProjectMetadata.h"
#include "telemetry/PemboTelemetry.h"
#include "telemetry/PemboTelemetryWrapperConfiguration.h"

namespace game
{
ENGINE_FIELDS(PemboTelemetryWrapperPostInitializationAction)

namespace
{
constexpr std::string_view MODULE_KEY = "MODULE";

// That of what it wraps comes first: "4.2_1.3.0".
std::string VersionOf(const ModuleMetadata& module)
{
    const std::string sdk = module.m_SdkVersion ? module.m_SdkVersion->m_Value : "";
    // Without an SDK version the underscore goes too: "1.3.0" alone.
    return (sdk.empty() ? "" : sdk + "_") + module.m_Version.m_Value;
}
}

void PemboTelemetryWrapperPostInitializationAction::Invoke()
{
    const Ref<ProjectMetadata> project = ProjectMetadata::Instance();
    TelemetryParameters versions;
    // Without a project, or for an empty or unknown name, the module is skipped and the others
    // still count.
    for (const std::string& name : PemboTelemetry::Configuration()->ModulesUserProperties)
        if (const ModuleMetadata* const module = project && !name.empty() ? project->GetModuleMetadata(name) : nullptr)
            if (const std::string version = VersionOf(*module); !version.empty() && !module->m_Name.empty())
                versions[Format("{0}_{1}", MODULE_KEY, module->m_Name)] = version;
    PemboTelemetry::SetUserProperties(versions);
}
}
