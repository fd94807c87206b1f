#pragma once

#include "engine/audio/Voice.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace engine
{
class IAudioFilter;

// A source's strip on the mixing desk: its own sound, one-shots over it, and what is just falling silent. Everything
// here is touched only while the mixer is locked.
class SoundStrip
{
public:
    // Begins the source's own sound in place of the last.
    void Begin(std::shared_ptr<const ClipSamples> clip, double place, std::int64_t now, std::int64_t start);
    void AddOneShot(std::shared_ptr<const ClipSamples> clip, float volume, std::int64_t now);
    // Ends its own sound; or also the one-shots.
    void EndOwn(std::int64_t now);
    void EndAll(std::int64_t now);
    void DropPaused();
    void JumpTo(double place, std::int64_t now);
    void Pause(std::int64_t now);
    // False when nothing was paused.
    bool Resume(std::int64_t now);

    // Mixes the piece that begins at `now` into `out`, at this part of its loudness; without `out` time passes unheard.
    void Mix(std::int64_t now, int count, float part, float* out);
    void SetPitch(float pitch);
    void SetLooping(bool isLooping);

    // Something goes on, or will when its start comes.
    bool IsPlaying() const;
    bool IsPaused() const;
    // Somebody is heard, or about to be.
    bool IsSpeaking() const { return m_IsSpeech && IsPlaying() && std::max(m_Loudness.m_Left, m_Loudness.m_Right) > 0; }
    // Nothing is to be heard any more, not even the end of something.
    bool IsSilent() const { return !IsPlaying() && m_Fading.empty(); }
    bool HasOwn() const { return m_Own.has_value(); }
    // Its own sound; while there is only a one-shot, that.
    Voice* Main();

    sEars m_Loudness;
    bool m_IsSpeech = false;
    std::vector<IAudioFilter*> m_Filters;

private:
    void FadeOut(Voice voice, std::int64_t now);
    template <class Call>
    void ForEach(Call&& call);
    void MixVoices(std::int64_t now, int count, float part, float* out);

    std::optional<Voice> m_Own;
    std::vector<Voice> m_OneShots, m_Fading;
    float m_Pitch = 1;
    bool m_IsLooping = false;
};
}
