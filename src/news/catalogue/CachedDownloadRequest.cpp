/*
 * Gets one creative from the disk or by HTTP and tells its listeners how that ended. Send looks
 * for a file first and else starts a request; OnFrame then waits for the first byte, and OnAnswer
 * checks the body, takes the figures and raises the event. A download stays in memory until its
 * owner calls SaveToDevice. Listeners must be added before Send, which may raise either event
 * before it returns.
 */
#include "news/catalogue/CachedDownloadRequest.h"

#include "core/time/UpdateRunner.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/net/Uri.h"
#include "engine/resources/ResourceFolders.h"

#include <cmath>

namespace game
{
namespace
{
constexpr double KB = 1024, MILLISECONDS = 1000;

// A page to log in at, or an error in words, comes with a good answer too.
bool IsCreative(std::string_view body)
{
    // The first bytes decide. In an MP4 a length of four bytes comes before "ftyp", hence the look
    // at bytes 4 to 7.
    constexpr std::string_view PNG = "\x89PNG\r\n\x1a\n", JPEG = "\xFF\xD8\xFF", MP4 = "ftyp";
    return body.starts_with(PNG) || body.starts_with(JPEG) || (body.size() > 8 && body.substr(4, 4) == MP4);
}

std::filesystem::path DownloadFolder() { return DataFolder() / CachedDownloadRequest::FOLDER; }

// Below a folder, the place of what an address names: without its host and what follows a "?".
std::optional<std::filesystem::path> PlaceWithin(const std::filesystem::path& folder, const std::string& uri)
{
    // "/prod/a%20b.png?v=2" becomes "prod/a b.png" below the folder. Addresses that differ just in
    // host or query share one file.
    const auto parsed = Uri::Parse(uri);
    const std::string path = parsed ? PercentDecode(parsed->Path()) : "";
    if (path.size() < 2 || !path.starts_with('/') || path.ends_with('/'))
        return {};
    try
    {
        // Decoding comes before this check, so that an encoded ".." is seen as one. A place that
        // is refused counts as none.
        return PathWithin(folder, path.substr(1));
    }
    catch (const FileError&)
    {
        return {};
    }
}
}

std::optional<std::filesystem::path> CachedDownloadRequest::ToLocalUri(const std::string& uri)
{
    return PlaceWithin(DownloadFolder(), uri);
}

std::optional<std::filesystem::path> CachedDownloadRequest::FindLocalFile(const std::string& uri)
{
    // A download goes before the packaged file of the same address.
    if (const auto file = ToLocalUri(uri); file && FileExists(*file))
        return file;
    for (const std::filesystem::path& folder : ResourceFolders())
        if (const auto file = PlaceWithin(folder / FOLDER, uri); file && FileExists(*file))
            return file;
    return {};
}

bool CachedDownloadRequest::IsDownload(const std::filesystem::path& file)
{
    // The slash keeps out a sister folder whose name merely begins the same.
    return file.string().starts_with(DownloadFolder().string() + "/");
}

CachedDownloadRequest::CachedDownloadRequest(std::string uri) : m_RemoteUri(std::move(uri)) {}

void CachedDownloadRequest::Send()
{
    if (const auto file = FindLocalFile(m_RemoteUri))
    {
        // The bytes stay empty here, which tells the owner that there is nothing to write.
        m_LocalUri = *file;
        m_LoadedFromCache = true;
        return Completed.Raise(this);
    }
    const auto place = ToLocalUri(m_RemoteUri);
    if (!place)
        return Fail("no picture or film can have this address");
    m_LocalUri = *place;
    m_DurationTracker.Begin();
    UpdateRunner::UpdateCallback().Add(this, &CachedDownloadRequest::OnFrame);
    m_Request = Http::Send({.m_Url = m_RemoteUri}, this, Bind(this, &CachedDownloadRequest::OnAnswer));
}

// Looks once a frame, so the time is as exact as the frames are. If the whole answer comes before
// a frame has seen a byte, the response time stays 0.
void CachedDownloadRequest::OnFrame()
{
    if (m_Request.BytesReceived() == 0)
        return;
    m_ResponseTime = std::trunc(m_DurationTracker.CurrentTimeElapsed() * MILLISECONDS);
    UpdateRunner::UpdateCallback().Remove(this, &CachedDownloadRequest::OnFrame);
}

void CachedDownloadRequest::OnAnswer(const HttpRequest& answer)
{
    UpdateRunner::UpdateCallback().Remove(this, &CachedDownloadRequest::OnFrame);
    // Set before the checks, so that a failure can report it too.
    m_ResponseCode = answer.Status();
    if (!answer.Error().empty())
        return Fail(answer.Error());
    if (!IsCreative(answer.Body()))
        return Fail("the answer is no picture and no film");
    // The figures must be there before listeners hear of the end.
    TakeFigures(answer);
    m_DownloadedBytes = answer.Body();
    Completed.Raise(this);
}

void CachedDownloadRequest::TakeFigures(const HttpRequest& answer)
{
    const double seconds = m_DurationTracker.End();
    // 2600 bytes in half a second are 2 KiB and a speed of 4. Less than 1024 bytes count as 0 in
    // both.
    m_KBsDownloaded = std::uint64_t(answer.Body().size() / KB);
    m_DataTransferSpeed = seconds > 0 ? std::trunc(double(m_KBsDownloaded) / seconds) : 0;
    m_DownloadTime = std::trunc(seconds * MILLISECONDS);
    if (const std::string server = answer.Header("Server"); !server.empty())
        m_SeverInfo = server;
}

void CachedDownloadRequest::Fail(std::string error)
{
    m_Error = std::move(error);
    Failed.Raise(this);
}

void CachedDownloadRequest::SaveToDevice()
{
    // The bytes are taken out first: they are freed even if writing throws, and a second call
    // writes nothing.
    const std::string bytes = std::exchange(m_DownloadedBytes, {});
    if (!bytes.empty())
        WriteFile(m_LocalUri, bytes);
}
}
