#pragma once

#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
// The rails of a piece, as far as the board has to know them. What trains know of them is in TrackPieceComponent.
class RailsComponent : public GridObjectComponent
{
    ENGINE_CLASS(RailsComponent, GridObjectComponent)

public:
    // Their ways. None where a piece has lost them.
    virtual Ref<SceneObject> Rails() const = 0;
    // Something larger than a tile has been put down: the ends of its neighbours that it closes lose their bumpers.
    virtual void RefreshConnectingBumpers() = 0;
    // One of their ends looks at the tile that has its middle here.
    virtual bool LeadTo(Vector3 middle) const = 0;
};
}
