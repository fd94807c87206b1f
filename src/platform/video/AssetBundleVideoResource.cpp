/*
 * Finds a film's bundle, opens it when the film is first asked for and keeps both until they are
 * let go. A bundle that is already loaded is preferred, then a saved file, then a packaged one.
 * Unload drops only the film, so the next request loads it from the bundle still held, while
 * Dispose drops both.
 */
#include "platform/video/AssetBundleVideoResource.h"

#include "core/files/PlatformDirectoryResolver.h"
#include "core/log/Depembo.h"
#include "engine/data/Comparison.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceCalls.h"
#include "engine/resources/ResourceFolders.h"

namespace game
{
ENGINE_FIELDS(AssetBundleVideoResource, m_AssetBundlePath, m_AssetKey)

Ref<VideoClip> AssetBundleVideoResource::GetVideoClip()
{
    // Only success is kept: where no bundle or film was found, the next call searches again.
    if (!m_AssetBundle && !m_AssetBundlePath.empty())
    {
        m_AssetBundle = GetLoadedAssetBundle(std::filesystem::path(m_AssetBundlePath).filename().string());
        const std::filesystem::path path = m_AssetBundle ? "" : GetAssetBundlePath(m_AssetBundlePath);
        if (!path.empty())
            m_AssetBundle = Bundle::Open(path);
    }
    if (m_AssetBundle && !m_VideoClip)
        m_VideoClip = m_AssetBundle->Load<VideoClip>(m_AssetKey);
    return m_VideoClip;
}

void AssetBundleVideoResource::Dispose()
{
    // The film is let go before the bundle that it came from is closed.
    Unload();
    if (m_AssetBundle)
        m_AssetBundle->Close();
    m_AssetBundle = nullptr;
}

// Their names have no ending.
Ref<Bundle> AssetBundleVideoResource::GetLoadedAssetBundle(std::string_view name)
{
    // The ending is cut off before comparing, so "Intro.bundle" finds a loaded "intro".
    const std::string stem = std::filesystem::path(name).stem();
    for (const Ref<Bundle>& bundle : Bundle::All())
        if (EqualsIgnoringCase(bundle->Name(), stem))
            return bundle;
    return {};
}

std::filesystem::path AssetBundleVideoResource::GetAssetBundlePath(const std::string& relativePath)
{
    constexpr std::string_view PLATFORM = "${Application.platform}";
    std::string path = relativePath;
    // Replaces each occurrence; the loop ends because the platform's name doesn't hold the
    // placeholder itself.
    for (std::size_t at; (at = path.find(PLATFORM)) != path.npos;)
        path.replace(at, PLATFORM.size(), PlatformDirectoryResolver::GetPlatformName());
    // A saved copy wins over a packaged one with the same path.
    if (const auto saved = DataFolder() / path; std::filesystem::exists(saved))
        return saved;
    return FileExistsInPackagedAssets(path) ? PackagedFile(path) : std::filesystem::path();
}

bool AssetBundleVideoResource::FileExistsInPackagedAssets(const std::string& path)
{
    try
    {
        return DeviceCalls::Ask<bool>("com.pembo.videos.Videos", "fileExistsInPackagedAssets", {path});
    }
    catch (const DeviceError& error)
    {
        // A failed question counts as a missing file, so the caller gets an empty path and no film
        // instead of an exception.
        Depembo::LogException("Videos", error);
        return false;
    }
}
}
