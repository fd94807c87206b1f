#pragma once

#include "engine/resources/Bundle.h"
#include "platform/video/VideoResource.h"

namespace game
{
// A film that lies in a bundle: among the saved files or the packaged ones. It is opened when it is first needed.
class AssetBundleVideoResource : public VideoResource
{
    ENGINE_CLASS(AssetBundleVideoResource, VideoResource)

public:
    // None when there is no such bundle, or no such film in it.
    Ref<VideoClip> GetVideoClip() override;
    void Unload() { m_VideoClip = {}; }
    void Dispose();

    static Ref<Bundle> GetLoadedAssetBundle(std::string_view name);
    // "${Application.platform}" stands for the folder of the platform. Empty when it is nowhere.
    static std::filesystem::path GetAssetBundlePath(const std::string& relativePath);
    static bool FileExistsInPackagedAssets(const std::string& path);

private:
    std::string m_AssetBundlePath, m_AssetKey;

    Ref<Bundle> m_AssetBundle;
    Held<VideoClip> m_VideoClip;
};
}
