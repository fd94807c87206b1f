#pragma once

#include "game/grid/pieces/PieceInHand.h"

namespace game
{
class GridHandler;

// What a finger means on a board where high things hide others, and are seen before the tiles behind them.
namespace PieceAim
{
// They stand on other pieces.
bool IsToyOrCar(const GridObject& piece);

// The finger is on this piece or right beside it, but takes another.
bool IsMeantForAnother(const GridObject& piece, Vector2 finger);

// Of a blueprint: the one that waits for this piece and is seen under the finger. Of several the farthest, which is nearest to the tile
// behind.
Ref<GridObject> FindGhost(const GridObject& piece, Vector2 finger);
// Whatever a stunt was carried over, it goes on from the track that ends at the gap below it. Where that doesn't tell the way, it is put
// back as it stood.
void FitIntoGap(GridObject& stunt);
// A car that would fall behind a bridge or a mountain goes onto the rails there that are under the finger.
void KeepOnRails(GridObject& car, const GridHandler& handler, Vector2 finger);
}
}
