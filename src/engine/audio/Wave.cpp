/*
 * Builds the whole file in memory: a header of 44 bytes, then the samples, each number with its
 * lowest byte first.
 */
#include "engine/audio/Wave.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine
{
std::string EncodeWave(std::span<const float> samples, int channels, int rate)
{
    std::string file;
    const auto add = [&](std::uint32_t number, int bytes)
    {
        for (; bytes > 0; --bytes, number >>= 8)
            file += char(number & 0xFF);
    };
    // HEAD counts the bytes between the first size field and the samples: 4 + 8 + 16 + 8.
    constexpr int WIDTH = 2, PLAIN = 1, HEAD = 36;
    const std::uint32_t size = std::uint32_t(samples.size() * WIDTH);
    file += "RIFF";
    add(HEAD + size, 4);
    file += "WAVEfmt ";
    add(16, 4);
    add(PLAIN, 2);
    add(std::uint32_t(channels), 2);
    add(std::uint32_t(rate), 4);
    add(std::uint32_t(rate * channels * WIDTH), 4);
    add(std::uint32_t(channels * WIDTH), 2);
    add(8 * WIDTH, 2);
    file += "data";
    add(size, 4);
    // Clamped, or louder samples would wrap around; 0.5 becomes 16384.
    for (const float sample : samples)
        add(std::uint32_t(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)), WIDTH);
    return file;
}
}
