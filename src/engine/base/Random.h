#pragma once

#include <cstdint>

namespace engine
{
// A source of random numbers. The same seed gives the same numbers on every machine.
class Random
{
public:
    explicit Random(std::uint32_t seed = 1);
    // Another one each time.
    static Random Unpredictable();

    // The upper end is left out; `from` when there is nothing between.
    int Int(int from, int below);
    // Both ends can come out.
    float Float(float from = 0, float to = 1);

    // All that decides the numbers to come: saved and set again, they come again.
    std::uint64_t State() const { return m_State; }
    void SetState(std::uint64_t state) { m_State = state; }

    // For std::shuffle and its like.
    using result_type = std::uint32_t;
    static constexpr result_type min() { return 0; }
    static constexpr result_type max() { return UINT32_MAX; }
    result_type operator()();

private:
    std::uint64_t m_State;
};

// The one that the game shares. Each run begins with the same seed until the program sets another.
Random& GlobalRandom();
}
