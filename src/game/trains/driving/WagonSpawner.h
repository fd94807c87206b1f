#pragma once

#include "engine/Engine.h"

namespace game
{
class BasicTrain;
class Board;

class WagonSpawner
{
public:
    // For a layout, by the name of a member of eWagonId. Throws std::runtime_error when there is no template for it.
    static Ref<BasicTrain> CreateWagon(Ref<Board> layout, const std::string& wagonId, Vector3 position, Vector3 angles);
};
}
