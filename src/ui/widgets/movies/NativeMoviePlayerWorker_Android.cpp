/*
 * Passes film settings and play requests to one controller class on the device, by method name.
 * Volume and scale are also kept here, because Play sends them again with each film. A film's own
 * settings go out through PushSettings, which has to come before Play to count for that film.
 */
#include "ui/widgets/movies/NativeMoviePlayerWorker_Android.h"

#include "engine/device/DeviceCalls.h"

namespace game
{
namespace
{
constexpr const char* CONTROLLER = "com.NativeMoviePlayer.MoviePlayerController";

struct sMovieSettings
{
    // Until someone sets them, films play with volume 1 and the scale NONE.
    float m_Volume = 1;
    eMovieScale m_Scale = eMovieScale::NONE;
};
PerRun<sMovieSettings> s_Settings;
}

void NativeMoviePlayerWorker_Android::Set(MoviePlayerVariables variable, bool value)
{
    // The device gets the bare number, SkipEnabled as 0 and UseSkipButton as 13, so the order of
    // the enum must not change.
    DeviceCalls::Call(CONTROLLER, "SetBooleanVariable", {int(variable), value});
}

// The device takes whole milliseconds: 1.5 seconds become 1500, and fractions of a millisecond are
// cut off.
void NativeMoviePlayerWorker_Android::SetSkipDelay(float seconds) { DeviceCalls::Call(CONTROLLER, "SetDelayValue", {int(seconds * 1000)}); }

void NativeMoviePlayerWorker_Android::SetVolume(float volume)
{
    // Sent at once for a film that is running, and kept for the next Play.
    s_Settings->m_Volume = volume;
    DeviceCalls::Call(CONTROLLER, "SetVolume", {volume});
}

// Nothing is sent here; the value waits for Play.
void NativeMoviePlayerWorker_Android::SetScaleType(eMovieScale scale) { s_Settings->m_Scale = scale; }

// In the order in which the device expects them.
void NativeMoviePlayerWorker_Android::PushSettings(const MovieResource& resource)
{
    using enum MoviePlayerVariables;
    Set(NativeControlsVisible, resource.m_AreNativeControlsAlwaysVisible);
    Set(ActionVisible, resource.m_IsActionButtonAlwaysVisible);
    Set(SkipToggleEnabled, resource.m_IsSkipButtonAlwaysVisible);
    // Decided by the type of the resource: true for an AppDataVideoResource or a class derived
    // from it, false for the others.
    Set(LoadFromDocuments, dynamic_cast<const AppDataVideoResource*>(&resource) != nullptr);
    Set(ActionToggleEnabled, resource.m_ShowActionButtonAtStart);
    Set(NativeControlsToggleEnabled, resource.m_ShowNativeControlsAtStart);
    Set(SkipVisible, resource.m_ShowSkipButtonAtStart);
    Set(ActionEnabled, resource.m_UseActionButton);
    Set(UseFullscreenTransparentSkipButton, resource.m_UseFullScreenTransparentSkipButton);
    Set(NativeControlsEnabled, resource.m_UseNativeControls);
    Set(UseSeparateAudioFile, resource.UseSeparateAudioFile());
    Set(UseSkipButton, resource.m_UseSkipButton);
    Set(SkipEnabled, resource.CanSkip());
    SetSkipDelay(resource.m_SkipDelay);
}

void NativeMoviePlayerWorker_Android::Play(const std::string& videoPath, const std::string& audioPath, const std::string& objectName)
{
    // The name of the reporting object, the scale and the volume go first, so that the device has
    // them when PlayFromAsset begins.
    DeviceCalls::Call(CONTROLLER, "SetEngineObjectName", {objectName});
    DeviceCalls::Call(CONTROLLER, "SetScale", {int(s_Settings->m_Scale)});
    DeviceCalls::Call(CONTROLLER, "SetVolume", {s_Settings->m_Volume});
    DeviceCalls::Call(CONTROLLER, "PlayFromAsset", {videoPath, audioPath});
}

void NativeMoviePlayerWorker_Android::PlayURL(const std::string& url, const std::string& objectName)
{
    DeviceCalls::Call(CONTROLLER, "SetEngineObjectName", {objectName});
    DeviceCalls::Call(CONTROLLER, "PlayURL", {url});
    DeviceCalls::Call(CONTROLLER, "SetVolume", {s_Settings->m_Volume});
}

bool NativeMoviePlayerWorker_Android::AssetExists(const std::string& path)
{
    return DeviceCalls::Ask<bool>(CONTROLLER, "AssetExists", {path});
}
}
