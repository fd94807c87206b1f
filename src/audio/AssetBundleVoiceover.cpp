/*
 * Loads the sound of a spoken line from a language bundle. GetAudioClip asks BundleOfLanguage,
 * which keeps its bundle in state that all lines share and opens one through the path search when
 * it has none. That search goes through the fallback languages and, for each, through the data
 * folders.
 */
#include "audio/AssetBundleVoiceover.h"

#include "audio/AudioClips.h"
#include "core/files/PlatformDirectoryResolver.h"
#include "engine/data/Characters.h"
#include "engine/data/DataFolder.h"
#include "engine/resources/Bundle.h"
#include "engine/resources/ResourceFolders.h"
#include "modules/FrameworkSettings.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(AssetBundleVoiceover, m_AudioClipName)

namespace
{
// One is open at a time, for all lines.
struct sOpenBundle
{
    Ref<Bundle> m_Bundle;
    // The first fallback language at the time, which need not be that of the bundle: if the
    // fallbacks are fr-CA and fr and only fr has a bundle, this holds fr-CA.
    std::string m_Locale;
};
PerRun<sOpenBundle> s_Open;

Ref<Bundle> OpenBundle()
{
    const Ref<VoiceOverSettings> settings =
        FrameworkSettings::Instance() ? FrameworkSettings::Instance()->Get<VoiceOverSettings>() : Ref<VoiceOverSettings>();
    if (!settings)
        return {};
    const std::filesystem::path path = AssetBundleVoiceover::GetAssetBundlePath(settings->GetAssetBundleSettings());
    return path.empty() ? Ref<Bundle>() : Bundle::Open(path);
}

Ref<Bundle> BundleOfLanguage()
{
    const std::vector<std::string> locales = AudioClips::GetFallbackLocaleIdentifiers();
    const std::string locale = locales.empty() ? "" : locales.front();
    if (s_Open->m_Locale != locale)
    {
        if (s_Open->m_Bundle)
            s_Open->m_Bundle->Close();
        s_Open->m_Locale = locale;
    }
    // As long as no bundle was found, each call searches again, so one that is put on disk during
    // the run is picked up.
    if (!s_Open->m_Bundle)
        s_Open->m_Bundle = OpenBundle();
    return s_Open->m_Bundle;
}
}

Ref<AudioClip> AssetBundleVoiceover::GetAudioClip()
{
    const Ref<Bundle> bundle = BundleOfLanguage();
    return bundle ? bundle->Load<AudioClip>(m_AudioClipName.empty() ? Name() : m_AudioClipName) : Ref<AudioClip>();
}

std::string AssetBundleVoiceover::ConvertLegacyLocaleID(std::string_view id)
{
    // EN_GB turns into en_gb and then en-gb. Both special cases are spelt with an underscore, so
    // they have to be tested before it is replaced.
    std::string converted = ToLower(id);
    if (converted == "es_la")
        return "es-419";
    if (converted == "pt_br")
        return "pt";
    std::ranges::replace(converted, '_', '-');
    return converted;
}

std::filesystem::path AssetBundleVoiceover::GetAssetBundlePath(const AssetBundleSettings& settings)
{
    std::vector<std::filesystem::path> folders{DataFolder()};
    // The order is the precedence: the data folder first, then the resource folders from the last
    // to the first.
    folders.insert(folders.end(), ResourceFolders().rbegin(), ResourceFolders().rend());
    const std::string extension = settings.m_FileExtension.empty() ? "" : "." + settings.m_FileExtension;
    // Language counts before folder. A bundle in the first language wins from the last folder,
    // even when the data folder has one in the second language.
    for (const std::string& locale : AudioClips::GetFallbackLocaleIdentifiers())
        for (const std::filesystem::path& folder : folders)
        {
            // Base name "vo", language "de" and extension "bundle" give vo.de.bundle. Without an
            // extension the name is vo.de, with no dot at its end.
            const std::filesystem::path path = folder / settings.m_RelativePath / PlatformDirectoryResolver::GetPlatformName() /
                                               (settings.m_BaseFileName + "." + locale + extension);
            if (!locale.empty() && std::filesystem::exists(path))
                return path;
        }
    return {};
}
}
