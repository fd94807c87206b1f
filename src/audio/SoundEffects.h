#pragma once

#include "audio/AudioClips.h"
#include "engine/audio/AudioSource.h"

namespace game
{
class AudioManager;

// Short sounds. They share ten sources, which are made when they are needed: a sound takes the last source again when that is
// free, else the next one, and cuts off what is there. Taps on buttons have a source of their own ("UI"). Where a function takes a
// path, that of "Audio/SFX/Pop" is "Pop". While effects are paused, new ones are dropped.
class SoundEffects
{
public:
    explicit SoundEffects(AudioManager& manager) : m_Manager(manager) {}

    void PlaySFX(Ref<AudioClip> clip, float delay, float volume);
    void PlaySFX(Ref<AudioClip> clip, float delay = 0) { PlaySFX(clip, delay, m_SFXVolume); }
    void PlaySFXatVolume(Ref<AudioClip> clip, float volume) { PlaySFX(clip, 0, volume); }
    void PlaySFX(std::string_view path, bool isLocalized = false, float delay = 0, float volume = 1);
    // Only one delayed sound waits at a time: the newest.
    void PlayDelayedSfx(std::string_view path, float delay) { PlaySFX(AudioClips::GetSFXClip(path), delay); }
    void PlayRandomSFX(const std::vector<Ref<AudioClip>>& clips);
    void PlayRandomSFX(const std::vector<std::string>& paths, bool isLocalized = false, float delay = 0);
    // Unless it is heard already.
    void TryPlaySFX(const std::string& name);

    bool IsSFXPlaying(Ref<AudioClip> clip) const;
    // Also when it is paused somewhere in the middle.
    static bool IsAudioSourcePlaying(Ref<AudioSource> source);
    // The one that was chosen last; none before the first sound.
    Ref<AudioSource> GetCurrentSFXAudioSource() const;
    void StopSFX();
    void StopSFX(Ref<AudioClip> clip);
    void StopSFX(const std::string& name);

    void PauseSFX();
    void ResumeSFX();
    void PlaySFX() { ResumeSFX(); }
    void PauseUISFX();
    void ResumeUISFX();
    // With the voices.
    void PauseAllSFX(bool isPaused);

    void PlayUISFX(std::string_view path) { PlayUISFX(AudioClips::GetSFXClip(path)); }
    // Beside what the source plays, or in its place.
    void PlayUISFX(Ref<AudioClip> clip, bool isOneShot = true);
    bool IsUISFXPlaying() const { return m_UISFX->IsPlaying(); }
    void StopUISFX();

    // Of sounds that are played from now on, 0 to 1. Anything else is ignored.
    float SFXVolume() const { return m_SFXVolume; }
    void SetSFXVolume(float volume);

protected:
    void MakeUISource();
    bool IsSFXPaused() const { return m_IsSFXPaused; }
    bool IsUISFXPaused() const { return m_IsUISFXPaused; }
    void SetVolumeOfAllSFX(float volume, float uiVolume);

private:
    static constexpr int SOURCE_COUNT = 10;
    Routine PlaySFXWithDelay(Ref<AudioClip> clip, float delay, float volume);
    void PlaySFXOnAudioSource(Ref<AudioClip> clip, float volume);

    AudioManager& m_Manager;
    std::vector<Ref<AudioSource>> m_Sources;
    int m_Current = -1;
    Ref<AudioSource> m_UISFX;
    StartedRoutine m_DelayedSFX;
    float m_SFXVolume = 1;
    bool m_IsSFXPaused = false;
    bool m_IsUISFXPaused = false;
};
}
