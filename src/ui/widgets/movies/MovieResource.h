#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"
#include "engine/scene/Scene.h"

namespace game
{
enum class eMovieScale
{
    NONE,
    FIT_BEST,
    FIT_HEIGHT,
    FIT_WIDTH,
    FULLSCREEN,
};

// A film for the device's own player: where it lies, how it is shown and what follows it.
class MovieResource : public Asset
{
    ENGINE_CLASS(MovieResource, Asset)

public:
    static constexpr const char* VIEW_COUNT_SUFFIX = "_ViewCount";

    // From this shape of the screen on, width to height.
    struct AspectRatioScaleType
    {
        Vector2 m_ScreenSize;
        eMovieScale m_ScaleType = eMovieScale::FIT_BEST;
        ENGINE_RECORD(m_ScreenSize, m_ScaleType)

        float Ratio() const { return m_ScreenSize.x / m_ScreenSize.y; }
    };

    bool UseSeparateAudioFile() const { return !m_AudioFileName.empty(); }
    // That of the film when it has none of its own.
    const std::string& AudioFileName() const { return UseSeparateAudioFile() ? m_AudioFileName : m_VideoFileName; }
    // How often it was seen to its end.
    int ViewCount() const;
    void SetViewCount(int count);
    bool CanSkip() const { return ViewCount() >= m_ViewsBeforeSkipEnabled; }
    float Volume() const { return m_Volume; }
    void SetVolume(float volume) { m_Volume = std::clamp(volume, 0.0f, 1.0f); }
    // For a screen of this shape.
    eMovieScale ScaleFor(float screenRatio) const;

    // Without its ending.
    std::string m_VideoFileName = "Intro";
    bool m_IsUsingAdjustableScaling = false;
    eMovieScale m_ScaleType = eMovieScale::FIT_BEST;
    std::vector<AspectRatioScaleType> m_AspectRatioScales;
    eSceneMode m_LoadingMode = eSceneMode::ADDITIVE;
    bool m_GLClearOnLoad = true, m_GLClearOnClose = true;
    Colour m_ClearOnLoadColor = WHITE, m_ClearOnCloseColor = CLEAR;
    std::string m_AudioFileName;
    // Leads on when it is over.
    std::string m_OnSkipOrCompleteAction = "CLOSE";
    // Controls of the device.
    bool m_AreNativeControlsAlwaysVisible = true, m_ShowNativeControlsAtStart = true, m_UseNativeControls = false;
    bool m_IsActionButtonAlwaysVisible = false, m_ShowActionButtonAtStart = false, m_UseActionButton = false;
    bool m_IsSkipButtonAlwaysVisible = true, m_ShowSkipButtonAtStart = true, m_UseFullScreenTransparentSkipButton = false,
         m_UseSkipButton = true;
    int m_ViewsBeforeSkipEnabled = 1;
    float m_SkipDelay = 0, m_FadeInDuration = 0, m_FadeOutDuration = 0;

private:
    float m_Volume = 1;
};

// Lies on the device.
class LocalVideoResource : public MovieResource
{
    ENGINE_CLASS(LocalVideoResource, MovieResource)

public:
    static constexpr const char* MUTED_AUDIO_FILENAME = "Muted";

    virtual std::string VideoFilePath() const { return ""; }
    // Empty when there is none.
    virtual std::string AudioFilePath() const { return ""; }
    // What is heard while the music is muted.
    virtual std::string GetMutedAudioPath() const { return ""; }
};

// Packaged with the game, with sounds in several languages: Intro_fr.mp3, Intro.mp3.
class PackagedAssetsVideoResource : public LocalVideoResource
{
    ENGINE_CLASS(PackagedAssetsVideoResource, LocalVideoResource)

public:
    std::string VideoFilePath() const override;
    std::string AudioFilePath() const override { return GetLocalizedFilePath(AudioFileName()); }
    std::string GetMutedAudioPath() const override { return GetLocalizedFilePath(MUTED_AUDIO_FILENAME); }

private:
    static std::string GetLocalizedFilePath(const std::string& fileName);
};

// Among the saved files.
class AppDataVideoResource : public LocalVideoResource
{
    ENGINE_CLASS(AppDataVideoResource, LocalVideoResource)

public:
    std::string VideoFilePath() const override;
    std::string AudioFilePath() const override;
    std::string GetMutedAudioPath() const override;
};

// Comes from an address. The film screen refuses it.
class HTTPVideoResource : public MovieResource
{
    ENGINE_CLASS(HTTPVideoResource, MovieResource)

public:
    virtual std::string URL() const { return ""; }
};
}
