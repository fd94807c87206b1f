#pragma once

#include "game/catalogue/tables/TrainData.h"

namespace game
{
// What one booster gives a train.
struct SpeedBoostData
{
    // Added to the speed factor.
    float m_SpeedBoostFactor = Global::TrainData::Speed::BOOST_SPEED_UP_FACTOR;
    // Seconds left.
    float m_Duration = Global::TrainData::Speed::BOOST_SPEED_UP_DURATION;

    void Reset() { *this = {}; }
};
}
