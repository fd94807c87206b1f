/*
 * Makes the metadata of a document from the class that reads it. The class name leads through a
 * fixed table to the name of a module, ProjectMetadata gives that module's data, and its versions
 * are written as text. When no module is found the result is still usable, with "0" as its
 * version.
 */
#include "persistence/configuration/Metadata.h"

#include "core/log/Depembo.h"
#include "modules/ProjectMetadata.h"
#include "persistence/configuration/DynamicConfiguration.h"

#include <algorithm>

namespace game
{
namespace
{
// A new configuration class needs a row here, or its documents get version "0". Several classes
// can share a module, as ActiveItemManagerConfiguration and PackDefinitionConfiguration share
// PackDefinition, but a class should stand here once, because the search stops at the first match.
constexpr struct
{
    std::string_view m_Module, m_Class;
} MODULES[] = {
    {"com.pembo.abtest", "ABTestConfiguration"},
    {"com.pembo.localization", "LocalizationConfiguration"},
    {"com.pembo.localization", "OverridesConfiguration"},
    {"com.pembo.pembonetwork", "AdvertisementHelperConfiguration"},
    {"com.pembo.pembonetwork", "CrossPromoConfiguration"},
    {"com.pembo.pembonetwork", "PemboNetworkConfiguration"},
    {"com.pembo.pembonetwork", "PemboNetworkCreativesConfiguration"},
    {"com.pembo.pembonetwork", "PemboNetworkHubButtonConfiguration"},
    {"com.pembo.pembonetwork", "PemboNetworkHubCampaignConfiguration"},
    {"com.pembo.pembonetwork", "PemboNetworkHubConfiguration"},
    {"com.pembo.pembonetwork", "PemboNetworkHubLayoutConfiguration"},
    {"AgeGate", "AgeGateConfiguration"},
    {"AssetDownloader", "PathsConfiguration"},
    {"AssetDownloader", "StructureConfiguration"},
    {"Configuration", "ConfigurationManagerConfiguration"},
    {"DataServerClient", "DataServerClientConfiguration"},
    {"HardwareManager", "NetworkConfiguration"},
    {"LegalRequirements", "LegalPopupConfiguration"},
    {"Localization", "LocalizationManagerConfiguration"},
    {"NativeUtilities", "NativeWebViewConfiguration"},
    {"PackDefinition", "ActiveItemManagerConfiguration"},
    {"PackDefinition", "PackDefinitionConfiguration"},
    {"PemboSettings", "CreditsConfiguration"},
    {"PemboSettings", "HelpAndFaqConfiguration"},
    {"PemboSettings", "HelpConfiguration"},
    {"PemboSettings", "PrivacyPolicyConfiguration"},
    {"PemboSettings", "SettingsConfiguration"},
    {"PemboSettings", "UserAgreementConfiguration"},
    {"PemboTelemetryWrapper", "PemboTelemetryWrapperConfiguration"},
    {"PemboUI", "PemboUIConfiguration"},
    {"RateThisApp", "RateThisAppConfiguration"},
    {"SaveManager", "SaveManagerConfiguration"},
    {"Updates", "UpdatesConfiguration"},
    {"Utilities", "ValidatedTimeConfiguration"},
};

const ModuleMetadata* FindModule(const Class& type)
{
    // Passing a class of another kind is a mistake of the caller and throws; a missing row below
    // is only logged and gives null.
    if (!type.Is(DynamicConfiguration::StaticClass()))
        throw std::invalid_argument(std::string(type.m_Name) + " is not a subclass of DynamicConfiguration.");
    // MODULES is a plain array, so the search gives a pointer, and std::end stands for not found.
    // Names must match exactly.
    const auto* const known = std::ranges::find(MODULES, type.m_Name, [](const auto& entry) { return entry.m_Class; });
    if (known != std::end(MODULES))
        return ProjectMetadata::Instance()->GetModuleMetadata(known->m_Module);
    Depembo::LogError("Metadata", "Unable to locate module name \"" + std::string(type.m_Name) + "\" in the type-to-module-name-map.");
    return nullptr;
}
}

Hashtable Metadata::CreateHashtable(const Class& type)
{
    const ModuleMetadata* const module = FindModule(type);
    Hashtable metadata;
    // Left out altogether when the module has no SDK version, instead of being written empty.
    if (module && module->m_SdkVersion)
        metadata["SdkVersion"] = module->m_SdkVersion->Text();
    // Written as text because DynamicConfiguration::LoadMetadata reads it as a string and ignores
    // a document without it.
    metadata["Version"] = module ? module->m_Version.Text() : "0";
    return metadata;
}
}
