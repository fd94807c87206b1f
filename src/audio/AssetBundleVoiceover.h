#pragma once

#include "audio/VoiceOverSettings.h"
#include "audio/VoiceoverResource.h"

namespace game
{
// A spoken line whose sound comes in a bundle, one for each language. A bundle among the player's data, where updates are put,
// goes before the one that the game brought along.
class AssetBundleVoiceover : public VoiceoverResource
{
    ENGINE_CLASS(AssetBundleVoiceover, VoiceoverResource)

public:
    Ref<AudioClip> GetAudioClip() override;

    // That of the player's language, or of the nearest that has one; empty without.
    static std::filesystem::path GetAssetBundlePath(const AssetBundleSettings& settings);
    // How bundles call the language that the first versions called so, such as "en-gb" for EN_GB.
    static std::string ConvertLegacyLocaleID(std::string_view id);

private:
    // Of the sound. Empty when it is called like the line.
    std::string m_AudioClipName;
};
}
