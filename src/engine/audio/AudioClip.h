#pragma once

#include "engine/resources/Asset.h"
#include "engine/resources/ResourceFile.h"

#include <memory>
#include <optional>
#include <span>

namespace engine
{
class ClipSamples;

// A sound that sources play: a packaged .ogg, .wav, .flac or .mp3, or one made at run time. It can be played as soon as it is
// loaded; the rest of a long one is decoded meanwhile.
class AudioClip : public Asset
{
    ENGINE_CLASS(AudioClip, Asset)

public:
    // Of interleaved samples from -1 to 1.
    static Held<AudioClip> Make(std::string name, const std::vector<float>& samples, int channels = 1, int rate = 48000);

    // One that is filled while it plays, such as the sound of a video: so many samples for each channel. What is missing when
    // its time comes is silent.
    static Held<AudioClip> MakeEmpty(std::string name, std::int64_t sampleCount, int channels, int rate);
    // The next samples. From any thread, one at a time.
    void Append(std::span<const float> samples);

    // In seconds.
    float Length() const { return float(double(m_SampleCount) / m_SampleRate); }
    // Of one channel; and how many of them a second has.
    std::int64_t SampleCount() const { return m_SampleCount; }
    int SampleRate() const { return m_SampleRate; }
    int Channels() const { return m_Channels; }

    // For the mixer. Read anew when memory was asked for since the last time.
    std::shared_ptr<const ClipSamples> Samples() const;

protected:
    void OnReleaseUnused() override;
    // What still plays keeps its samples.
    void OnDestroy() override { m_Samples.reset(); }

private:
    static Held<AudioClip> Read(const ResourceFile& file);
    static const bool s_IsRegistered;
    void Take(std::shared_ptr<ClipSamples> samples);

    std::int64_t m_SampleCount = 0;
    int m_SampleRate = 48000, m_Channels = 1;
    std::optional<ResourceFile> m_File;
    mutable std::shared_ptr<ClipSamples> m_Samples;
};
}
