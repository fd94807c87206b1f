#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
// Finds the expansion files that a store keeps beside the app, and has the system fetch the main one where it is missing.
class OBBDownloader : public SingletonComponent<OBBDownloader>
{
    ENGINE_CLASS(OBBDownloader, SingletonComponent<OBBDownloader>)

public:
    enum class eDOWNLOADFAILEDREASON
    {
        CANCELED,
        UNKNOWN,
        FETCHING_URL,
    };

    // One of them hears how it went; the second the name of the reason, empty for one that has no name.
    std::function<void()> m_DownloadSucceeded;
    std::function<void(const std::string& reason)> m_DownloadFailed;
    void DownloadOBB();

    // Each is empty when there is none. There is no folder while the storage is away.
    std::string GetExpansionFilePath();
    std::string GetMainOBBPath() { return FindFile("main", GetExpansionFilePath()); }
    std::string GetPatchOBBPath(const std::string& expansionFilePath) { return FindFile("patch", expansionFilePath); }

private:
    void PopulateOBBData();
    std::string FindFile(const char* kind, const std::string& folder);
    static void StartDownload();
    // From the device.
    void DownloadCompleted();
    void DownloadFailed(const std::string& reason);

    std::string m_OBBPackage;
    // 0 until it has been read.
    int m_OBBVersion = 0;
};
}
