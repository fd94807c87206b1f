#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <thread>

namespace engine
{
// What a clip sounds like, decoded. The end of a long one may still be missing while its beginning already plays.
class ClipSamples
{
public:
    // A sound file's contents. Throws std::runtime_error when it is none.
    explicit ClipSamples(std::string file);
    // So many for each channel, which come later.
    ClipSamples(std::int64_t count, int channels, int rate);

    // The next ones, interleaved, from -1 to 1. Those beyond the end are dropped. From one thread at a time.
    void Append(std::span<const float> samples);

    int Channels() const { return m_Channels; }
    // A second.
    int Rate() const { return m_Rate; }
    // Of one channel.
    std::int64_t Count() const { return m_Count; }
    // How many of them are there by now.
    std::int64_t Ready() const { return m_Ready.load(std::memory_order_acquire); }
    void WaitUntilReady() const;

    // Adds none: copies `count` from `first` on as numbers from -1 to 1. What is not ready is silent.
    void Copy(std::int64_t first, std::int64_t count, float* to) const;

private:
    int m_Channels = 1, m_Rate = 48000;
    std::int64_t m_Count = 0;
    // Cleared nowhere: only what is ready has been written.
    std::unique_ptr<std::int16_t[]> m_Samples;
    std::atomic<std::int64_t> m_Ready = 0;
    // Last, so that it ends before what it fills is gone.
    std::jthread m_Decoding;
};
}
