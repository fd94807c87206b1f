#pragma once

#include "audio/AudioClips.h"
#include "audio/AudioFades.h"
#include "audio/LoopingSFX.h"

namespace game
{
// Sounds that the game switches on and off by a name of its own ("tag"), such as the layers of a train's noise. Each has sources
// of its own. One that fades in has neither a beginning nor an end.
class LoopingSounds
{
public:
    explicit LoopingSounds(AudioManager& manager) : m_Manager(manager) {}

    // A tag that is there already starts again with the clips that it has, and a warning. While all are paused, a new one waits for
    // the end of the pause.
    void PlayLoopingSFX(const std::string& tag, Ref<AudioClip> begin, Ref<AudioClip> loop, Ref<AudioClip> end, float volume,
                        bool isFadingIn);
    void PlayLoopingSFX(const std::string& tag, Ref<AudioClip> loop, float volume, bool isFadingIn);
    void PlayLoopingSFX(const std::string& tag, std::string_view beginPath, std::string_view loopPath, std::string_view endPath,
                        float volume, bool isFadingIn);
    void PlayLoopingSFX(const std::string& tag, std::string_view path, float volume, bool isFadingIn = true);

    // With its end, or fading. It counts as playing until that is over.
    void StopLoopingSFX(const std::string& tag, bool isFadingOut);
    // At once, with its sources.
    void RemoveLoopingSFX(const std::string& tag);
    void RemoveAllLoopingSFX();
    void StopAllLoopingSFX() { RemoveAllLoopingSFX(); }

    void PauseLoopingSFX(const std::string& tag);
    void ResumeLoopingSFX(const std::string& tag);
    void PauseAllLoopingSFX();
    void ResumeAllLoopingSFX();
    void PlayAllLoopingSFX() { ResumeAllLoopingSFX(); }
    bool IsLoopingSFXPlaying(const std::string& tag) const { return m_LoopingSFXs.contains(tag); }

    // At once, also while it fades in; one that fades out goes on doing so. Heard even while effects are muted: whoever minds that
    // gives 0.
    void ChangeLoopingSFXVolume(const std::string& tag, float volume);
    // What it is heard at now; -1 when there is none.
    float GetLoopingSFXVolume(const std::string& tag) const;

    // One at a time for each tag. They hold still while the game is paused.
    void StartLoopingSFXRoutine(const std::string& tag, Routine routine);
    void StopLoopingSFXRoutine(const std::string& tag);
    void StopAllLoopingSFXRoutines();
    // Lets it go on unknown.
    void RemoveLoopingSFXRoutine(const std::string& tag) { m_LoopingSFXRoutines.erase(tag); }

protected:
    bool AreLoopingSFXPaused() const { return m_IsPausedLoopingSFX; }
    void MuteLoopingSFX(bool isMuted);

private:
    LoopingSFX* Find(const std::string& tag);
    void Restart(LoopingSFX& looping, float volume, bool isFadingIn);
    void StartFadeIn(const LoopingSFX& looping, float volume);
    void DestroySources(const LoopingSFX& looping);
    Routine RemoveLoopingSFXObject(std::string tag);

    AudioManager& m_Manager;
    std::map<std::string, LoopingSFX> m_LoopingSFXs;
    std::map<std::string, StartedRoutine> m_LoopingSFXRoutines;
    bool m_IsPausedLoopingSFX = false;
};
}
