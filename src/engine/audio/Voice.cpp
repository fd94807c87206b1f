/*
 * Plays one clip into the stereo output at a variable speed. Mix finds the stretch of the piece in
 * which the voice sounds, takes the loudness at both edges from volume and fade, and lets Add read
 * the clip through Fetch and interpolate. Start, end and pause are moments on the output's clock,
 * while the place in the clip moves on only by mixing.
 */
#include "engine/audio/Voice.h"

#include "engine/audio/ClipSamples.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace engine
{
namespace
{
// 5 ms: too short to be heard as a fade, long enough not to click.
constexpr std::int64_t FADE = OUTPUT_RATE / 200;
// Three octaves up, for a clip of the output's own rate.
constexpr double HIGHEST_STEP = 8;

// The curve through the middle two of four samples that leaves each towards its other neighbour. Straight lines would
// dull the sound and add a hiss.
inline float Between(float before, float from, float to, float behind, float way)
{
    // With the samples 0, 1, 1, 0 the point half way is 1.125: steepness 0.5, turn -0.5, twist 0.
    const float steepness = 0.5f * (to - before);
    const float turn = before - 2.5f * from + 2 * to - 0.5f * behind;
    const float twist = 0.5f * (behind - before) + 1.5f * (from - to);
    return ((twist * way + turn) * way + steepness) * way + from;
}
}

Voice::Voice(std::shared_ptr<const ClipSamples> clip, double place, std::int64_t start)
    : m_Clip(std::move(clip)), m_Place(place), m_Start(start), m_IsFadingIn(place > 0)
{
    SetPitch(1);
}

double Voice::Length() const { return double(m_Clip->Count()); }

// A clip of 24000 samples a second at pitch 1 advances by 0.5. The upper limit also bounds the
// buffer in Add.
void Voice::SetPitch(float pitch) { m_Step = std::clamp(double(m_Clip->Rate()) / OUTPUT_RATE * pitch, 0.0, HIGHEST_STEP); }

void Voice::EndAt(std::int64_t end, std::int64_t now)
{
    const bool isHeard = !IsPaused() && now > m_Start;
    // A heard voice told at 1000 to end at 1100 ends at 1240, as the fade takes 240 samples.
    m_End = isHeard ? std::max(end, now + FADE) : end;
}

// The smaller one wins, so an end that is already nearer is not put off.
void Voice::FadeOut(std::int64_t now) { m_End = std::min(m_End, now < m_Start ? now : now + FADE); }

void Voice::Pause(std::int64_t now)
{
    if (!IsPaused())
        m_PausedAt = now;
}

void Voice::Resume(std::int64_t now)
{
    if (!IsPaused())
        return;
    // Needs the old start, so it comes before the next line. A start at 500 that was paused at 200
    // and resumed at 1000 comes at 1300.
    m_IsFadingIn |= m_Start < m_PausedAt;
    m_Start = m_Start < m_PausedAt ? now : now + (m_Start - m_PausedAt);
    m_PausedAt = NEVER;
}

void Voice::JumpTo(double place, std::int64_t now)
{
    m_Place = place;
    m_IsFadingIn = place > 0;
    // The fade-in counts from the start, which therefore moves to now; one still to come stays.
    if (!IsPaused())
        m_Start = std::max(m_Start, now);
}

std::int64_t Voice::End(std::int64_t now) const
{
    if (m_IsLooping || m_Step <= 0)
        return m_End;
    return std::min(m_End, std::max(now, m_Start) + std::int64_t(std::ceil((Length() - m_Place) / m_Step)));
}

float Voice::Envelope(std::int64_t time) const
{
    // The nearer edge decides: 60 samples into a fade-in the result is 0.25.
    const std::int64_t in = m_IsFadingIn ? time - m_Start : FADE;
    const std::int64_t out = m_End - time;
    return float(std::clamp<std::int64_t>(std::min(in, out), 0, FADE)) / float(FADE);
}

void Voice::Mix(std::int64_t now, int count, sEars loudness, float* out)
{
    const std::int64_t first = std::clamp<std::int64_t>(m_Start - now, 0, count);
    const std::int64_t last = std::clamp<std::int64_t>(m_End - now, first, count);
    if (first == last)
        return;

    loudness = loudness * m_Volume;
    // The first piece that is heard starts at its own loudness instead of gliding there from the
    // default.
    const sEars from = (std::exchange(m_IsFresh, false) ? loudness : m_Loudness) * Envelope(now + first);
    const sEars to = loudness * Envelope(now + last);
    m_Loudness = loudness;
    const int heard = int(last - first);
    if (out && std::max({from.m_Left, from.m_Right, to.m_Left, to.m_Right}) > 0)
    {
        if (m_Clip->Channels() == 1)
            Add<1>(heard, from, to, out + 2 * first);
        else
            Add<2>(heard, from, to, out + 2 * first);
    }

    // Moves on even if nothing was added, so an unheard voice keeps time.
    m_Place += heard * m_Step;
    if (m_IsLooping && m_Place >= Length() && Length() > 0)
        m_Place = std::fmod(m_Place, Length());
}

// Reads on at the beginning where the clip is a loop; around one that isn't there is silence.
void Voice::Fetch(std::int64_t first, int count, float* to) const
{
    const std::int64_t length = m_Clip->Count();
    const int channels = m_Clip->Channels();
    while (count > 0)
    {
        // The remainder keeps the sign, so the length is added to turn -1 into the last sample.
        const std::int64_t place = m_IsLooping ? (first % length + length) % length : first;
        const bool isInside = place >= 0 && place < length;
        const std::int64_t end = isInside ? length : place < 0 ? 0 : NEVER;
        const int run = int(std::min<std::int64_t>(count, end - place));
        if (isInside)
            m_Clip->Copy(place, run, to);
        else
            std::fill(to, to + run * channels, 0.0f);
        to += run * channels;
        first += run;
        count -= run;
    }
}

template <int CHANNELS>
void Voice::Add(int count, sEars from, sEars to, float* out) const
{
    // Also keeps Fetch from dividing by a length of 0.
    if (m_Clip->Count() == 0)
        return;
    // One sample before those that are heard, and two behind.
    std::array<float, std::size_t(MOST_AT_ONCE * HIGHEST_STEP + 4) * CHANNELS> samples;
    const double floor = std::floor(m_Place);
    const double fraction = m_Place - floor;
    // The last output sample needs four clip samples: 256 of them at step 0.5 and fraction 0.5
    // take 128 + 4 = 132.
    Fetch(std::int64_t(floor) - 1, int(fraction + (count - 1) * m_Step) + 4, samples.data());

    // Divided by `count`, not `count - 1`: the target belongs to the first sample of the next
    // piece.
    const float leftStep = (to.m_Left - from.m_Left) / float(count), rightStep = (to.m_Right - from.m_Right) / float(count);
    const auto add = [&](int i, float left, float right)
    {
        out[2 * i] += left * (from.m_Left + leftStep * float(i));
        out[2 * i + 1] += right * (from.m_Right + rightStep * float(i));
    };
    // At whole places the curve would give the sample itself, so it is left out.
    if (m_Step == 1 && fraction == 0)
    {
        const float* const s = samples.data() + CHANNELS;
        for (int i = 0; i < count; ++i)
            add(i, s[i * CHANNELS], s[i * CHANNELS + CHANNELS - 1]);
        return;
    }
    for (int i = 0; i < count; ++i)
    {
        const double place = fraction + i * m_Step;
        const int whole = int(place);
        const float way = float(place - whole);
        const float* const s = samples.data() + whole * CHANNELS;
        const auto channel = [&](int c) { return Between(s[c], s[CHANNELS + c], s[2 * CHANNELS + c], s[3 * CHANNELS + c], way); };
        const float left = channel(0);
        add(i, left, CHANNELS == 1 ? left : channel(CHANNELS - 1));
    }
}
}
