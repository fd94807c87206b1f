#pragma once

#include "engine/Engine.h"

namespace game
{
class BasicTrain;

class WagonSpawner
{
public:
    // By the name of a member of eWagonId, in the current layout. Throws std::runtime_error when there is no template for it.
    static Ref<BasicTrain> CreateWagon(const std::string& wagonId, Vector3 position, Vector3 angles);
};
}
