#include "engine/device/DesktopAnswers.h"

#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Locale.h"
#include "engine/data/Preferences.h"
#include "engine/device/Desktop.h"
#include "engine/device/DeviceFacts.h"
#include "engine/net/Network.h"
#include "engine/net/Uri.h"
#include "engine/resources/ResourceFolders.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <chrono>
#include <set>

namespace engine
{
namespace
{
using In = const DeviceArguments&;

// Objects that have asked to be told, by what they are told about.
PerRun<std::map<std::string, std::string>> s_Listeners;

std::string MoneyLocale() { return SystemLocale().empty() ? "en-US" : SystemLocale(); }

// Packaged files

std::filesystem::path PackagedFile(const std::string& path)
{
    for (const std::filesystem::path& folder : ResourceFolders())
        if (const auto file = folder / path; FileExists(file))
            return file;
    return {};
}

Value IsPackaged(In in) { return !PackagedFile(in.Text(0)).empty(); }

Value ListPackaged(In in)
{
    std::set<std::string> names;
    for (const std::filesystem::path& folder : ResourceFolders())
    {
        std::error_code ignored;
        for (const auto& entry : std::filesystem::directory_iterator(PathWithin(folder, in.Text(0)), ignored))
            names.insert(entry.path().filename());
    }
    return std::vector<std::string>(names.begin(), names.end());
}

// Name, folder, and the whole path to put it at. Answers that path, or nothing.
Value UnpackFile(In in)
{
    const auto file = PackagedFile(in.Text(1) + "/" + in.Text(0));
    if (file.empty())
        return "";
    CopyFile(file, in.Text(2));
    return in.Text(2);
}

// Files that other games of the same maker may read too

std::filesystem::path SharedFolder() { return DataRoot() / "shared"; }
std::filesystem::path SharedFile(In in) { return PathWithin(SharedFolder(), in.Text(0) + "/" + in.Text(1)); }

Value WriteShared(In in)
{
    try
    {
        WriteFile(SharedFile(in), in.Text(2));
        return true;
    }
    catch (const FileError& error)
    {
        LogWarning(error.what());
        return false;
    }
}

// Messages

void Tell(const std::string& listener, const char* function, const std::string& text = {})
{
    if (const auto found = s_Listeners->find(listener); found != s_Listeners->end())
        PostMessage(found->second, function, text);
}

DeviceCalls::Answer Listen(const char* listener)
{
    return [listener](In in)
    {
        (*s_Listeners)[listener] = in.Text(0);
        return Value();
    };
}

// Hands on each change of the connection.
class Reporter : public Object
{
public:
    Reporter() { Network::Changed().Add(this, &Reporter::Report); }
    ~Reporter() override = default;
    void Report(bool isReachable) { Tell("network", "InternetIsReachableCallback", isReachable ? "true" : "false"); }
};
PerRun<std::unique_ptr<Reporter>> s_Reporter([] { return std::make_unique<Reporter>(); });

Value WatchNetwork(In in)
{
    (*s_Listeners)["network"] = in.Text(0);
    (*s_Reporter)->Report(Network::IsReachable());
    return {};
}

// Title, message, the button that cancels, the others with a mark between them, that mark, and who is told.
Value ShowPopup(In in)
{
    std::vector<std::string> buttons{in.Text(2)};
    const std::string others = in.Text(3), mark = in.Text(4);
    for (std::size_t begin = 0, end = 0; !mark.empty() && begin < others.size(); begin = end + mark.size())
    {
        end = std::min(others.find(mark, begin), others.size());
        if (end > begin)
            buttons.push_back(others.substr(begin, end - begin));
    }
    // The caller goes on first, as with a pop-up that waits for a finger.
    World::Current().Post(
        [title = in.Text(0), message = in.Text(1), buttons, listener = in.Text(5)]
        {
            if (!Desktop().m_Ask)
                LogInfo("nobody is there to answer: " + title + " " + message);
            const int button = Desktop().m_Ask ? Desktop().m_Ask(title, message, buttons) : 0;
            SendMessage(listener, button == 0 ? "OnNativePopupCancel" : "OnNativePopupOtherButton", std::to_string(button));
        });
    return {};
}

Value ShowPage(In in)
{
    OpenAddress(in.Text(0));
    // It stands in a window of its own. For the game the page is closed, or it would wait for that.
    PostMessage("NativeWebViewManager", "CloseCurrentWebView");
    return {};
}

// Receivers, subject and text.
Value WriteLetter(In in)
{
    OpenAddress("mailto:" + PercentEncode(in.Text(0)) + "?subject=" + PercentEncode(in.Text(1)) + "&body=" + PercentEncode(in.Text(2)));
    return {};
}

Value AddToPictures(In in)
{
    Tell("pictures", "SaveResult", FileExists(in.Text(0)) ? "SUCCESS" : "FAILURE");
    return {};
}

Value PlayMovie(In in)
{
    LogWarning("skipped the movie " + in.Text(0) + ": the desktop has no player of its own");
    Tell("movies", "OnMovieSkipped");
    return {};
}

Value LeaveToDesktop(In)
{
    World::Current().Quit();
    return true;
}

Value ClearData(In)
{
    Preferences().DeleteAll();
    DeleteFolder(DataFolder());
    return {};
}

template <class T>
DeviceCalls::Answer Always(T value)
{
    return [value](In) { return Value(value); };
}
// For what a desktop has no need of.
Value Nothing(In) { return {}; }
}

std::vector<sDeviceClass> DesktopAnswers()
{
    using std::chrono::milliseconds;
    return {
        {"com.NativeUtilities.Utils.Utils",
         {
             {"GetApplicationName", [](In) { return Value(AppFacts().m_Name); }},
             {"GetApplicationVersion", [](In) { return Value(AppFacts().m_Version); }},
             {"GetApplicationVersionCode", [](In) { return Value(AppFacts().m_VersionCode); }},
             {"GetDeviceName", [](In) { return Value(DeviceFacts().m_Model); }},
             {"GetDeviceArchitecture", [](In) { return Value(DeviceFacts().m_Architecture); }},
             {"GetDeviceAPILevel", Always(28)},
             {"GetDeviceAPICodename", Always("9")},
             {"GetDeviceUptime",
              [](In) { return Value(std::int64_t(std::chrono::duration_cast<milliseconds>(SystemClock().Steady()).count())); }},
             {"getUserCountry", [](In) { return Value(SystemRegion()); }},
             {"GetDeviceCameraAvailability", Always(0)},
             {"CheckIfPrimaryCameraAvailable", Always(false)},
             {"DeviceHasMicrophone", Always(false)},
             {"GetDeviceVolume", Always(1.0f)},
             {"GetDeviceAudioSource", Always("")},
             {"IsYouTubeAppOnDevice", Always(false)},
             {"GetInstalledApps", Always("")},

             {"PersistentDataPath", [](In) { return Value(DataFolder().string()); }},
             {"GetExternalStorageDirectory", [](In) { return Value(SharedFolder().string()); }},
             {"GetDeviceFreeSpace", [](In) { return Value(FreeSpace(DataRoot())); }},
             {"GetTotalDeviceSpace", [](In) { return Value(TotalSpace(DataRoot())); }},
             {"CreateLocalFile", WriteShared},
             {"RetrieveLocalFile", [](In in) { return Value(FileExists(SharedFile(in)) ? ReadText(SharedFile(in)) : ""); }},
             {"HasInternalFile", [](In in) { return Value(FileExists(SharedFile(in))); }},
             {"MoveFileFromApkToDisk", UnpackFile},
             {"MoveFileFromObbToDisk", Always("")},
             {"fileExistsInPackagedAssets", IsPackaged},
             {"getAssetList", ListPackaged},

             {"OpenGoogleStoreWithURL", [](In in) { return Value(OpenAddress(in.Text(0))); }},
             {"OpenStore", [](In in) { return Value(OpenAddress(in.Text(1))); }},
             {"OpenSettings", Nothing},
             {"HideSystemUI", Nothing},
             {"TriggerAndroidBackButton", Nothing},
             {"ShowSpinner", Nothing},
             {"GetAndroidAdvertisingID", Nothing},
             {"clearAllData", ClearData},
         }},
        {"com.NativeUtilities.NetworkReachability.NetworkReachability", {{"InitializeReachabilityWrapper", WatchNetwork}}},
        {"com.NativeUtilities.NativePopup.NativePopup", {{"ShowPopup", ShowPopup}}},
        {"com.NativeUtilities.NativeWebView.NativeWebViewController", {{"ShowWebView", ShowPage}}},
        {"com.NativeUtilities.PemboEngineInterface", {{"RegisterCallback", Listen("links")}}},
        {"com.pembo.sharing.SharingManager", {{"SendEmail", WriteLetter}}},

        {"com.Permissions.Permissions",
         {
             {"CheckPermission", Always(true)},
             {"AreRequiredPermissionsGranted", Always(true)},
             {"RequestPermission",
              [](In in)
              {
                  PostMessage(in.Text(1), in.Text(2), "GRANTED");
                  return Value();
              }},
         }},

        {"com.NativeImages.NativeImageManager",
         {
             {"InitCallback", Listen("pictures")},
             {"GetPhotoGalleryPath", [](In) { return Value(PicturesFolder().string()); }},
             {"ScanImage", AddToPictures},
             {"SavePhotoToLibrary", AddToPictures},
         }},
        {"com.Photo.PhotoPicker",
         {
             {"RegisterPhotoPickerCallbacks", Listen("photos")},
             {"ChoosePhoto",
              [](In)
              {
                  Tell("photos", "ChoosePhotoCancel");
                  return Value();
              }},
             {"PhotoModuleBindTexture", Nothing},
         }},

        {"com.NativeMoviePlayer.MoviePlayerController",
         {
             {"SetEngineObjectName", Listen("movies")},
             {"SetBooleanVariable", Nothing},
             {"SetDelayValue", Nothing},
             {"SetScale", Nothing},
             {"SetVolume", Nothing},
             {"PlayFromAsset", PlayMovie},
             {"PlayURL", PlayMovie},
             {"AssetExists", IsPackaged},
         }},
        {"com.pembo.videos.Videos", {{"fileExistsInPackagedAssets", IsPackaged}}},
        {"com.pembo.voiceovers.Voiceovers", {{"fileExistsInPackagedAssets", IsPackaged}}},

        {"com.HardwareManager.PemboHardwareManager",
         {{"GetHardwareLocale",
           [](In)
           {
               std::string locale = SystemLocale().empty() ? "en-US" : SystemLocale();
               std::replace(locale.begin(), locale.end(), '-', '_');
               return Value(locale);
           }}}},
        // Lying, with its left side to the left.
        {"com.Core.OrientationInfo", {{"GetScreenOrientation", Always(0)}}},

        {"com.Pembo.Localization.Localization",
         {
             {"getLocaleID", [](In) { return Value(SystemLocale()); }},
             {"formatCurrency", [](In in) { return Value(CurrencyText(in.Get<double>(1), in.Text(0))); }},
         }},
        // Nobody has an account with a store here.
        {"com.PemboIAP.PurchasingExtensions",
         {
             {"GetCountryCode", Always("")},
             {"GetCurrencyCode", Always("XXX")},
             {"FormatCurrencyString", [](In in) { return Value(CurrencyText(in.Get<double>(0), MoneyLocale())); }},
         }},
        {"com.RateThisApp.RateThisAppWrapper", {{"TryRate", Nothing}}},
        {"com.pembo.telemetry.GooglePlayInstallReferrerClient",
         {
             {"isConnected", Always(false)},
             {"connect", Nothing},
             {"disconnect", Nothing},
             {"getReferrerDetailsJSON", Always("")},
         }},
        {"com.Pembo.androidappdata.PemboAndroidBackup",
         {
             {"backupDataChanged", Nothing},
             {"loadPemboTelemetrySharedPreferences", Always("{}")},
             {"removeKeyPemboTelemetrySharedPreferences", Nothing},
         }},

        {"com.SaveManager.AndroidFileStorage",
         {
             {"getFilesDir", [](In) { return Value(DataFolder().string()); }},
             {"getExternalFilesDir", Always("")},
         }},
        {"java.io.File", {{"exists", [](In in) { return Value(std::filesystem::exists(in.Text(0))); }}}},
        // 0 is yes.
        {"androidx.core.content.ContextCompat", {{"checkSelfPermission", Always(0)}}},
        {"android.os.Build$VERSION", {{"SDK_INT", Always(28)}}},
        {"android.os.Environment", {{"getExternalStorageState", Always("removed")}}},
        // The game as the system sees it.
        {"Activity",
         {
             {"moveTaskToBack", LeaveToDesktop},
             {"dataDir", [](In) { return Value(DataRoot().string()); }},
             {"getPackageName", [](In) { return Value(AppFacts().m_Identifier); }},
         }},
    };
}
}
