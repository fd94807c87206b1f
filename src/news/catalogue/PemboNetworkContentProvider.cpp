/*
 * Works through queued lists of addresses one at a time, and reads textures from the files they
 * leave. Within a list all requests run side by side; each end goes through Finish, and the last
 * one writes the downloads, makes the list's call and starts the next list. m_UriRequest then
 * leads from an address to its file, and m_Textures to a picture already in use. Cleaning up is
 * separate and waits for all clients.
 */
#include "news/catalogue/PemboNetworkContentProvider.h"

#include "core/log/Depembo.h"
#include "device/Utils.h"
#include "engine/data/Comparison.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "news/catalogue/ConfigURIs.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
namespace
{
// Masks are made of their alpha alone. They are known by their own name: the game may lie in any folder.
Held<Texture> ReadTexture(const std::filesystem::path& file)
{
    const Picture picture = ReadPicture(file);
    if (!engine::Contains(file.filename().string(), "mask", eComparison::ORDINAL_IGNORE_CASE))
        return Texture::Make(picture);
    const Held<Texture> mask = Texture::Make(picture.m_Width, picture.m_Height, eTextureFormat::ALPHA);
    mask->SetPicture(picture);
    return mask;
}
}

// Lists

void PemboNetworkContentProvider::Download(std::vector<std::string> uris, std::function<void()> downloadCompleted)
{
    m_QueuedRequest.push_back({std::move(uris), std::move(downloadCompleted)});
    if (!m_IsProcessing)
        ProcessNextRequest();
}

void PemboNetworkContentProvider::ProcessNextRequest()
{
    if (m_QueuedRequest.empty())
        return;
    // Moved into a local, because the last Send below may end this list and begin another before
    // it returns.
    const RequestInfo next = std::move(m_QueuedRequest.front());
    m_QueuedRequest.pop_front();
    m_IsProcessing = true;
    m_CurrentCall = next.DownloadCompleted;
    // The full count must stand before the first Send: a file on the device ends its request at
    // once, and counting up in the loop would end the list too early.
    m_RequestCount = next.Uris.size();
    // An empty list still gets its call.
    if (next.Uris.empty())
        return FinishList("");
    for (const std::string& uri : next.Uris)
    {
        // Held here too, since Finish may drop it from the active ones while Send is still
        // running.
        const Held<CachedDownloadRequest> request = Ref(new CachedDownloadRequest(uri));
        request->Completed.Add(this, &PemboNetworkContentProvider::OnCompleted);
        request->Failed.Add(this, &PemboNetworkContentProvider::OnFailed);
        m_ActiveRequests.push_back(request);
        request->Send();
    }
}

void PemboNetworkContentProvider::OnCompleted(Ref<CachedDownloadRequest> request)
{
    // Finish takes it out of the lists, but the event below still needs it.
    const Held<CachedDownloadRequest> completed = request;
    // Entered before Finish, so that the list's call can find the address. A fresh download has no
    // file until its list ends; until then no texture comes of it.
    m_UriRequest[request->RemoteUri()] = request->LocalUri();
    // Bytes mean that it came from the network and is yet to be written.
    if (!request->DownloadedBytes().empty())
        m_CompletedRequests.push_back(completed);
    // This may start the next list, so the listeners of the last request can find that one already
    // under way.
    Finish(request);
    DownloadCompleted.Raise(request);
}

void PemboNetworkContentProvider::OnFailed(Ref<CachedDownloadRequest> request)
{
    const Held<CachedDownloadRequest> failed = request;
    // A failed request counts towards the end of the list like any other, or the queue would stand
    // still.
    Finish(request);
    PemboTelemetry::LogDebug(
        "PemboNetworkHubImageDownloadFailed",
        {{"Error", request->Error()}, {"ErrorCode", std::to_string(request->ResponseCode())}, {"Filename", request->RemoteUri()}});
    DownloadFailed.Raise(request);
}

void PemboNetworkContentProvider::Finish(Ref<CachedDownloadRequest> request)
{
    std::erase_if(m_ActiveRequests, [&](const auto& active) { return active.Id() == request.Id(); });
    if (--m_RequestCount == 0)
        FinishList(request->RemoteUri());
}

// What the call asks for waits until it is over.
void PemboNetworkContentProvider::FinishList(const std::string& lastUri)
{
    // Written before the call, which may want the pictures straight away.
    SaveToDevice(lastUri);
    // m_IsProcessing is still true here, so a Download from within the call just joins the queue.
    if (const auto call = std::exchange(m_CurrentCall, nullptr))
        Guarded(this, "a download's end", call);
    // Cleared before the next list is taken: with an empty queue it has to stay false, or later
    // lists would never start.
    m_IsProcessing = false;
    ProcessNextRequest();
}

void PemboNetworkContentProvider::SaveToDevice(const std::string& lastUri)
{
    // Taken out first, so that the downloads are let go on each way out, written or not.
    const auto requests = std::exchange(m_CompletedRequests, {});
    if (requests.empty() || !m_CanSaveToDevice)
        return;
    if (Utils::GetAvailableFreeSpace() <= MIN_REQUIRED_SPACE)
    {
        // Stays off from here on. Later downloads still complete, but their addresses lead to no
        // file.
        m_CanSaveToDevice = false;
        return PemboTelemetry::LogDebug("PemboNetworkHubImageDiskWriteFail", {{"Error", "DiskFull"}, {"Filename", lastUri}});
    }
    // Caught one by one, so that a file that can't be written doesn't keep back the rest.
    for (const Held<CachedDownloadRequest>& request : requests)
        try
        {
            request->SaveToDevice();
        }
        catch (const FileError& error)
        {
            Depembo::LogWarning("Can't save " + request->LocalUri().string() + ": " + error.what());
        }
}

// What nobody shows any more

void PemboNetworkContentProvider::QueueCachedAssetsCleanup(eClient client, const std::vector<std::string>& uris)
{
    // Files add up over all calls and clients. Once all clients have spoken, each further call
    // cleans up at once.
    for (const std::string& uri : uris)
        if (const auto file = CachedDownloadRequest::ToLocalUri(uri))
            m_CachedAssets.insert(*file);
    m_CleanupRequestsRequired.erase(client);
    if (m_CleanupRequestsRequired.empty())
        CleanUp();
}

// Only what lies beside the pictures of the catalogue; headlines lie elsewhere.
void PemboNetworkContentProvider::CleanUp()
{
    // The name doesn't matter, just the folder it leads to. Without a configuration there is no
    // address, and nothing is deleted.
    const auto anyCreative = CachedDownloadRequest::ToLocalUri(URIExtensions::BuildAssetURI("any"));
    if (!anyCreative)
        return;
    for (const std::filesystem::path& file : ListFiles(anyCreative->parent_path(), "*", false))
        if (!m_CachedAssets.contains(file))
            DeleteFile(file);
}

// Textures

Held<Texture> PemboNetworkContentProvider::GetTextureForUri(const std::string& assetName)
{
    return assetName.empty() ? Held<Texture>() : FindTexture(URIExtensions::BuildAssetURI(assetName));
}

Held<Texture> PemboNetworkContentProvider::GetTextureForRemoteURI(const std::string& uri)
{
    const Held<Texture> texture = FindTexture(uri);
    if (!texture)
        LogError("there is no picture of " + uri);
    return texture;
}

bool PemboNetworkContentProvider::HasTextureForUri(const std::string& assetName) const
{
    const auto found = assetName.empty() ? m_UriRequest.end() : m_UriRequest.find(URIExtensions::BuildAssetURI(assetName));
    // An address can be known without a file, after a failed write or a cleanup.
    return found != m_UriRequest.end() && FileExists(found->second);
}

Held<Texture> PemboNetworkContentProvider::FindTexture(const std::string& uri)
{
    const auto found = m_UriRequest.find(uri);
    if (found == m_UriRequest.end())
        return {};
    // A Ref doesn't keep the picture: while someone holds it, it is shared, and after that it is
    // read again. A failed read leaves this empty, so the next call tries once more.
    Ref<Texture>& shown = m_Textures[uri];
    if (shown)
        return shown;
    const Held<Texture> texture = LoadTexture(found->second);
    shown = texture;
    return texture;
}

// A damaged one goes, so that it is fetched anew in the next run.
Held<Texture> PemboNetworkContentProvider::LoadTexture(const std::filesystem::path& file)
{
    if (!FileExists(file))
        return {};
    try
    {
        return ReadTexture(file);
    }
    catch (const PictureError& error)
    {
        Depembo::LogWarning(error.what());
        // Packaged files are left alone, as they can't be fetched again into their place.
        if (CachedDownloadRequest::IsDownload(file))
            DeleteFile(file);
        return {};
    }
}
}
