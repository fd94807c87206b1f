#pragma once

#include "engine/Engine.h"

namespace game
{
class GridObject;
class RailsComponent;
class Tile;

// A tile of a blueprint, for a piece that is let go over it. There it may only stay where a ghost asks for it.
class BlueprintPlace
{
public:
    BlueprintPlace(GridObject& piece, Tile& tile) : m_Piece(piece), m_Tile(tile) {}

    // False when the piece is on its way out.
    bool Take(bool force, bool consideredAsPreplaced);
    // The rails of the ghost, if it is the same piece.
    Ref<RailsComponent> WantedRails() const;
    // They are there now.
    static void HideRails(const RailsComponent& ghost);

private:
    bool TakeByPiece(bool force);
    void TakeByGround(bool force);
    bool SwapGround();
    void CreateGhostGridObject();

    GridObject& m_Piece;
    Tile& m_Tile;
};
}
