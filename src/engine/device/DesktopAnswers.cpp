/*
 * Answers, on a desktop, the calls that the game makes to Android classes by name.
 * DesktopAnswers() returns a table of class names, function names and callables, from which
 * DeviceCalls.cpp fills its map. Some callables give their result straight back; others return an
 * empty value and let the outcome follow as a message to a registered object, or through a proxy
 * that the game has set. The registering call has to come first, since Tell and CallProxy drop
 * what nobody listens for. Listeners, proxies, the chosen picture and the store connection live in
 * PerRun variables, which link one call to later ones.
 */
#include "engine/device/DesktopAnswers.h"

#include "engine/ar/Surroundings.h"
#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "engine/data/Locale.h"
#include "engine/data/NumberText.h"
#include "engine/data/Preferences.h"
#include "engine/device/Desktop.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/Helper.h"
#include "engine/device/MoviePlayer.h"
#include "engine/device/WebPage.h"
#include "engine/net/Network.h"
#include "engine/net/Uri.h"
#include "engine/render/Texture.h"
#include "engine/resources/ResourceFolders.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextAsset.h"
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

// CurrencyText is given "en-US" where the system names no locale; getLocaleID hands the empty text
// on as it is.
std::string MoneyLocale() { return SystemLocale().empty() ? "en-US" : SystemLocale(); }

// Packaged files

Value IsPackaged(In in) { return !PackagedFile(in.Text(0)).empty(); }

Value ListPackaged(In in)
{
    // The same subfolder may exist in several resource folders, so the names are gathered in a
    // set: each comes once, in sorted order and without its path.
    std::set<std::string> names;
    for (const std::filesystem::path& folder : ResourceFolders())
    {
        // A resource folder without this subfolder sets the error code and gives an empty
        // iteration, so the search goes on with the next one instead of throwing.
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
// Here the folder comes first and the name second, the other way round than in UnpackFile.
// Writing, reading and the test for existence all build their path here, so they agree on where a
// file lies.
std::filesystem::path SharedFile(In in) { return PathWithin(SharedFolder(), in.Text(0) + "/" + in.Text(1)); }

Value WriteShared(In in)
{
    // A FileError becomes a plain false for the game. Anything else, such as the DeviceError for a
    // missing argument, passes on to DeviceCalls::Call.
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
    // The pointer itself is captured, not a copy of the text, so the key must outlive the table;
    // the callers pass literals. A second registration under the same key replaces the first.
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

// The listener is stored before the report, because Tell looks it up. The present state is
// reported at once, so the object learns it without waiting for a change.
Value WatchNetwork(In in)
{
    (*s_Listeners)["network"] = in.Text(0);
    (*s_Reporter)->Report(Network::IsReachable());
    return {};
}

// Title, message, the button that cancels, the others with a mark between them, that mark, and who is told.
Value ShowPopup(In in)
{
    // The place in this list is the number that the answer carries: 0 is the cancelling button,
    // the others follow from 1.
    std::vector<std::string> buttons{in.Text(2)};
    const std::string others = in.Text(3), mark = in.Text(4);
    // With "Yes||Later" and "|" the first round ends at 3 and adds "Yes", the second finds an
    // empty piece at 4 and skips it, and the third finds no further mark, so min() ends it at 10
    // and adds "Later", which thus is button 2. An empty mark would be found at begin each time
    // and never move it on, hence the test; then only the cancelling button remains.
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
            // The name of the function tells cancelling from the rest, and the text tells which
            // button it was.
            const auto answer = [listener](int button)
            { SendMessage(listener, button == 0 ? "OnNativePopupCancel" : "OnNativePopupOtherButton", std::to_string(button)); };
            // m_Ask may be unset. The pop-up then counts as cancelled, so that a game waiting for
            // an answer still gets one.
            if (Desktop().m_Ask)
                return Desktop().m_Ask(title, message, buttons, answer);
            LogInfo("nobody is there to answer: " + title + " " + message);
            answer(0);
        });
    return {};
}

Value ShowPage(In in)
{
    WebPage::Open(in.Text(0));
    return {};
}
// What counts for the next page.
template <class T>
DeviceCalls::Answer Note(T sPageWishes::* wish)
{
    // One template serves all these settings: the pointer to member picks the field of
    // WebPage::Next(), and its type decides which kind of argument Get accepts. A wrong kind
    // throws and leaves the field as it was.
    return [wish](In in)
    {
        WebPage::Next().*wish = in.Get<T>(0);
        return Value();
    };
}

// The family chooses one of its pictures. The game makes a texture of that size, which is filled then.
PerRun<std::unique_ptr<Helper>> s_PictureChoice;
PerRun<Picture> s_Chosen;

void TakePicture(const std::string& line)
{
    constexpr std::string_view CHOSEN = "CHOSEN ";
    // "CHOSEN /tmp/a.png" gives the path from place 7 on. A line that is neither this nor "CLOSED"
    // is ignored and leaves the helper running.
    const bool isChosen = line.starts_with(CHOSEN);
    if (!isChosen && line != "CLOSED")
        return;
    s_PictureChoice->reset();
    if (!isChosen)
        return Tell("photos", "ChoosePhotoCancel");
    // After a failure s_Chosen is still as ChoosePicture emptied it, so the size below comes from
    // an empty picture rather than from an earlier choice.
    try
    {
        *s_Chosen = ReadPicture(line.substr(CHOSEN.size()));
    }
    catch (const std::runtime_error& error)
    {
        LogWarning(error.what());
    }
    // One that can't be read has no size, and the family is told.
    Tell("photos", "ChoosePhotoSucceed", std::to_string(s_Chosen->m_Width) + ";" + std::to_string(s_Chosen->m_Height));
}

// Returns before anything is chosen; the outcome comes through TakePicture. Without the helper the
// choice counts as cancelled at once. A new helper takes the place of one still open, which the
// pointer then destroys.
Value ChoosePicture(In)
{
    *s_Chosen = {};
    if (Helper::IsThere())
        *s_PictureChoice =
            std::make_unique<Helper>(std::vector<std::string>{"--pictures", PicturesFolder(), "--title", AppFacts().m_Name}, TakePicture);
    else
        Tell("photos", "ChoosePhotoCancel");
    return {};
}

Value FillPicture(In in)
{
    // exchange leaves an empty picture behind, so s_Chosen holds on to no pixels, and a second
    // call would set an empty one. It belongs after "ChoosePhotoSucceed".
    in.Get<Ref<Texture>>(0)->SetPicture(std::exchange(*s_Chosen, {}));
    return {};
}

// Receivers, subject and text; whether there is a file with it, and which. Its name and kind follow from the file.
Value WriteLetter(In in)
{
    std::string letter = "mailto:";
    // The comma separates receivers in a mailto link and stays as it is; encoded, it would count
    // as part of an address. Everything else is encoded byte by byte.
    for (const char letterOfAddress : in.Text(0))
        letter += letterOfAddress == ',' ? "," : PercentEncode({&letterOfAddress, 1});
    letter += "?subject=" + PercentEncode(in.Text(1)) + "&body=" + PercentEncode(in.Text(2));
    const bool hasFile = in.Get<bool>(3);
    if (hasFile && FileExists(in.Text(4)))
    {
        Desktop().m_Attach(letter, std::filesystem::absolute(in.Text(4)));
        return {};
    }
    if (hasFile)
        LogWarning("a letter goes without its file, since there is no " + in.Text(4));
    OpenAddress(letter);
    return {};
}

// The game hears of links. The first may have opened it.
Value ListenToLinks(In in)
{
    // exchange empties the link, so it is delivered once: a second registration does not hear of
    // it again. The object's name is used here and not stored.
    if (const std::string link = std::exchange(Desktop().m_Link, {}); !link.empty())
        PostMessage(in.Text(0), "OnOpenUrl", link);
    return {};
}

// The camera is asked for by 0. Everything else is allowed on a desktop.
constexpr int CAMERA = 0;

// Whoever has refused it plays in the toy room.
Value IsAllowed(In in) { return in.Get<int>(0) != CAMERA || Surroundings::IsCameraDecided() || !Surroundings::HasCamera(); }

// What is asked for, who is told, and by which function.
Value AskPermission(In in)
{
    const auto answer = [listener = in.Text(1), function = in.Text(2)](bool isAllowed)
    { PostMessage(listener, function, isAllowed ? "GRANTED" : "DENIED"); };
    // Granted at once for anything but the camera, for a camera question already decided, even in
    // favour of the toy room, and where there is no camera. The same holds where no m_Ask is set
    // to put the question.
    if (IsAllowed(in).Get(false) || !Desktop().m_Ask)
    {
        answer(true);
        return {};
    }
    // A grown-up answers, so it is no screen of the game.
    World::Current().Post(
        [answer]
        {
            Desktop().m_Ask(Desktop().m_Text("CAMERA_QUESTION_TITLE", "For grown-ups"),
                            Desktop().m_Text("CAMERA_QUESTION_MESSAGE",
                                             "Railtots can put the railway on your own table: with the camera, and the "
                                             "play mat that is then put among your pictures, to be printed. No picture of "
                                             "the camera leaves this computer. Without it there is a toy room."),
                            {Desktop().m_Text("CAMERA_QUESTION_LATER", "Not now"), Desktop().m_Text("CAMERA_QUESTION_TOY_ROOM", "Toy room"),
                             Desktop().m_Text("CAMERA_QUESTION_CAMERA", "Camera")},
                            [answer](int choice)
                            {
                                // The numbers are places in the list of buttons above and must
                                // move with it. "Not now" (0) answers DENIED and settles nothing;
                                // the toy room (1) calls AllowCamera(false) and the camera (2)
                                // AllowCamera(true), and both answer GRANTED.
                                constexpr int NOT_NOW = 0, WITH_CAMERA = 2;
                                if (choice != NOT_NOW)
                                    Surroundings::AllowCamera(choice == WITH_CAMERA);
                                answer(choice != NOT_NOW);
                            });
        });
    return {};
}

Value AddToPictures(In in)
{
    // Nothing is copied: the result says only whether the file exists. ScanImage and
    // SavePhotoToLibrary both end here and report to the same listener.
    Tell("pictures", "SaveResult", FileExists(in.Text(0)) ? "SUCCESS" : "FAILURE");
    return {};
}

// Interfaces of the game, by the class that calls them.
PerRun<std::map<std::string, DeviceProxy>> s_Proxies;

DeviceCalls::Answer SetProxy(const char* type)
{
    return [type](In in)
    {
        (*s_Proxies)[type] = in.Get<DeviceProxy>(0);
        return Value();
    };
}

void CallProxy(const char* type, const char* function)
{
    // Posted rather than called, so that the game's own call can return before the proxy runs. The
    // proxy is copied into the posted call, so one that is replaced in the meantime still hears of
    // it.
    if (const auto found = s_Proxies->find(type); found != s_Proxies->end())
        World::Current().Post([proxy = found->second, function] { proxy(function); });
}

Value AddToMediaStore(In in)
{
    CallProxy("media", FileExists(in.Text(0)) ? "OnAddImageSucceeded" : "OnAddImageFailed");
    return {};
}

// By which link the game was installed. Whoever packs it for a campaign puts a file there:
// {"InstallReferrer": "utm_source=fair", "ReferrerClickTimestampSeconds": 1766501000, "InstallBeginTimestampSeconds": 1766501200}
std::string ReadReferrer(In = {})
{
    // A game packed without this asset gives an empty text, which ConnectToStore reports as
    // "OnFeatureUnsupported". The text can be read whether or not the store is connected.
    const auto packaged = Load<TextAsset>("Referrer");
    return packaged ? packaged->Text() : "";
}
PerRun<bool> s_IsStoreConnected;

Value ConnectToStore(In)
{
    *s_IsStoreConnected = !ReadReferrer().empty();
    CallProxy("referrer", *s_IsStoreConnected ? "OnServiceConnected" : "OnFeatureUnsupported");
    return {};
}

Value DisconnectFromStore(In)
{
    *s_IsStoreConnected = false;
    return {};
}

// No store keeps files beside the game: the address of one can't be found.
Value FailToDownload(In)
{
    PostMessage("OBBDownloader", "DownloadFailed", "2");
    return {};
}

Value LeaveToDesktop(In)
{
    // Bound to moveTaskToBack, which on Android sends an app to the background; here the run ends
    // instead.
    World::Current().Quit();
    return true;
}

Value ClearData(In)
{
    Preferences().DeleteAll();
    DeleteFolder(DataFolder());
    return {};
}

// T follows from the argument, and it matters: DeviceCalls::Ask throws when the answer doesn't
// give the kind it wants, so writing 1 for 1.0f can break a caller. A literal text is kept as a
// pointer and becomes a Value anew at each call.
template <class T>
DeviceCalls::Answer Always(T value)
{
    return [value](In) { return Value(value); };
}
// For what a desktop has no need of.
Value Nothing(In) { return {}; }
}

// Names are compared letter by letter, so the mixed spelling, such as "getUserCountry" beside
// "GetDeviceUptime", has to stay. A function without an entry makes DeviceCalls::Call throw; that
// is why even those that do nothing here are listed, with Nothing.
std::vector<sDeviceClass> DesktopAnswers()
{
    using std::chrono::milliseconds;
    // The 28 stands here twice, as GetDeviceAPILevel and SDK_INT, and again with the 9 in m_System
    // of DeviceFacts.cpp; they have to be changed together.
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
        {"com.NativeUtilities.NativeWebView.NativeWebViewController",
         {
             {"ShowWebView", ShowPage},
             {"CloseWebView",
              [](In)
              {
                  WebPage::Close();
                  return Value();
              }},
             {"IsAvailable", [](In) { return Value(WebPage::IsAvailable()); }},
             {"GetCurrentURL", [](In) { return Value(WebPage::Address()); }},
             {"SetAllowedDomains", Note(&sPageWishes::m_Allowed)},
             {"SetDeniedDomains", Note(&sPageWishes::m_Denied)},
             {"SetScript", Note(&sPageWishes::m_Script)},
             {"SetLanguage", Note(&sPageWishes::m_Language)},
             {"SetScrollable", Note(&sPageWishes::m_IsScrollable)},
             {"SetZoomable", Note(&sPageWishes::m_IsZoomable)},
             {"ForgetSettings",
              [](In)
              {
                  WebPage::Next() = {};
                  return Value();
              }},
         }},
        {"com.NativeUtilities.PemboEngineInterface", {{"RegisterCallback", ListenToLinks}}},
        {"com.pembo.sharing.SharingManager", {{"SendEmail", WriteLetter}}},

        {"com.Permissions.Permissions",
         {
             {"CheckPermission", IsAllowed},
             {"AreRequiredPermissionsGranted", Always(true)},
             {"RequestPermission", AskPermission},
         }},

        {"com.NativeImages.NativeImageManager",
         {
             {"InitCallback", Listen("pictures")},
             {"GetPhotoGalleryPath", [](In) { return Value(PicturesFolder().string()); }},
             {"ScanImage", AddToPictures},
             {"SavePhotoToLibrary", AddToPictures},
         }},
        // For versions above 28.
        {"com.NativeImages.MediaProvider", {{"setProxy", SetProxy("media")}, {"addImageToMediaStore", AddToMediaStore}}},
        {"com.Photo.PhotoPicker",
         {
             {"RegisterPhotoPickerCallbacks", Listen("photos")},
             {"ChoosePhoto", ChoosePicture},
             {"PhotoModuleBindTexture", FillPicture},
         }},

        {"com.NativeMoviePlayer.MoviePlayerController", MoviePlayer::Answers()},
        {"com.pembo.videos.Videos", {{"fileExistsInPackagedAssets", IsPackaged}}},
        {"com.pembo.voiceovers.Voiceovers", {{"fileExistsInPackagedAssets", IsPackaged}}},

        {"com.HardwareManager.PemboHardwareManager",
         {{"GetHardwareLocale",
           [](In)
           {
               // A copy, since replace works in place: "en-US" becomes "en_US". getLocaleID keeps
               // the hyphen.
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
             {"setProxy", SetProxy("referrer")},
             {"isConnected", [](In) { return Value(*s_IsStoreConnected); }},
             {"connect", ConnectToStore},
             {"disconnect", DisconnectFromStore},
             {"getReferrerDetailsJSON", ReadReferrer},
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
             {"versionCode", [](In) { return Value(ParseWhole(AppFacts().m_VersionCode).value_or(0)); }},
             {"getObbDir", Always("")},
             {"startActivity", FailToDownload},
         }},
    };
}
}
