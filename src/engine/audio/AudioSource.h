#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/base/Curve.h"
#include "engine/scene/Component.h"

#include <algorithm>

namespace engine
{
class SoundStrip;
struct sEars;

// How a sound gets quieter on the way from the minimum to the maximum distance.
enum class eRollOff
{
    // Half as loud at twice the distance, and never silent.
    LOGARITHMIC,
    // Down to silence.
    LINEAR,
    // As its curve says, over the distance divided by the maximum.
    CUSTOM,
};

// Plays a clip, and others over it. It sounds while it is enabled; one that is silent costs nothing.
class AudioSource : public Component
{
    ENGINE_CLASS(AudioSource, Component)

public:
    // From the position that was set, or the beginning; what plays already begins anew. What is paused goes on instead.
    void Play();
    // At a time of the audio clock, exact to the sample. Until then it counts as playing.
    void PlayAt(double audioTime);
    // Ends what is playing or about to play at a time of the audio clock. A later call moves the end.
    void EndAt(double audioTime);
    // With its one-shots. The position is 0 then, as it is after an end.
    void Stop();
    // Holds everything, a start that is still to come included.
    void Pause();
    // Goes on with what was paused, and begins nothing.
    void Unpause();
    // Over whatever it plays, once. Several may sound together.
    void PlayOneShot(Ref<AudioClip> clip, float volume = 1);

    // Its clip or a one-shot sounds, or waits for its start.
    bool IsPlaying() const;
    // Something is held, and goes on with Unpause.
    bool IsPaused() const;
    // When its clip will be over on the audio clock. To let another follow without a gap: `next->PlayAt(first->EndTime())`.
    // Infinite for a loop.
    double EndTime() const;

    // Another clip ends the old one, and what is paused.
    Ref<AudioClip> Clip() const { return m_Clip; }
    void SetClip(Ref<AudioClip> clip);
    // Samples of the clip, or seconds. Set while it is silent, this is where it begins next; the clip's length is its end.
    std::int64_t SamplePosition() const;
    void SetSamplePosition(std::int64_t position);
    float Position() const;
    void SetPosition(float seconds);

    // From 0 to 1; more counts as 1. At 0, or muted, it goes on unheard.
    float Volume() const { return m_Volume; }
    void SetVolume(float volume) { Set(m_Volume, std::clamp(volume, 0.0f, 1.0f)); }
    void SetMuted(bool isMuted) { Set(m_IsMuted, isMuted); }
    // Somebody speaks here. All else makes room meanwhile.
    void SetSpeech(bool isSpeech) { Set(m_IsSpeech, isSpeech); }
    // 2 is an octave higher and twice as fast.
    void SetPitch(float pitch) { Set(m_Pitch, pitch); }
    void SetLooping(bool isLooping) { Set(m_IsLooping, isLooping); }
    // From 0, the same wherever it is, to 1, quite at its place in the world.
    void SetSpatialBlend(float blend) { Set(m_SpatialBlend, std::clamp(blend, 0.0f, 1.0f)); }
    void SetRollOff(eRollOff rollOff) { Set(m_RollOff, rollOff); }
    // It is at its loudest up to the first, and no quieter beyond the second.
    void SetMinDistance(float distance) { Set(m_MinDistance, distance); }
    void SetMaxDistance(float distance) { Set(m_MaxDistance, distance); }
    // How much of its clip arrives where the game listens.
    sEars Loudness() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct sSounding;

    // Where it begins next.
    std::int64_t NextStart() const;
    void Begin(std::int64_t now, std::int64_t start);
    void Join();
    template <class T>
    void Set(T& field, T value)
    {
        field = value;
        Changed();
    }
    // Tells the mixer how it sounds now.
    void Changed();
    float LoudnessAt(float distance) const;

    Ref<AudioClip> m_Clip;
    float m_Volume = 1, m_Pitch = 1;
    bool m_IsMuted = false, m_IsLooping = false, m_IsPlayedOnCreation = false, m_IsSpeech = false;
    float m_SpatialBlend = 0;
    eRollOff m_RollOff = eRollOff::LOGARITHMIC;
    Curve m_RollOffCurve;
    float m_MinDistance = 1, m_MaxDistance = 500;

    // What was set. It is forgotten when the sound that began there ends.
    std::int64_t m_Start = 0;
    bool m_HasBegun = false;
    // Made with its first sound.
    std::shared_ptr<SoundStrip> m_Strip;
};
}
