#include "engine/base/Random.h"

#include "engine/base/PerRun.h"

#include <bit>
#include <random>

namespace engine
{
Random::Random(std::uint32_t seed) : m_State(seed)
{
    // Neighbouring seeds begin with neighbouring numbers; two draws part them.
    (*this)();
    m_State += seed;
    (*this)();
}

Random Random::Unpredictable()
{
    std::random_device device;
    Random random(device());
    random.m_State ^= std::uint64_t(device()) << 32;
    return random;
}

// A linear congruential step; its upper bits, mixed by a shift and a turn that they choose themselves, are the number.
Random::result_type Random::operator()()
{
    const std::uint64_t state = m_State;
    m_State = state * 6364136223846793005u + 1442695040888963407u;
    return std::rotr(std::uint32_t(((state >> 18) ^ state) >> 27), int(state >> 59));
}

int Random::Int(int from, int below)
{
    if (below <= from)
        return from;
    const std::uint64_t count = std::uint64_t(std::int64_t(below) - from);
    return int(from + std::int64_t(((*this)() * count) >> 32));
}

float Random::Float(float from, float to)
{
    // As many steps as a float tells apart between 0 and 1.
    const float part = float((*this)() >> 8) / float((1 << 24) - 1);
    return from * (1 - part) + to * part;
}

Random& GlobalRandom()
{
    static PerRun<Random> s_Random;
    return *s_Random;
}
}
