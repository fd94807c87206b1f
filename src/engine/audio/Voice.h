#pragma once

#include <cstdint>
#include <limits>
#include <memory>

namespace engine
{
class ClipSamples;

// How loud something is in each ear.
struct sEars
{
    float m_Left = 1, m_Right = 1;

    sEars operator*(float factor) const { return {m_Left * factor, m_Right * factor}; }
};

// The output has so many samples a second, whatever the device makes of them.
constexpr int OUTPUT_RATE = 48000;

// A clip that is being heard. Times count samples of the output, places those of the clip.
class Voice
{
public:
    static constexpr std::int64_t NEVER = std::numeric_limits<std::int64_t>::max();
    // The longest piece that is mixed at once.
    static constexpr int MOST_AT_ONCE = 256;

    Voice(std::shared_ptr<const ClipSamples> clip, double place, std::int64_t start);

    // Adds its part of the piece that begins at `now` to `out`, two samples for each moment. The loudness glides from what it
    // was to the new one. Without `out` time passes unheard.
    void Mix(std::int64_t now, int count, sEars loudness, float* out);
    // It has ended, or was played to its end.
    bool IsOver(std::int64_t now) const { return now >= m_End || (!m_IsLooping && m_Place >= Length()); }

    // Fades out just before; when it is told too late for that, it ends up to 5 ms later.
    void EndAt(std::int64_t end, std::int64_t now);
    // Falls silent within 5 ms.
    void FadeOut(std::int64_t now);
    // Holds its place, and what is still to come before its start.
    void Pause(std::int64_t now);
    void Resume(std::int64_t now);
    void JumpTo(double place, std::int64_t now);
    bool IsPaused() const { return m_PausedAt != NEVER; }

    double Place() const { return m_Place; }
    double Length() const;
    // When it will be over, if nothing changes.
    std::int64_t End(std::int64_t now) const;

    void SetPitch(float pitch);

    bool m_IsLooping = false;
    float m_Volume = 1;

private:
    float Envelope(std::int64_t time) const;
    void Fetch(std::int64_t first, int count, float* to) const;
    template <int CHANNELS>
    void Add(int count, sEars from, sEars to, float* out) const;

    std::shared_ptr<const ClipSamples> m_Clip;
    double m_Place;
    // Samples of the clip for each one of the output.
    double m_Step;
    std::int64_t m_Start, m_End = NEVER;
    std::int64_t m_PausedAt = NEVER;
    // What begins in the middle of a clip fades in.
    bool m_IsFadingIn;
    bool m_IsFresh = true;
    sEars m_Loudness;
};
}
