#pragma once

#include "engine/Engine.h"
#include "engine/net/Http.h"
#include "persistence/time/DurationTracker.h"

#include <filesystem>

namespace game
{
// One picture or film of the maker's other games. It is taken from the device when it is there, from a download before this one or from
// the package, and else from its address.
class CachedDownloadRequest : public Object
{
public:
    // The folder of the game's data that holds nothing but such files, and the one of the package.
    static constexpr const char* FOLDER = "Creatives";

    explicit CachedDownloadRequest(std::string uri);
    ~CachedDownloadRequest() override = default;

    // One of these is raised, once: at once for what is there, else between frames.
    Event<Ref<CachedDownloadRequest>> Completed, Failed;
    void Send();

    const std::string& RemoteUri() const { return m_RemoteUri; }
    // Where its file is, or will be.
    const std::filesystem::path& LocalUri() const { return m_LocalUri; }
    // What came, until it is on the disk.
    const std::string& DownloadedBytes() const { return m_DownloadedBytes; }
    void SaveToDevice();

    const std::string& Error() const { return m_Error; }
    // -1 without an answer.
    std::int64_t ResponseCode() const { return m_ResponseCode; }
    bool LoadedFromCache() const { return m_LoadedFromCache; }

    // How the download went: whole KiB, KiB a second, milliseconds to the first byte and to the last, and who served it.
    std::uint64_t KBsDownloaded() const { return m_KBsDownloaded; }
    double DataTransferSpeed() const { return m_DataTransferSpeed; }
    double ResponseTime() const { return m_ResponseTime; }
    double DownloadTime() const { return m_DownloadTime; }
    const std::string& SeverInfo() const { return m_SeverInfo; }

    // Where a download from an address is kept, whether there is one or not. None for an address that leads elsewhere or has no file.
    static std::optional<std::filesystem::path> ToLocalUri(const std::string& uri);
    // What the device has of an address, packaged or downloaded.
    static std::optional<std::filesystem::path> FindLocalFile(const std::string& uri);
    // Whether a file was downloaded.
    static bool IsDownload(const std::filesystem::path& file);

private:
    void OnFrame();
    void OnAnswer(const HttpRequest& answer);
    void TakeFigures(const HttpRequest& answer);
    void Fail(std::string error);

    std::string m_RemoteUri;
    std::filesystem::path m_LocalUri;
    std::string m_DownloadedBytes;
    HttpRequest m_Request;
    DurationTracker m_DurationTracker{true};

    std::string m_Error;
    std::int64_t m_ResponseCode = -1;
    bool m_LoadedFromCache = false;
    std::uint64_t m_KBsDownloaded = 0;
    double m_DataTransferSpeed = 0, m_ResponseTime = 0, m_DownloadTime = 0;
    std::string m_SeverInfo = "NA";
};
}
