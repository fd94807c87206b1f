#pragma once

#include <span>
#include <string>

namespace engine
{
// The contents of a .wav file with 16 bits a sample, of interleaved samples from -1 to 1.
std::string EncodeWave(std::span<const float> samples, int channels, int rate);
}
