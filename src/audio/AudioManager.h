#pragma once

#include "audio/AudioFades.h"
#include "audio/BackgroundMusic.h"
#include "audio/LoopingSounds.h"
#include "audio/Music.h"
#include "audio/PositionalSounds.h"
#include "audio/SoundEffects.h"

namespace game
{
// All that the child hears goes through here: `AudioManager::Instance()->PlaySFX("Pop")`. The kinds of sounds have a class each;
// what concerns several of them stands here, with the voices and the sound of videos.
class AudioManager : public Component,
                     public AudioClips,
                     public AudioFades,
                     public Music,
                     public BackgroundMusic,
                     public SoundEffects,
                     public LoopingSounds,
                     public PositionalSounds
{
    ENGINE_CLASS(AudioManager, Component)

public:
    AudioManager();

    // Made on first use. None once it is gone or the app ends: who may be called then asks IsInstanceNull first.
    static Ref<AudioManager> Instance();
    static bool IsInstanceNull();

    // One kind of sound after the other. What somebody had paused before goes on too.
    void PauseAll();
    void ResumeAll();
    // But not voices, videos and what is heard in the world.
    void StopAllAudio();
    void ResetVolume();

    // Whether everything pauses while the player is in another window. As long as it is off, all stays as it is.
    bool ShouldHandleFocusChange() const { return m_ShouldHandleFocusChange; }
    void SetShouldHandleFocusChange(bool shouldHandle);

    // Effects, loops, sounds in the world and the voice source. They go on unheard.
    bool IsSFXMuted() const { return m_IsSFXMuted; }
    void MuteSFX(bool isMuted);
    // With whether they are muted now. Add handlers with AddOnce.
    Event<bool> OnSFXStatusChanged;

    // One voice at a time. While voices are paused or switched off, new ones are dropped. The path of "Audio/VO/Hello" is "Hello".
    void PlayVOSFX(std::string_view path);
    void PlayVOSFX(Ref<AudioClip> clip, float volumeFactor = 1);
    void StopVOSFX();
    void PauseVOSFX();
    void ResumeVOSFX();
    bool IsVOSFXPlaying() const { return m_VOSFX->IsPlaying(); }
    bool IsVOSFXPaused() const { return m_IsVOSFXPaused; }
    // Counts from the next voice on.
    float VOSFXVolume() const { return m_VOSFXVolume; }
    void SetVOSFXVolume(float volume) { m_VOSFXVolume = Clamp01(volume); }
    bool IsVOEnabled() const { return m_IsVOEnabled; }
    void EnableVO(bool isEnabled);
    // Whether they are looked for in the player's language first.
    bool UseLocalizedVO() const { return m_UseLocalizedVO; }
    void SetUseLocalizedVO(bool useLocalized) { m_UseLocalizedVO = useLocalized; }
    // Whenever the voice source has been stopped.
    Event<> OnVOSFXStopped;

    // Lent to whoever schedules the lines of the game. Neither muted nor paused here.
    Ref<AudioSource> NarratorAudioSource() const { return m_Narrator; }

    // What a video sounds like.
    Ref<AudioSource> VideoAudioSource() const { return m_Video; }
    void PlayVideoSource(Ref<AudioClip> clip, bool isLooping);
    void StopVideoSource();
    void PauseVideoSource();
    void ResumeVideoSource();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnAppFocus(bool isFocused) override;
    void OnAppQuit() override;
    void OnDestroy() override;

private:
    // A kind of sound that pauses and goes on by itself.
    struct sChannel
    {
        bool (AudioManager::*m_IsPaused)() const;
        void (AudioManager::*m_Pause)();
        void (AudioManager::*m_Resume)();
        // Stands still while the game is paused.
        bool m_IsOfGame;
    };
    static const sChannel CHANNELS[];

    void FollowFocus();

    Ref<AudioSource> m_VOSFX, m_Narrator, m_Video;
    float m_VOSFXVolume = 1;
    bool m_IsVOSFXPaused = false;
    bool m_IsVOEnabled = true;
    bool m_UseLocalizedVO = false;
    bool m_IsSFXMuted = false;
    bool m_ShouldHandleFocusChange = true;
    bool m_IsFocused = true;
    // While the player is in another window. What was paused before stays so.
    std::vector<const sChannel*> m_PausedByFocus;
};
}
