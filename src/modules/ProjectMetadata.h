#pragma once

#include "core/singletons/ScriptableSingleton.h"
#include "modules/SerializableVersion.h"

namespace game
{
// A part of the framework as the app was built with it.
struct ModuleMetadata
{
    std::string m_Name;
    SerializableVersion m_Version;
    // Of what it wraps, when that comes from outside.
    std::optional<SerializableVersion> m_SdkVersion;
    ENGINE_RECORD(m_Name, m_Version, m_SdkVersion)
};

// What the app is made of.
class ProjectMetadata : public ScriptableSingleton<ProjectMetadata>
{
    ENGINE_CLASS(ProjectMetadata, ScriptableSingleton<ProjectMetadata>)

public:
    static constexpr std::string_view RESOURCE_PATH = "Metadata/ProjectMetadata";

    const std::vector<ModuleMetadata>& ModulesMetadata() const { return m_ModulesMetadata; }
    // In any letter case. None for an unknown one; throws std::invalid_argument for an empty one.
    const ModuleMetadata* GetModuleMetadata(std::string_view name) const;

    // While the app is being made: takes over what the modules below a folder say of themselves in their "version.xml".
    void UpdateProjectMetadataInfo(const std::filesystem::path& externalModulesPath);
    static std::vector<ModuleMetadata> GetModulesMetadata(const std::filesystem::path& externalModulesPath);

private:
    std::vector<ModuleMetadata> m_ModulesMetadata;
};
}
