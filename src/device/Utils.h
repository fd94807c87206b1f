#pragma once

#include "engine/Engine.h"

namespace game
{
// What the device tells about itself and about the game as an app, and what it does for the game outside of it.
class Utils
{
public:
    static constexpr const char* DEBUG_TAG = "NativeUtilities";
    static constexpr const char* NATIVE_POPUP_BUTTON_NAME_SEPARATOR = "__-__";

    // The game as an app.
    static std::string GetVersionCode();
    static std::string GetApplicationRevision() { return GetVersionCode(); }
    static std::string GetNativeApplicationVersion();
    static std::string GetNativeApplicationShortVersion() { return GetNativeApplicationVersion(); }
    static std::string GetNativeApplicationName();
    // "1.2 34", as the settings show it.
    static std::string GetVersionLabelString() { return GetNativeApplicationVersion() + " " + GetVersionCode(); }
    static std::string PersistentDataPath();

    // The device.
    static std::string GetDeviceName();
    static std::string GetAndroidDeviceArchitecture();
    static int GetAndroidAPILevel();
    static std::string GetNativeSystemVersion();
    // In milliseconds.
    static std::int64_t GetDeviceUptime();
    // Two letters; empty when unknown.
    static std::string GetUserCountry();
    static int GetDeviceCameraAvailability();
    static bool IsPrimaryCameraAvailable();
    static bool DeviceHasMicrophone();
    // From 0 to 1.
    static float GetDeviceVolume();
    static bool IsDeviceVolumeOff() { return GetDeviceVolume() == 0; }
    // Where its sound goes; empty when unknown.
    static std::string GetDeviceAudioOutput();
    static bool IsYouTubeAppOnDevice();
    // Their identifiers, with commas between them.
    static std::string GetInstalledApps();
    // One of the maker's own, on which things can be tried out.
    static bool IsInternalDevice();
    static bool IsDeviceAuthenticated() { return false; }

    // Storage, in bytes unless the name says otherwise.
    static std::int64_t GetAvailableFreeSpace();
    static std::int64_t GetTotalDeviceSpace();
    // Whole megabytes, both.
    static double GetPreciseDeviceFreeSpace() { return double(GetAvailableFreeSpace() / (1 << 20)); }
    static int GetDeviceFreeSpace() { return int(GetPreciseDeviceFreeSpace()); }
    // With the digits of a float, as reports have always had it.
    static double ConvertBytesToMegabytes(std::int64_t bytes) { return float(bytes) * (1 / 1024.0f) * (1 / 1024.0f); }

    // Files in a folder that the maker's games share on this device. What can't be written is logged.
    static std::string GetExternalStorageDirectory();
    static bool CreateLocalFile(const std::string& filePath, const std::string& fileName, const std::string& text);
    // Empty when there is none.
    static std::string RetrieveLocalFile(const std::string& filePath, const std::string& fileName);
    static bool HasInternalFile(const std::string& filePath, const std::string& fileName);

    // Packaged files. Each is put at a place on the disk, which is the answer; empty when there is no such file.
    static std::string MoveFileFromApkToDisk(const std::string& fileName, const std::string& filePath,
                                             const std::string& destinationAbsolutePath);
    static std::string MoveFileFromObbToDisk(const std::string& fileName, const std::string& filePath,
                                             const std::string& destinationAbsolutePath);
    // The prefix is the folder of the packaged files; without it the name is asked for as it stands.
    static bool FileExistsInPackagedAssets(const std::string& filename, bool addPrefix);
    static std::vector<std::string> GetAndroidAssets(const std::string& path);

    // Pages outside the game. An empty address opens nothing.
    static void OpenGoogleStore(const std::string& url);
    static void OpenAmazonStore(const std::string&) {}
    // Only online, and only with both.
    static void OpenStore(const std::string& appId, const std::string& url, bool appendGameNameToCT = false);
    static void CloseStore() {}
    static void OpenUrl(const std::string& url);

    static void OpenSettings();
    static void HideSystemUI();
    static void TriggerAndroidBackButton();
    // No finger reaches the game meanwhile.
    static void ShowSpinner(bool show, bool useOverlay, const std::string& callbackObjectName);
    // The answer goes to the first component of the delegate that is an INativePopupListener, if there is any.
    static void ShowNativePopup(const std::string& title, const std::string& message, const std::string& cancelButtonTitle,
                                const std::vector<std::string>& otherButtonTitles, Ref<SceneObject> nativePopupDelegate,
                                bool setCancelable = false);
    // The function of that object hears it, where the device has one.
    static void GetGoogleAdvertisingID(const std::string& sceneObjectName, const std::string& callbackMethodName);
    // Forgets all that was ever saved; on the maker's own devices only.
    static void ClearData();

    // These do something only on other devices than this one.
    static void ShowCustomPopup(int, const std::string&, Ref<SceneObject>) {}
    static void DisableIdleTimer(bool) {}
    static void SendLogsToConsole(const std::string&, const std::string&) {}
    static void RequestReview() { LogInfo("RequestReview is only supported on iOS"); }
    static void SetApplicationIconBadgeNumber(int) { LogInfo("SetApplicationBadgeNumber is only supported on iOS"); }
};
}
