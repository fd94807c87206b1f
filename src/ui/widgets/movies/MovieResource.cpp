/*
 * Answers what has to be worked out about a film: how often it was seen, how it is scaled on a
 * given screen and where its picture and sound lie. View counts live in the preferences under the
 * film's name. Packaged sounds are searched for by language, while paths in the data folder are
 * put together from names alone.
 */
#include "ui/widgets/movies/MovieResource.h"

#include "core/singletons/CoreServices.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Preferences.h"
#include "localization/ILocalizationService.h"
#include "ui/widgets/movies/NativeMoviePlayer.h"
#include "ui/widgets/movies/NativeMoviePlayerWorker_Android.h"

namespace game
{
ENGINE_FIELDS(MovieResource, m_VideoFileName, m_IsUsingAdjustableScaling, m_ScaleType, m_AspectRatioScales, m_LoadingMode, m_GLClearOnLoad,
              m_ClearOnLoadColor, m_GLClearOnClose, m_ClearOnCloseColor, m_AudioFileName, m_Volume, m_OnSkipOrCompleteAction,
              m_AreNativeControlsAlwaysVisible, m_ShowNativeControlsAtStart, m_UseNativeControls, m_IsActionButtonAlwaysVisible,
              m_ShowActionButtonAtStart, m_UseActionButton, m_IsSkipButtonAlwaysVisible, m_ShowSkipButtonAtStart,
              m_UseFullScreenTransparentSkipButton, m_UseSkipButton, m_ViewsBeforeSkipEnabled, m_SkipDelay, m_FadeInDuration,
              m_FadeOutDuration)
ENGINE_FIELDS(LocalVideoResource)
ENGINE_FIELDS(PackagedAssetsVideoResource)
ENGINE_FIELDS(AppDataVideoResource)
ENGINE_FIELDS(HTTPVideoResource)

int MovieResource::ViewCount() const { return Preferences().Get(m_VideoFileName + VIEW_COUNT_SUFFIX, 0); }
// The key comes from the file name, such as "Intro_ViewCount", so resources with the same file
// name share one count.
void MovieResource::SetViewCount(int count) { Preferences().Set(m_VideoFileName + VIEW_COUNT_SUFFIX, count); }

// The widest that isn't wider than the screen.
eMovieScale MovieResource::ScaleFor(float screenRatio) const
{
    const AspectRatioScaleType* best = nullptr;
    // With entries for 4:3 and 16:9, a screen of 1.6 gets the one for 4:3, as 1.78 is too wide. Of
    // equal shapes, the later entry wins.
    if (m_IsUsingAdjustableScaling)
        for (const AspectRatioScaleType& scale : m_AspectRatioScales)
            if (scale.Ratio() <= screenRatio && (!best || scale.Ratio() >= best->Ratio()))
                best = &scale;
    // Also reached when the screen is narrower than every entry.
    return best ? best->m_ScaleType : m_ScaleType;
}

std::string PackagedAssetsVideoResource::VideoFilePath() const
{
    return std::string(NativeMoviePlayer::MODULE_KEY) + "/" + m_VideoFileName + ".mp4";
}

// The player's language first. Of two kinds of file, ".wav" counts.
std::string PackagedAssetsVideoResource::GetLocalizedFilePath(const std::string& fileName)
{
    std::vector<std::string> endings;
    const auto service = CoreServices::Get<ILocalizationService>();
    if (const auto locale = service ? service->GetLocale() : std::nullopt)
        for (const Locale& one : service->GetFallbacks(*locale))
            endings.push_back("_" + one.ID());
    // The plain name comes last, as the choice when no language fits, and is the only one without
    // a service or a locale.
    endings.emplace_back();

    std::string path;
    // The break below leaves only the inner loop, so a ".wav" replaces an ".mp3" already found,
    // even one in a closer language: with Intro_fr.mp3 and Intro.wav, the result is Intro.wav.
    for (const char* kind : {"mp3", "wav"})
        for (const std::string& ending : endings)
        {
            const std::string candidate = std::string(NativeMoviePlayer::MODULE_KEY) + "/" + fileName + ending + "." + kind;
            if (!NativeMoviePlayerWorker_Android::AssetExists(candidate))
                continue;
            path = candidate;
            break;
        }
    // Still empty when no candidate exists.
    return path;
}

// Here the film is a ".mov", while the packaged one is an ".mp4".
std::string AppDataVideoResource::VideoFilePath() const { return DataFolder() / (m_VideoFileName + ".mov"); }
std::string AppDataVideoResource::AudioFilePath() const { return DataFolder() / (AudioFileName() + ".mp3"); }
std::string AppDataVideoResource::GetMutedAudioPath() const { return DataFolder() / (std::string(MUTED_AUDIO_FILENAME) + ".mp3"); }
}
