#pragma once

namespace game
{
// What one booster gives a train.
struct SpeedBoostData
{
    static constexpr float FACTOR = 0.75f;
    static constexpr float DURATION = 4;

    // Added to the speed factor.
    float m_SpeedBoostFactor = FACTOR;
    // Seconds left.
    float m_Duration = DURATION;

    void Reset() { *this = {}; }
};
}
