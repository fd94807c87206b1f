/*
 * Keeps a main sound, one-shots and a list of voices that are fading out, and mixes them piece by
 * piece into a stereo buffer. A voice that is stopped, paused or moved leaves itself or a copy in
 * the fading list, so its last 5 ms are heard while the strip already goes on. After each piece,
 * mixing drops the voices that are over.
 */
#include "engine/audio/SoundStrip.h"

#include "engine/audio/IAudioFilter.h"

#include <array>
#include <utility>

namespace engine
{
// Leaves out the fading voices, so later pauses and pitch changes don't touch them.
template <class Call>
void SoundStrip::ForEach(Call&& call)
{
    if (m_Own)
        call(*m_Own);
    for (Voice& voice : m_OneShots)
        call(voice);
}

void SoundStrip::Begin(std::shared_ptr<const ClipSamples> clip, double place, std::int64_t now, std::int64_t start)
{
    EndOwn(now);
    m_Own.emplace(std::move(clip), place, start);
    // A new voice has only the defaults, so the strip's pitch and looping are handed on here.
    m_Own->SetPitch(m_Pitch);
    m_Own->m_IsLooping = m_IsLooping;
}

void SoundStrip::AddOneShot(std::shared_ptr<const ClipSamples> clip, float volume, std::int64_t now)
{
    Voice& voice = m_OneShots.emplace_back(std::move(clip), 0, now);
    voice.SetPitch(m_Pitch);
    voice.m_Volume = volume;
}

// Takes the voice by value: a caller that passes a copy keeps its own. A paused voice is dropped,
// as its end was already faded out when it was paused.
void SoundStrip::FadeOut(Voice voice, std::int64_t now)
{
    if (voice.IsPaused())
        return;
    voice.FadeOut(now);
    m_Fading.push_back(std::move(voice));
}

void SoundStrip::EndOwn(std::int64_t now)
{
    if (m_Own)
        FadeOut(*std::exchange(m_Own, {}), now);
}

void SoundStrip::EndAll(std::int64_t now)
{
    EndOwn(now);
    for (Voice& voice : std::exchange(m_OneShots, {}))
        FadeOut(std::move(voice), now);
}

void SoundStrip::DropPaused()
{
    std::erase_if(m_OneShots, [](const Voice& voice) { return voice.IsPaused(); });
}

void SoundStrip::JumpTo(double place, std::int64_t now)
{
    if (!m_Own)
        return;
    // A copy fades out at the old place while the voice itself goes on from the new one.
    FadeOut(*m_Own, now);
    m_Own->JumpTo(place, now);
}

void SoundStrip::Pause(std::int64_t now)
{
    ForEach(
        [&](Voice& voice)
        {
            // Has to come before Pause, since a paused voice would not be faded out.
            FadeOut(voice, now);
            voice.Pause(now);
        });
}

bool SoundStrip::Resume(std::int64_t now)
{
    const bool wasPaused = IsPaused();
    ForEach([&](Voice& voice) { voice.Resume(now); });
    return wasPaused;
}

void SoundStrip::SetPitch(float pitch)
{
    m_Pitch = pitch;
    ForEach([&](Voice& voice) { voice.SetPitch(pitch); });
}

void SoundStrip::SetLooping(bool isLooping)
{
    m_IsLooping = isLooping;
    if (m_Own)
        m_Own->m_IsLooping = isLooping;
}

bool SoundStrip::IsPlaying() const
{
    const auto plays = [](const Voice& voice) { return !voice.IsPaused(); };
    return (m_Own && plays(*m_Own)) || std::any_of(m_OneShots.begin(), m_OneShots.end(), plays);
}

bool SoundStrip::IsPaused() const
{
    return (m_Own && m_Own->IsPaused()) || std::any_of(m_OneShots.begin(), m_OneShots.end(), [](const Voice& v) { return v.IsPaused(); });
}

Voice* SoundStrip::Main() { return m_Own ? &*m_Own : m_OneShots.empty() ? nullptr : &m_OneShots.back(); }

void SoundStrip::MixVoices(std::int64_t now, int count, float part, float* out)
{
    const auto mix = [&](Voice& voice)
    {
        if (!voice.IsPaused())
            voice.Mix(now, count, m_Loudness * part, out);
    };
    ForEach(mix);
    for (Voice& voice : m_Fading)
        mix(voice);

    // Judged at the end of the piece, after mixing has moved the places on. Paused voices stay,
    // whatever their end.
    const auto isOver = [&](const Voice& voice) { return !voice.IsPaused() && voice.IsOver(now + count); };
    if (m_Own && isOver(*m_Own))
        m_Own.reset();
    std::erase_if(m_OneShots, isOver);
    std::erase_if(m_Fading, isOver);
}

void SoundStrip::Mix(std::int64_t now, int count, float part, float* out)
{
    if (m_Filters.empty() || !out)
        return MixVoices(now, count, part, out);
    // The filters get the sum of this strip alone, before it is added to `out`. `count` must not
    // exceed MOST_AT_ONCE, or the buffer is too small.
    std::array<float, 2 * Voice::MOST_AT_ONCE> own{};
    const std::span<float> samples(own.data(), std::size_t(2 * count));
    MixVoices(now, count, part, own.data());
    for (IAudioFilter* const filter : m_Filters)
        filter->OnFilterSound(samples, 2);
    for (const float sample : samples)
        *out++ += sample;
}
}
