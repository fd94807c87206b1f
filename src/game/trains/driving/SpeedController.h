#pragma once

#include "engine/Engine.h"

namespace game
{
class BasicTrain;

// Hands the way of one frame to the cars that drive.
class SpeedController : public Component
{
    ENGINE_CLASS(SpeedController, Component)

public:
    // Cars that crash on the way leave the list meanwhile.
    void MoveDrivers(const std::vector<Ref<BasicTrain>>& trains, float distance);
};
}
