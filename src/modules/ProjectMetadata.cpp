/*
 * Collects name, version and SDK version of the modules from the version.xml files under a folder,
 * and finds a module by its name. UpdateProjectMetadataInfo replaces the whole list, which
 * GetModuleMetadata then searches.
 */
#include "modules/ProjectMetadata.h"

#include "core/log/Depembo.h"
#include "engine/data/Comparison.h"
#include "engine/data/Files.h"
#include "engine/data/Xml.h"

namespace game
{
ENGINE_FIELDS(ProjectMetadata, m_ModulesMetadata)

namespace
{
constexpr std::string_view TAGS = "Metadata";

ModuleMetadata ReadMetadata(const std::filesystem::path& file)
{
    const XmlElement root = ReadXml(ReadText(file));
    // The module element may be the root itself or a direct child of it.
    const auto module = root.Name() == "module" ? root : root.Child("module");
    if (!module)
        throw XmlError(file.string() + " describes no module");
    ModuleMetadata metadata{
        module->Attribute("name").value_or(""), SerializableVersion::Parse(module->Attribute("version").value_or("")), {}};
    // Without an sdk_version the field keeps its default and nothing is parsed.
    if (const std::string sdk = module->Attribute("sdk_version").value_or(""); !sdk.empty())
        metadata.m_SdkVersion = SerializableVersion::Parse(sdk);
    return metadata;
}
}

const ModuleMetadata* ProjectMetadata::GetModuleMetadata(std::string_view name) const
{
    if (name.empty())
        throw std::invalid_argument("Parameter \"name\" is null or empty.");
    // Upper and lower case do not matter; of two modules with the same name, the first is found.
    const auto found = std::ranges::find_if(m_ModulesMetadata, [&](const auto& module) { return EqualsIgnoringCase(module.m_Name, name); });
    // The pointer leads into m_ModulesMetadata, so it must not be used after the next
    // UpdateProjectMetadataInfo.
    return found == m_ModulesMetadata.end() ? nullptr : &*found;
}

void ProjectMetadata::UpdateProjectMetadataInfo(const std::filesystem::path& externalModulesPath)
{
    // Assigned only after all files have been read: one that throws leaves the earlier list as it
    // was.
    m_ModulesMetadata = GetModulesMetadata(externalModulesPath);
}

std::vector<ModuleMetadata> ProjectMetadata::GetModulesMetadata(const std::filesystem::path& externalModulesPath)
{
    if (!std::filesystem::is_directory(externalModulesPath))
        Depembo::LogError(TAGS, "There is no folder of modules " + externalModulesPath.string());
    std::vector<ModuleMetadata> modules;
    for (const std::filesystem::path& file : ListFiles(externalModulesPath, "version.xml"))
        modules.push_back(ReadMetadata(file));
    return modules;
}
}
