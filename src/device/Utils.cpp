/*
 * Offers what the device can tell and do as static functions. Most of them only name a function of
 * the class in UTILS and the type of its answer, and go through Ask or Call below. The pop-up has
 * a class of its own and is called directly. Some functions check their input or the state of the
 * device first and then do nothing if it doesn't suit, so callers can't take for granted that a
 * page, a pop-up or a clearing has come about. ShowSpinner also switches the game's touches, so a
 * spinner that was shown has to be hidden through it again.
 */
#include "device/Utils.h"

#include "core/log/Depembo.h"
#include "core/touch/TouchManager.h"
#include "device/INativePopupListener.h"
#include "device/PemboInternetReachability.h"
#include "engine/device/Desktop.h"
#include "engine/device/DeviceCalls.h"
#include "engine/resources/ResourceFolders.h"
#include "persistence/device/Device.h"

namespace game
{
namespace
{
constexpr std::string_view UTILS = "com.NativeUtilities.Utils.Utils";

// Text is the default answer. A function that answers with something else has to name the type, as
// in Ask<int>.
template <class T = std::string>
T Ask(std::string_view function, const DeviceArguments& arguments = {})
{
    return DeviceCalls::Ask<T>(UTILS, function, arguments);
}
void Call(std::string_view function, const DeviceArguments& arguments = {}) { DeviceCalls::Call(UTILS, function, arguments); }

// One stands before each title but the first of all, also when those before it are left out.
std::string Join(const std::vector<std::string>& titles)
{
    std::string joined;
    // {"Yes", "", "No"} gives "Yes__-__No", and {"", "No"} gives "__-__No", since the position
    // counts and not what has been joined so far.
    for (std::size_t i = 0; i < titles.size(); ++i)
        if (!titles[i].empty())
            joined += (i > 0 ? Utils::NATIVE_POPUP_BUTTON_NAME_SEPARATOR : "") + titles[i];
    return joined;
}
}

// Nothing is kept here: this and the questions below go to the device at each call.
std::string Utils::GetVersionCode() { return Ask("GetApplicationVersionCode"); }
std::string Utils::GetNativeApplicationVersion() { return Ask("GetApplicationVersion"); }
std::string Utils::GetNativeApplicationName() { return Ask("GetApplicationName"); }
std::string Utils::PersistentDataPath() { return Ask("PersistentDataPath"); }

std::string Utils::GetDeviceName() { return Ask("GetDeviceName"); }
std::string Utils::GetAndroidDeviceArchitecture() { return Ask("GetDeviceArchitecture"); }
int Utils::GetAndroidAPILevel() { return Ask<int>("GetDeviceAPILevel"); }
std::string Utils::GetNativeSystemVersion() { return Ask("GetDeviceAPICodename"); }
std::int64_t Utils::GetDeviceUptime() { return Ask<std::int64_t>("GetDeviceUptime"); }
std::string Utils::GetUserCountry() { return Ask("getUserCountry"); }
int Utils::GetDeviceCameraAvailability() { return Ask<int>("GetDeviceCameraAvailability"); }
bool Utils::IsPrimaryCameraAvailable() { return Ask<bool>("CheckIfPrimaryCameraAvailable"); }
bool Utils::DeviceHasMicrophone() { return Ask<bool>("DeviceHasMicrophone"); }
float Utils::GetDeviceVolume() { return Ask<float>("GetDeviceVolume"); }
std::string Utils::GetDeviceAudioOutput() { return Ask("GetDeviceAudioSource"); }
bool Utils::IsYouTubeAppOnDevice() { return Ask<bool>("IsYouTubeAppOnDevice"); }
std::string Utils::GetInstalledApps() { return Ask("GetInstalledApps"); }
// Answered by Device, not by the class in UTILS. ClearData depends on it.
bool Utils::IsInternalDevice() { return Device::IsInternal(); }

// In 64 bits, as an int would end at 2 GB.
std::int64_t Utils::GetAvailableFreeSpace() { return Ask<std::int64_t>("GetDeviceFreeSpace"); }
std::int64_t Utils::GetTotalDeviceSpace() { return Ask<std::int64_t>("GetTotalDeviceSpace"); }

std::string Utils::GetExternalStorageDirectory() { return Ask("GetExternalStorageDirectory"); }

bool Utils::CreateLocalFile(const std::string& filePath, const std::string& fileName, const std::string& text)
{
    if (Ask<bool>("CreateLocalFile", {filePath, fileName, text}))
        return true;
    // Folder and name are put together for the log only; the device gets them apart.
    Depembo::LogError(DEBUG_TAG, "Failed to create file (\"" + (std::filesystem::path(filePath) / fileName).string() +
                                     "\"). Check WRITE_EXTERNAL_STORAGE permission!");
    return false;
}

std::string Utils::RetrieveLocalFile(const std::string& filePath, const std::string& fileName)
{
    return Ask("RetrieveLocalFile", {filePath, fileName});
}

bool Utils::HasInternalFile(const std::string& filePath, const std::string& fileName)
{
    return Ask<bool>("HasInternalFile", {filePath, fileName});
}

// The name comes before the folder here, the other way round than in CreateLocalFile and
// RetrieveLocalFile. All are strings, so the compiler won't notice a swap.
std::string Utils::MoveFileFromApkToDisk(const std::string& fileName, const std::string& filePath,
                                         const std::string& destinationAbsolutePath)
{
    return Ask("MoveFileFromApkToDisk", {fileName, filePath, destinationAbsolutePath});
}

std::string Utils::MoveFileFromObbToDisk(const std::string& fileName, const std::string& filePath,
                                         const std::string& destinationAbsolutePath)
{
    return Ask("MoveFileFromObbToDisk", {fileName, filePath, destinationAbsolutePath});
}

bool Utils::FileExistsInPackagedAssets(const std::string& filename, bool addPrefix)
{
    // The name should be relative when the prefix is wanted, since joining a path with an absolute
    // one drops the folder in front.
    return Ask<bool>("fileExistsInPackagedAssets", {addPrefix ? (ResourceFolders().front() / filename).string() : filename});
}

std::vector<std::string> Utils::GetAndroidAssets(const std::string& path) { return Ask<std::vector<std::string>>("getAssetList", {path}); }

void Utils::OpenGoogleStore(const std::string& url)
{
    if (!url.empty())
        Call("OpenGoogleStoreWithURL", {url});
}

void Utils::OpenStore(const std::string& appId, const std::string& url, bool)
{
    // Until the device has reported on the internet for the first time it counts as unreachable,
    // so an early call opens nothing.
    if (PemboInternetReachability::Instance()->IsInternetReachable() && !appId.empty() && !url.empty())
        Call("OpenStore", {appId, url});
}

void Utils::OpenUrl(const std::string& url)
{
    if (!url.empty())
        OpenAddress(url);
}

void Utils::OpenSettings() { Call("OpenSettings"); }
void Utils::HideSystemUI() { Call("HideSystemUI"); }
void Utils::TriggerAndroidBackButton() { Call("TriggerAndroidBackButton"); }

void Utils::ShowSpinner(bool show, bool useOverlay, const std::string& callbackObjectName)
{
    // The flag is passed on as it stands, and no count of open spinners is kept here. Each show
    // needs a later call with false, which lets touches in again.
    TouchManager::SetHandlingTouches(!show);
    Call("ShowSpinner", {show, useOverlay, callbackObjectName});
}

void Utils::ShowNativePopup(const std::string& title, const std::string& message, const std::string& cancelButtonTitle,
                            const std::vector<std::string>& otherButtonTitles, Ref<SceneObject> nativePopupDelegate, bool setCancelable)
{
    // When this check or the next one fails nothing is shown, so the delegate gets no answer and
    // shouldn't be waited for.
    if (cancelButtonTitle.empty())
        return LogError("Utils: A Native Popup must have a cancel button.");
    if (title.empty() && message.empty())
        return LogError("Utils: A Native Popup must have a title or a message.");
    // The device gets just a name, so whether anyone there can hear the answer is found out here.
    // No delegate and one without a listener both send an empty name.
    const bool isListening = nativePopupDelegate && nativePopupDelegate->Get<INativePopupListener>();
    // The other titles travel as one text, with the separator beside it to split them by. A title
    // must therefore not contain "__-__" itself.
    DeviceCalls::Call("com.NativeUtilities.NativePopup.NativePopup", "ShowPopup",
                      {title, message, cancelButtonTitle, Join(otherButtonTitles), NATIVE_POPUP_BUTTON_NAME_SEPARATOR,
                       isListening ? nativePopupDelegate->Name() : "", setCancelable});
}

void Utils::GetGoogleAdvertisingID(const std::string& sceneObjectName, const std::string& callbackMethodName)
{
    Call("GetAndroidAdvertisingID", {sceneObjectName, callbackMethodName});
}

void Utils::ClearData()
{
    // On other devices the call ends without a word in the log.
    if (IsInternalDevice())
        Call("clearAllData");
}
}
