/*
 * Holds sound as 16-bit samples that one thread writes while others read. The writer is either the
 * decoder of a sound file or whoever calls Append. It fills the array from the front and then
 * raises m_Ready, and readers touch nothing beyond that count, so the array needs neither a lock
 * nor clearing. A file's beginning is decoded in the constructor and the rest on a thread of its
 * own.
 */
#include "engine/audio/ClipSamples.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <memory>
#include <stdexcept>

namespace engine
{
namespace
{
constexpr float FULL = 32767;

// The first half second, which takes a few milliseconds. The rest is decoded while the game goes on.
constexpr std::int64_t PARTS_AT_ONCE = 2;
constexpr std::int64_t STEP = 16384;
// Ten minutes, in samples.
constexpr std::int64_t LONGEST = 600 * 48000;

// A sound file in memory, as libsndfile reads it.
class SoundFile
{
public:
    explicit SoundFile(std::string bytes) : m_Bytes(std::move(bytes))
    {
        // The callbacks get this object's address, so it must stay where it is while the file is
        // open. That is why it can't be copied and is kept behind a pointer.
        SF_VIRTUAL_IO access{
            .get_filelen = [](void* self) { return sf_count_t(static_cast<SoundFile*>(self)->m_Bytes.size()); },
            .seek = [](sf_count_t offset, int from, void* self) { return static_cast<SoundFile*>(self)->Seek(offset, from); },
            .read = [](void* to, sf_count_t count, void* self) { return static_cast<SoundFile*>(self)->Read(to, count); },
            .write = [](const void*, sf_count_t, void*) { return sf_count_t(0); },
            .tell = [](void* self) { return static_cast<SoundFile*>(self)->m_Place; },
        };
        m_File = sf_open_virtual(&access, SFM_READ, &m_Info, this);
        // A constructor that throws runs no destructor, so sf_close is never called with a null
        // file.
        if (!m_File)
            throw std::runtime_error(std::string("no sound that can be read: ") + sf_strerror(nullptr));
    }
    ~SoundFile() { sf_close(m_File); }
    SoundFile(const SoundFile&) = delete;

    const SF_INFO& Info() const { return m_Info; }
    std::int64_t Decode(std::int16_t* to, std::int64_t count) { return sf_readf_short(m_File, to, count); }

private:
    sf_count_t Seek(sf_count_t offset, int from)
    {
        const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? m_Place : sf_count_t(m_Bytes.size());
        // Kept within the bytes, so that what Read finds left is never negative.
        return m_Place = std::clamp<sf_count_t>(start + offset, 0, sf_count_t(m_Bytes.size()));
    }
    sf_count_t Read(void* to, sf_count_t count)
    {
        count = std::min(count, sf_count_t(m_Bytes.size()) - m_Place);
        std::memcpy(to, m_Bytes.data() + m_Place, std::size_t(count));
        m_Place += count;
        return count;
    }

    std::string m_Bytes;
    sf_count_t m_Place = 0;
    SF_INFO m_Info{};
    SNDFILE* m_File = nullptr;
};
}

ClipSamples::ClipSamples(std::string bytes)
{
    auto file = std::make_unique<SoundFile>(std::move(bytes));
    m_Channels = file->Info().channels;
    m_Rate = file->Info().samplerate;
    m_Count = file->Info().frames;
    if (m_Channels > 2)
        throw std::runtime_error("a sound has one or two channels, not " + std::to_string(m_Channels));
    // A damaged file may claim anything.
    if (m_Channels < 1 || m_Rate < 1 || m_Count < 0 || m_Count > LONGEST)
        throw std::runtime_error("a sound lasts at most ten minutes");
    m_Samples = std::make_unique_for_overwrite<std::int16_t[]>(std::size_t(m_Count * m_Channels));

    // Decodes one step and then shows it. The release here pairs with the acquire in Ready, so
    // whoever sees the new count sees the samples too. After a failure the count jumps to the end,
    // which also ends the loops that call this.
    const auto decode = [this](SoundFile& from, std::int64_t end)
    {
        const std::int64_t ready = m_Ready.load(std::memory_order_relaxed);
        const std::int64_t count = from.Decode(m_Samples.get() + ready * m_Channels, std::min(STEP, end - ready));
        // A damaged file ends early. The rest of its time is silent.
        if (count <= 0)
            std::fill(m_Samples.get() + ready * m_Channels, m_Samples.get() + m_Count * m_Channels, std::int16_t(0));
        m_Ready.store(count > 0 ? ready + count : m_Count, std::memory_order_release);
    };
    // At a rate of 44100 that is 22050 samples, in steps of 16384 and 5666 if the file gives all
    // it is asked for. A shorter sound is finished here and needs no thread.
    const std::int64_t atOnce = std::min<std::int64_t>(m_Count, m_Rate / PARTS_AT_ONCE);
    while (Ready() < atOnce)
        decode(*file, atOnce);
    // The thread takes the file with it, as the constructor returns long before the end. When the
    // clip goes, the jthread asks for a stop and waits, for no more than the step in hand.
    if (Ready() < m_Count)
        m_Decoding = std::jthread(
            [this, decode, file = std::move(file)](const std::stop_token& stop)
            {
                while (Ready() < m_Count && !stop.stop_requested())
                    decode(*file, m_Count);
                m_Ready.notify_all();
            });
}

ClipSamples::ClipSamples(std::int64_t count, int channels, int rate)
    : m_Channels(channels), m_Rate(rate), m_Count(count), m_Samples(new std::int16_t[std::size_t(count * channels)])
{
}

void ClipSamples::Append(std::span<const float> samples)
{
    const std::int64_t ready = m_Ready.load(std::memory_order_relaxed);
    // Whole groups only: 5 numbers in 2 channels count as 2. With 100 places left, 256 are cut to
    // 100, and a full clip takes none.
    const std::int64_t count = std::min(std::int64_t(samples.size()) / m_Channels, m_Count - ready);
    std::int16_t* to = m_Samples.get() + ready * m_Channels;
    // 0.5 becomes 16384, and Copy gives back about 0.50002.
    for (const float sample : samples.first(std::size_t(count * m_Channels)))
        *to++ = std::int16_t(std::lround(std::clamp(sample, -1.0f, 1.0f) * FULL));
    m_Ready.store(ready + count, std::memory_order_release);
    m_Ready.notify_all();
}

void ClipSamples::WaitUntilReady() const
{
    // Waits again when the count has changed but isn't complete, as after each Append.
    for (std::int64_t ready = Ready(); ready < m_Count; ready = Ready())
        m_Ready.wait(ready);
}

void ClipSamples::Copy(std::int64_t first, std::int64_t count, float* to) const
{
    // With 1000 ready, 256 from 900 on are 100 samples and 156 of silence. Beyond what is ready
    // the difference is negative and counts as 0.
    const std::int64_t there = std::clamp<std::int64_t>(Ready() - first, 0, count) * m_Channels;
    const std::int16_t* const from = m_Samples.get() + first * m_Channels;
    for (std::int64_t i = 0; i < there; ++i)
        to[i] = float(from[i]) * (1 / FULL);
    std::fill(to + there, to + count * m_Channels, 0.0f);
}
}
