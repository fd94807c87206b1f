#pragma once

#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
class BasicTrain;

// Has a wagon ready for a train that comes by: a station.
class WagonGiver : public GridObjectComponent
{
    ENGINE_CLASS(WagonGiver, GridObjectComponent)

public:
    // It has been coupled.
    virtual void OnWagonTaken(Ref<BasicTrain> wagon) = 0;
};
}
