/*
 * Passes m_SnapToGrid and m_GridObjectType to the engine's ENGINE_FIELDS macro.
 */
#include "game/grid/board/BoardPiece.h"

namespace game
{
ENGINE_FIELDS(BoardPiece, m_SnapToGrid, m_GridObjectType)
}
