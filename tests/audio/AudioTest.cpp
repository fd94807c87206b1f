/*
 * Builds a WAV file of one steady level in memory and puts it in place of a resource, so that
 * tests can ask for sounds by path.
 */
#include "tests/audio/AudioTest.h"

namespace game
{
void AudioTest::Package(const std::string& path, float level, float seconds)
{
    const auto sampleCount = std::uint32_t(seconds * OUTPUT_RATE);
    std::string file;
    // Writes the raw bytes of a number, so the type of each argument sets the width of its field.
    const auto add = [&](auto number) { file.append(reinterpret_cast<const char*>(&number), sizeof number); };
    file += "RIFF";
    // What follows this field: 4 bytes of "WAVE", 24 of the format chunk, 8 of the data header and
    // two per sample.
    add(36 + 2 * sampleCount);
    file += "WAVEfmt ";
    add(std::uint32_t(16));
    add(std::uint16_t(1)); // Plain numbers
    add(std::uint16_t(1)); // of one channel,
    add(std::uint32_t(OUTPUT_RATE));
    add(std::uint32_t(2 * OUTPUT_RATE));
    add(std::uint16_t(2));
    add(std::uint16_t(16)); // with so many bits.
    file += "data";
    add(2 * sampleCount);
    // The level has to stay below 1, as 32768 doesn't fit into a signed 16-bit sample.
    for (std::uint32_t i = 0; i < sampleCount; ++i)
        add(std::int16_t(std::lround(level * 32768)));
    ReplaceResource(path + ".wav", file);
}
}
