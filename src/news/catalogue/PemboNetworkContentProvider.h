#pragma once

#include "core/singletons/Singleton.h"
#include "engine/render/Texture.h"
#include "news/catalogue/CachedDownloadRequest.h"

#include <deque>
#include <set>

namespace game
{
// Has the pictures and films of the maker's other games: it fetches what is missing, one list after the other, keeps it on the device,
// and throws away what nobody shows any more.
class PemboNetworkContentProvider : public Singleton<PemboNetworkContentProvider>
{
public:
    // With less room on the device, nothing is kept.
    static constexpr std::int64_t MIN_REQUIRED_SPACE = 1'000'000;

    // One for each address: it is there, or can't be had. The last one of a list is heard after the list's own call.
    Event<Ref<CachedDownloadRequest>> DownloadCompleted, DownloadFailed;

    // All who show them.
    enum class eClient
    {
        DRAWER,
        HUB,
        HUB_BUTTON,
    };

    // The call comes when all of the list has ended, at once when it is on the device.
    void Download(std::vector<std::string> uris, std::function<void()> downloadCompleted = {});
    // Says what a client shows from now on, beside what he has shown before. Files go when all have said so.
    void QueueCachedAssetsCleanup(eClient client, const std::vector<std::string>& uris);

    // By its name in the catalogue, or by its whole address. None as long as it is not there. Whoever holds one shares it.
    Held<Texture> GetTextureForUri(const std::string& assetName);
    Held<Texture> GetTextureForRemoteURI(const std::string& uri);
    // Whether there would be one, without reading it.
    bool HasTextureForUri(const std::string& assetName) const;

    // Addresses that are there.
    int TextureCount() const { return int(m_UriRequest.size()); }
    int ActiveRequestsCount() const { return int(m_ActiveRequests.size()); }

private:
    struct RequestInfo
    {
        std::vector<std::string> Uris;
        std::function<void()> DownloadCompleted;
    };

    void ProcessNextRequest();
    void OnCompleted(Ref<CachedDownloadRequest> request);
    void OnFailed(Ref<CachedDownloadRequest> request);
    void Finish(Ref<CachedDownloadRequest> request);
    void FinishList(const std::string& lastUri);
    void SaveToDevice(const std::string& lastUri);
    void CleanUp();
    Held<Texture> FindTexture(const std::string& uri);
    static Held<Texture> LoadTexture(const std::filesystem::path& file);

    std::deque<RequestInfo> m_QueuedRequest;
    bool m_IsProcessing = false;
    std::function<void()> m_CurrentCall;
    // Of the present list: those that are still to end, and those that are under way or to be written.
    std::size_t m_RequestCount = 0;
    std::vector<Held<CachedDownloadRequest>> m_ActiveRequests, m_CompletedRequests;
    bool m_CanSaveToDevice = true;

    // Files by their addresses, and what is being shown of them.
    std::map<std::string, std::filesystem::path> m_UriRequest;
    std::map<std::string, Ref<Texture>> m_Textures;

    std::set<std::filesystem::path> m_CachedAssets;
    // Who has yet to say what he shows. Some begin late: their files wait for them.
    std::set<eClient> m_CleanupRequestsRequired = {eClient::DRAWER, eClient::HUB, eClient::HUB_BUTTON};
};
}
