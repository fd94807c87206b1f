#pragma once

#include "audio/AudioClips.h"
#include "audio/AudioFades.h"

namespace game
{
// How the music gives way to something else that is heard, and comes back.
struct DuckMusicParams
{
    float m_InitialVolume = 0;
    // Seconds down, and again up.
    float m_TransitionTime = 0;
    float m_DuckedTime = 0;
    float m_DuckedVolume = 0;
};

// The music. It has two sources, so that one piece can come while the other goes, and a third for the music of screens that
// lie over others ("UI music"), which repeats by itself. Where a function takes a path, that of "Audio/Music/Menu" is "Menu".
class Music
{
public:
    explicit Music(AudioManager& manager) : m_Manager(manager) {}

    // A piece that is heard already goes on as it is, unless it is fading out. While music is paused a new one waits, and while it
    // is muted nothing fades.
    void PlayMusic(Ref<AudioClip> clip, bool isCrossfading, float volume, bool isOneShot = false, int startSample = 0);
    void PlayMusic(Ref<AudioClip> clip, bool isCrossfading = true) { PlayMusic(clip, isCrossfading, m_MusicVolume); }
    void PlayMusic(Ref<AudioClip> clip, float volume) { PlayMusic(clip, true, volume); }
    void PlayMusic(std::string_view path, bool isCrossfading, float volume)
    {
        PlayMusic(AudioClips::GetMusicClip(path), isCrossfading, volume);
    }
    void PlayMusic(std::string_view path, bool isCrossfading = true) { PlayMusic(path, isCrossfading, m_MusicVolume); }
    void PlayMusic(std::string_view path, float volume) { PlayMusic(path, true, volume); }
    void PlayMusicAtTime(std::string_view path, float seconds);
    // From where the present piece is, so that both keep the beat.
    void PlayMusicInSync(Ref<AudioClip> clip, bool isCrossfading);
    // As a sound effect, beside the music.
    void PlayMusicClipOnce(std::string_view path);

    void StopMusic(bool isFading = true);
    void PauseMusic();
    // Goes on after a pause.
    void PlayMusic();
    // Whether pieces that are played from now on are held back. It stops and starts nothing itself.
    bool MusicPaused() const { return m_IsMusicPaused; }
    void SetMusicPaused(bool isPaused) { m_IsMusicPaused = isPaused; }
    void SetMusicAsLooping(bool isLooping);

    bool IsPlayingMusic() const { return m_First->IsPlaying() || m_Second->IsPlaying(); }
    // Of the newest piece, also when it is paused or over.
    Ref<AudioSource> PlayingMusicAudioSource() const { return m_Current; }
    Ref<AudioClip> PlayingMusicClip() const { return PlayingMusicAudioSource()->Clip(); }
    std::string PlayingMusicClipName() const;
    // Nothing else was played since, and it wasn't stopped.
    bool IsMusicStaying(std::string_view name) const;

    // What pieces are played at from now on, 0 to 1. Anything else is ignored.
    float MusicVolume() const { return m_MusicVolume; }
    void SetBaseMusicVolume(float volume);
    // Only for the piece that is heard.
    void SetMusicVolume(float volume);
    void FadeMusicVolume(float from, float to);

    bool IsMusicMuted() const { return m_IsMusicMuted; }
    void MuteMusic(bool isMuted);
    // With whether it is muted now. Add handlers with AddOnce.
    Event<bool> OnMusicStatusChanged;

    void PlayUIMusic(Ref<AudioClip> clip, bool isFadingIn = true);
    void PlayUIMusic(std::string_view path, bool isFadingIn = true) { PlayUIMusic(AudioClips::GetMusicClip(path), isFadingIn); }
    // Goes on after a pause, or begins again.
    void PlayUIMusic();
    void PauseUIMusic() { m_UIMusic->Pause(); }
    void StopUIMusic(bool isFading = true);
    bool IsUIMusicSilent() const { return !m_UIMusic->IsPlaying(); }
    void SetUIMusicVolume(float volume);

    // Lowers the music for so many seconds altogether, at a speed in volume per second.
    void DuckMusic(float duckedVolume, float seconds, float volumeChangePerSecond);
    void DuckMusic(DuckMusicParams ducking);
    // For as long as the clip lasts.
    void PlaySFXWithMusicDucking(Ref<AudioClip> clip, float duckedVolume, float volumeChangePerSecond);
    void CancelMusicDuckingRoutine();

protected:
    void MakeMusicSources();
    void ResetMusicVolume();

private:
    struct sPiece
    {
        Ref<AudioClip> m_Clip;
        float m_Volume;
        bool m_IsOneShot;
        int m_StartSample;
    };
    void PlayAtOnce(const sPiece& piece);
    void Crossfade(const sPiece& piece);
    void Prepare(Ref<AudioSource> source, const sPiece& piece);
    void StartFadeIn(AudioFadeParams fade);
    // Fades out from where it is, or at once.
    void Leave(Ref<AudioSource> source, bool isFading);
    float VolumeOfPiece() const { return m_IsPlayingCustomMusicVolume ? m_CustomMusicVolume : m_MusicVolume; }
    void StartDucking(DuckMusicParams ducking, float presentVolume);
    Routine Duck(DuckMusicParams ducking, float presentVolume);

    AudioManager& m_Manager;
    Ref<AudioSource> m_First, m_Second, m_Current, m_UIMusic;
    DuckMusicParams m_Ducking;
    StartedRoutine m_DuckingRoutine;
    float m_MusicVolume = 1;
    float m_CustomMusicVolume = 1;
    bool m_IsPlayingCustomMusicVolume = false;
    bool m_IsMusicPaused = false;
    bool m_IsMusicMuted = false;
};
}
