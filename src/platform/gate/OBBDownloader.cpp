#include "platform/gate/OBBDownloader.h"

#include "core/extensions/DelegateExtensions.h"
#include "engine/data/Files.h"
#include "engine/data/NumberText.h"
#include "engine/device/DeviceCalls.h"

namespace game
{
ENGINE_FIELDS(OBBDownloader, &OBBDownloader::DownloadCompleted, &OBBDownloader::DownloadFailed)

namespace
{
constexpr std::string_view ACTIVITY = "Activity";
constexpr std::string_view MEDIA_MOUNTED = "mounted";
// So that it opens at once.
constexpr int NO_ANIMATION = 0x10000;
}

void OBBDownloader::PopulateOBBData()
{
    if (m_OBBVersion != 0)
        return;
    m_OBBPackage = DeviceCalls::Ask<std::string>(ACTIVITY, "getPackageName");
    m_OBBVersion = DeviceCalls::Ask<int>(ACTIVITY, "versionCode");
}

std::string OBBDownloader::GetExpansionFilePath()
{
    if (DeviceCalls::Ask<std::string>("android.os.Environment", "getExternalStorageState") != MEDIA_MOUNTED)
        return {};
    return DeviceCalls::Ask<std::string>(ACTIVITY, "getObbDir");
}

std::string OBBDownloader::FindFile(const char* kind, const std::string& folder)
{
    if (folder.empty())
        return {};
    PopulateOBBData();
    const std::string file = folder + "/" + kind + "." + std::to_string(m_OBBVersion) + "." + m_OBBPackage + ".obb";
    return FileExists(file) ? file : "";
}

void OBBDownloader::DownloadOBB()
{
    if (GetMainOBBPath().empty())
        StartDownload();
    else
        SafeInvoke(m_DownloadSucceeded);
}

void OBBDownloader::StartDownload()
{
    try
    {
        DeviceCalls::Call(ACTIVITY, "startActivity", {"DownloaderActivity", NO_ANIMATION});
    }
    catch (const DeviceError& error)
    {
        LogError("Exception occurred while attempting to start DownloaderActivity - is the AndroidManifest.xml incorrect?");
        LogWarning(error.what());
    }
}

void OBBDownloader::DownloadCompleted() { SafeInvoke(m_DownloadSucceeded); }

void OBBDownloader::DownloadFailed(const std::string& reason)
{
    const auto number = ParseWhole(reason);
    if (!number)
        throw std::invalid_argument("reason");
    SafeInvoke(m_DownloadFailed, std::string(NameOf(eDOWNLOADFAILEDREASON(*number))));
}
}
