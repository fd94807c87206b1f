/*
 * Makes clips from packaged files or from samples, and hands their sound to whoever plays it. Both
 * ways end in Take, which notes count, rate and channels in the clip itself, so that its length
 * stays known while the samples are gone. A clip with a file drops them when they are unused and
 * reads them again in Samples; one made at run time keeps them then, as nothing could bring them
 * back.
 */
#include "engine/audio/AudioClip.h"

#include "engine/audio/ClipSamples.h"
#include "engine/audio/Mixer.h"
#include "engine/resources/Resources.h"

namespace engine
{
ENGINE_FIELDS(AudioClip)

const bool AudioClip::s_IsRegistered = RegisterLoader<AudioClip>({"ogg", "wav", "flac", "mp3"}, &AudioClip::Read);

Held<AudioClip> AudioClip::Read(const ResourceFile& file)
{
    const Held<AudioClip> clip = MakeAsset<AudioClip>();
    clip->Take(std::make_shared<ClipSamples>(file.Bytes()));
    clip->m_File = file;
    return clip;
}

Held<AudioClip> AudioClip::Make(std::string name, const std::vector<float>& samples, int channels, int rate)
{
    // The count is for one channel: 96000 interleaved numbers in 2 channels are 48000, or one
    // second at a rate of 48000.
    const Held<AudioClip> clip = MakeEmpty(std::move(name), std::int64_t(samples.size()) / channels, channels, rate);
    clip->Append(samples);
    return clip;
}

Held<AudioClip> AudioClip::MakeEmpty(std::string name, std::int64_t sampleCount, int channels, int rate)
{
    const Held<AudioClip> clip = MakeAsset<AudioClip>(std::move(name));
    clip->Take(std::make_shared<ClipSamples>(sampleCount, channels, rate));
    return clip;
}

void AudioClip::Append(std::span<const float> samples) { m_Samples->Append(samples); }

void AudioClip::Take(std::shared_ptr<ClipSamples> samples)
{
    // Read before the move below, which leaves the argument empty.
    m_SampleCount = samples->Count();
    m_SampleRate = samples->Rate();
    m_Channels = samples->Channels();
    m_Samples = std::move(samples);
}

std::shared_ptr<const ClipSamples> AudioClip::Samples() const
{
    if (!m_Samples && m_File)
        m_Samples = std::make_shared<ClipSamples>(m_File->Bytes());
    // A recording may run faster than the time in which the rest is decoded.
    if (m_File && Mixer::Current().m_Record)
        m_Samples->WaitUntilReady();
    // One that was neither read nor made of samples is silent.
    if (!m_Samples)
        m_Samples = std::make_shared<ClipSamples>(m_SampleCount, m_Channels, m_SampleRate);
    return m_Samples;
}

void AudioClip::OnReleaseUnused()
{
    // At a count of 1 only the clip itself holds them, so nothing that plays loses its sound.
    if (m_File && m_Samples.use_count() == 1)
        m_Samples.reset();
}
}
