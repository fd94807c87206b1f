#pragma once

#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
class TrackPath;

// A part of a piece that changes how one rides there.
class RideComponent : public GridObjectComponent
{
    ENGINE_CLASS(RideComponent, GridObjectComponent)

public:
    // Throws cars into the air. Wagons can't keep their feet there.
    virtual bool IsRamp() const { return false; }
    // A way through the air, which only jumps lead to.
    virtual bool IsFlight(const TrackPath&) const { return false; }
    // A wagon that is put down in the middle of it could not follow.
    virtual bool RefusesWagons() const { return IsRamp(); }
};
}
