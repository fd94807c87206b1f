#include "engine/audio/Mixer.h"

#include "engine/base/PerRun.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{
PerRun<Mixer> s_Mixer;

// A device takes something every few hundredths of a second. One that has stopped, since it was unplugged, must not stop time.
constexpr double PATIENCE = 0.5;

// Leaves everything up to this as it is and bends what is louder, so that many sounds at once never crackle.
constexpr float UNBENT = 0.8f;
float Bend(float sample)
{
    const float loud = std::abs(sample);
    if (loud <= UNBENT)
        return sample;
    constexpr float ROOM = 1 - UNBENT;
    const float above = (loud - UNBENT) / ROOM;
    return std::copysign(UNBENT + ROOM * above / (1 + above), sample);
}
}

Mixer& Mixer::Current() { return *s_Mixer; }

// It goes on from the time that was shown before it was there.
Mixer::Mixer() : m_Now(ToSamples(RealTime()))
{
    World& world = World::Current();
    world.m_AudioClock = [this] { return Time(); };
    world.At(ePhase::TOUCHES, [this, &world] { OnFrame(world.RealFrameTime()); });
}

double Mixer::Time() const { return double(m_Now.load()) / OUTPUT_RATE; }

std::int64_t Mixer::ToSamples(double seconds)
{
    // Some ask for an end at the largest number there is.
    return seconds < 1e12 ? std::llround(seconds * OUTPUT_RATE) : Voice::NEVER;
}

void Mixer::Add(const std::shared_ptr<SoundStrip>& strip)
{
    if (std::find(m_Strips.begin(), m_Strips.end(), strip) == m_Strips.end())
        m_Strips.push_back(strip);
}

void Mixer::Forget(IAudioFilter* filter)
{
    const auto lock = Lock();
    for (const auto& strip : m_Strips)
        std::erase(strip->m_Filters, filter);
}

void Mixer::OnFrame(double seconds)
{
    m_Unfed = m_WasFed.exchange(false) ? 0 : m_Unfed + seconds;
    if (m_HasOutput && m_Unfed < PATIENCE)
        return;
    const double samples = seconds * OUTPUT_RATE + m_Rest;
    const std::int64_t count = std::llround(samples);
    m_Rest = samples - double(count);
    Pass(count);
}

void Mixer::Pass(std::int64_t count)
{
    if (!m_Record)
        return Mix(count, nullptr);
    std::vector<float> samples(std::size_t(2 * count));
    Mix(count, samples.data());
    m_Record(samples);
}

void Mixer::Take(std::span<float> samples)
{
    m_WasFed = true;
    std::fill(samples.begin(), samples.end(), 0.0f);
    Mix(std::int64_t(samples.size() / 2), samples.data());
}

void Mixer::Mix(std::int64_t count, float* out)
{
    // In equal pieces: a very short one would turn a change of volume into a click.
    for (std::int64_t pieces = (count + Voice::MOST_AT_ONCE - 1) / Voice::MOST_AT_ONCE; pieces > 0; --pieces)
    {
        const int piece = int(count / pieces);
        // The game gets its turn between two pieces.
        const auto lock = Lock();
        MixPiece(piece, out);
        count -= piece;
        if (out)
            out += 2 * piece;
    }
}

// Half as loud before the first word is over, and gently back.
void Mixer::MakeRoomForSpeech(int count)
{
    constexpr float QUIET = 0.5f, SECONDS_DOWN = 0.25f, SECONDS_UP = 0.8f;
    const bool isSomebodySpeaking = std::any_of(m_Strips.begin(), m_Strips.end(), [](const auto& strip) { return strip->IsSpeaking(); });
    const float whole = (1 - QUIET) * float(count) / OUTPUT_RATE;
    m_Backdrop = std::clamp(m_Backdrop + (isSomebodySpeaking ? -whole / SECONDS_DOWN : whole / SECONDS_UP), QUIET, 1.0f);
}

void Mixer::MixPiece(int count, float* out)
{
    if (m_IsPaused && m_Volume == 0)
        return;
    MakeRoomForSpeech(count);
    for (const auto& strip : m_Strips)
        strip->Mix(Now(), count, strip->m_IsSpeech ? 1 : m_Backdrop, out);
    std::erase_if(m_Strips, [](const auto& strip) { return strip->IsSilent(); });
    m_Now += count;
    if (!out)
        return;

    const float target = m_IsPaused ? 0 : 1;
    const float step = (target - m_Volume) / float(count);
    for (int i = 0; i < count; ++i)
        for (int ear = 0; ear < 2; ++ear)
            out[2 * i + ear] = Bend(out[2 * i + ear]) * (m_Volume + step * float(i));
    m_Volume = target;
}
}
