#pragma once

#include "engine/Engine.h"
#include "engine/audio/AudioSource.h"

namespace game
{
class AudioManager;

// What a fade does to a source.
struct AudioFadeParams
{
    // Of the looping sound that it belongs to; empty for music.
    std::string m_Tag;
    Ref<AudioSource> m_Source;
    float m_InitialVolume = 0;
    float m_EndVolume = 0;
    // After a fade-out the source loses its clip; else it is only paused. A fade-in plays the clip just once.
    bool m_StopOnEnd = false;
};

// Brings the volumes of music and of looping sounds up and down. A source has one fade at a time: the next takes its place. While
// they are muted a fade goes on unheard, and where it has come to counts again when they are not.
class AudioFades
{
public:
    explicit AudioFades(AudioManager& manager) : m_Manager(manager) {}

    // Seconds from one end to the other. It has to be above 0; anything else is ignored.
    float FadeTime() const { return m_FadeTime; }
    void SetFadeTime(float seconds);
    void ResetFadeTime() { m_FadeTime = DEFAULT_FADE_TIME; }

    Routine FadeIn(AudioFadeParams fade);
    Routine FadeOut(AudioFadeParams fade);
    // The source goes on as loud as it is.
    void StopFade(Ref<AudioSource> source);
    bool IsFadingOut(Ref<AudioSource> source) const;
    // What it is on its way to, or has already.
    float VolumeAfterFade(Ref<AudioSource> source) const;
    // After the volumes were set anew: sources that fade go on from where they are.
    void ApplyFades();

private:
    static constexpr float DEFAULT_FADE_TIME = 1;
    class Ramp;
    const Ramp* Find(Ref<AudioSource> source) const;

    AudioManager& m_Manager;
    float m_FadeTime = DEFAULT_FADE_TIME;
    std::vector<Ramp*> m_Ramps;
};
}
