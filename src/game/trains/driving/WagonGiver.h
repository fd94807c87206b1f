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
    // It is the station's no longer.
    virtual void OnWagonGiven() = 0;
    // Draws anew what it gives. `spawnWagon`: and gets it ready.
    virtual void ResetCraft(bool spawnWagon) = 0;
    // Puts the wagon away that waits.
    virtual void ResetStation() = 0;
};
}
