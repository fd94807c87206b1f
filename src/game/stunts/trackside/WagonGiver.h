#pragma once

#include "game/trains/zones/StuntComponent.h"

namespace game
{
// Has a wagon ready for a train that comes by: a station.
class WagonGiver : public StuntComponent
{
    ENGINE_CLASS(WagonGiver, StuntComponent)

public:
    // It is the station's no longer.
    virtual void OnWagonGiven() = 0;
    // Draws anew what it gives. `spawnWagon`: and gets it ready.
    virtual void ResetCraft(bool spawnWagon) = 0;
    // Puts the wagon away that waits.
    virtual void ResetStation() = 0;
};
}
