/*
 * Keeps the current board and, for each board, the pieces that fingers hold, and answers questions
 * about tiles and packs. A touch or drag first goes into m_Held and is then raised as an event,
 * while a release leaves m_Held before its event, so listeners find the new state. Tiles are asked
 * of m_GridHandler on each call, and the pack questions only read counts made elsewhere.
 */
#include "game/grid/board/Board.h"

#include "core/extensions/ListExtensions.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/GridMeshChanger.h"
#include "game/grid/board/Tile.h"

namespace game
{
ENGINE_FIELDS(Board, m_ID, m_Grid, m_GridHandler, m_GridMeshChanger, m_SnapPiecesContainer, m_FreeStylePiecesContainer, m_WithinBounds,
              m_OutsideBounds)

namespace
{
PerRun<Ref<Board>> s_Current;
}

Ref<Board> Board::Current() { return *s_Current; }
void Board::SetCurrent(Ref<Board> board)
{
    // Swapped before either call, so Current() already gives the new board inside both
    // OnCurrentChanged calls.
    const Ref<Board> previous = std::exchange(*s_Current, board);
    // Setting the same board again skips this farewell, but it is still told true below.
    if (previous && previous != board)
        previous->OnCurrentChanged(false);
    if (board)
        board->OnCurrentChanged(true);
}

void Board::ForgetListeners()
{
    // m_OnPlacement and m_OnRailsRemoved are not cleared, as their listeners outlast the child's
    // visit.
    for (auto* const event : {&m_OnGridObjectAttached, &m_OnGridObjectTouched, &m_OnGridObjectDragged, &m_OnGridObjectReleased,
                              &m_OnGridObjectRemoved, &m_OnGridObjectClicked})
        event->Clear();
    m_OnGoalsHighlighted.Clear();
    m_OnBlueprintTried.Clear();
    m_OnStoreDataUpdated.Clear();
}

// Tiles

Ref<Tile> Board::GetTileByIndex(int index) const
{
    const auto& tiles = m_GridHandler->GridTiles();
    // Number 1 is tiles[0]; with 20 tiles, 0 and 21 give null without an error.
    return index >= 1 && index <= int(tiles.size()) ? tiles[index - 1] : nullptr;
}

std::vector<Ref<Tile>> Board::GetEmptyTiles() const
{
    std::vector<Ref<Tile>> empty = m_GridHandler->GridTiles();
    std::erase_if(empty, [](const Ref<Tile>& tile) { return !tile->IsEmpty(); });
    return empty;
}

int Board::CalculateTerrainCoverage() const
{
    const float tiles = float(m_GridHandler->GridTiles().size());
    // With 40 tiles, 25 of them empty, 15 / 40 is 37.5 percent, rounded to 38. The test for 0
    // avoids dividing by zero.
    return tiles == 0 ? 0 : int(std::lround((tiles - float(GetEmptyTiles().size())) / tiles * 100));
}

// Pieces come and go

void Board::RemoveFreeGridObjectFromList(Ref<GridObject> gridObject) { RemoveIfExists(m_FreeGridObjects, gridObject); }

// Fingers hold them

void Board::Hold(Ref<GridObject> gridObject, eHold how)
{
    // A piece already held keeps its place in the order of touching; only how it is held changes.
    const auto held = std::ranges::find(m_Held, gridObject, &sHeld::m_Piece);
    if (held != m_Held.end())
        held->m_How = how;
    else if (gridObject)
        m_Held.push_back({gridObject, how});
}

void Board::LetGo(Ref<GridObject> gridObject)
{
    // Entries whose piece has become null go too, whichever piece is let go.
    std::erase_if(m_Held, [&](const sHeld& held) { return !held.m_Piece || held.m_Piece == gridObject; });
}

std::optional<eHold> Board::HowHeld(Ref<GridObject> gridObject) const
{
    const auto held = std::ranges::find(m_Held, gridObject, &sHeld::m_Piece);
    // Null is tested as well, since it could match an entry whose piece is gone.
    return gridObject && held != m_Held.end() ? std::optional(held->m_How) : std::nullopt;
}

std::vector<Ref<GridObject>> Board::HeldAtLeast(eHold how) const
{
    std::vector<Ref<GridObject>> pieces;
    // Relies on the order of eHold: asking for CARRIED also finds OVER_BIN.
    for (const sHeld& held : m_Held)
        if (held.m_Piece && held.m_How >= how)
            pieces.push_back(held.m_Piece);
    return pieces;
}

void Board::OnGridObjectTouched(Ref<GridObject> gridObject)
{
    Hold(gridObject, eHold::TOUCHED);
    m_OnGridObjectTouched.Raise(gridObject);
}

void Board::OnGridObjectDragged(Ref<GridObject> gridObject)
{
    Hold(gridObject, eHold::CARRIED);
    m_OnGridObjectDragged.Raise(gridObject);
}

void Board::OnGridObjectDragEnded(Ref<GridObject> gridObject)
{
    // An engine that was put elsewhere is still the same one.
    SetHasBuilderModeChanged(true);
    LetGo(gridObject);
}

void Board::OnGridObjectReleased(Ref<GridObject> gridObject)
{
    LetGo(gridObject);
    m_OnGridObjectReleased.Raise(gridObject);
}

// The world that they make

int Board::CountOfPack(std::string_view packName) const
{
    const auto known = std::ranges::find(m_StorePackDatas, packName, &StorePackData::m_PackName);
    return known == m_StorePackDatas.end() ? 0 : known->m_ItemsOnGrid;
}

std::string Board::MajorityItemPack() const
{
    // The first of equals wins: counts of 3, 5 and 5 give the second pack.
    const auto most = std::ranges::max_element(m_StorePackDatas, {}, &StorePackData::m_ItemsOnGrid);
    return most == m_StorePackDatas.end() ? "" : most->m_PackName;
}
}
