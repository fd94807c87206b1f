#pragma once

#include "modules/ModuleSettings.h"

namespace game
{
// Where the bundles of spoken lines lie: "Bundles/Android/voiceovers.en.bundle" has those in English.
struct AssetBundleSettings
{
    std::string m_BaseFileName = "voiceovers";
    std::string m_FileExtension = "bundle";
    std::string m_RelativePath = "Bundles/";
    ENGINE_RECORD(m_BaseFileName, m_FileExtension, m_RelativePath)
};

class VoiceOverSettings : public ModuleSettings
{
    ENGINE_CLASS(VoiceOverSettings, ModuleSettings)

public:
    const AssetBundleSettings& GetAssetBundleSettings() const { return m_AssetBundleSettings; }

private:
    AssetBundleSettings m_AssetBundleSettings;
};
}
