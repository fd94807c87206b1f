#pragma once

#include <span>

namespace engine
{
// A component that changes what the sources of its object sound like.
class IAudioFilter
{
public:
    virtual ~IAudioFilter() = default;

    // Interleaved samples, which it may overwrite. It is called while they are mixed, on another thread than the rest of the
    // component, with blocks of up to 256 samples a channel.
    virtual void OnFilterSound(std::span<float> samples, int channels) = 0;
};
}
