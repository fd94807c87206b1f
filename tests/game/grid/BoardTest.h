/*
 * Gives tests a fresh, empty board and the hands to build on it. Pieces can be moved in two ways:
 * TakeOutOfTray, CarryTo and LetGo pass touch events straight to one piece, while Tap and Drag
 * write a touch script for the whole screen. Both turn places of the board into screen points
 * through the builder camera, so they depend on the board in m_Set and on where its camera stands
 * at that moment.
 */
#pragma once

#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"
#include "core/touch/TouchManager.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/catalogue/CollectionData.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "game/scene/hud/GameUIController.h"
#include "tests/support/GameTest.h"

namespace game
{
// A new board of the game with its camera, on which fingers build.
class BoardTest : public GameTest
{
protected:
    // The collection data, the sound managers and the tool provider are set up before the board is
    // opened.
    BoardTest()
    {
        CollectionData::Initialize(true);
        AudioManager::Instance();
        VoiceoverManager::Instance();
        ToolProvider::SetGameUIController(Make<GameUIController>("Controls"));
        OpenBoard("42");
        m_Set->LoadEmptyGrid();
        // It sees the whole board, and doesn't come nearer for the first pieces.
        m_Set->SetIsCameraAutoZooming(false);
        Run(2);
    }

    // Replaces m_Set, after which all the helpers work on the new board. A Ref to a tile or piece
    // taken earlier still belongs to the old one.
    void OpenBoard(const std::string& id)
    {
        TouchManager::Instance();
        m_Set = BuilderMode::GetEmptyBuilderMode();
        m_Set->Initialize(id, false, true);
        m_Set->ActivateBuildMode(true);
    }

    Ref<Tile> TileAt(int column, int row)
    {
        // Tiles are numbered from 1, row after row: on a board 8 wide, column 2 of row 1 is 1 + 2
        // + 8 = 11. Columns aren't checked, so column 8 of row 0 gives 9, the first tile of the
        // next row.
        return m_Set->GetTileByIndex(1 + column + row * m_Set->GetGrid()->GridSizeParameters().m_GridWidth);
    }
    Vector3 Above(int column, int row) { return TileAt(column, row)->Owner()->Position(); }

    // Where a place of the board is on the screen.
    Vector2 OnScreen(Vector3 place)
    {
        const Vector3 point = m_Set->GetBuilderCamera()->GetCamera()->WorldToScreen(place);
        return {point.x, point.y};
    }
    static std::string Text(Vector2 point)
    {
        // Scripts get whole pixels, rounded and not cut off: 12.6, 40.4 becomes "13 40".
        return std::to_string(int(std::lround(point.x))) + " " + std::to_string(int(std::lround(point.y)));
    }

    // As the tray does it: a new piece hangs on the finger that has pulled it out.
    Ref<GridObject> TakeOutOfTray(const std::string& id)
    {
        const Ref<GridObject> piece = BuilderItemLoader::LoadGridObject(id, CollectionData::GetTemplatePathForItem(id));
        // The piece gets its board before it is put into dragging mode and touched.
        piece->SetBoard(m_Set);
        piece->SetInDraggingMode(true, true, false);
        m_Finger.m_Position = {300, 40};
        piece->OnTouchBegan(m_Finger);
        return piece;
    }
    // A single move straight to the place, with no points between, and one step for the piece to
    // follow.
    void CarryTo(Ref<GridObject> piece, Vector3 place)
    {
        m_Finger.m_Position = OnScreen(place);
        piece->OnTouchMoved(m_Finger);
        Run(1);
    }
    void LetGo(Ref<GridObject> piece)
    {
        piece->OnTouchEnded(m_Finger);
        Run(2);
    }
    // Returns the piece that was taken out, whether or not the board has kept it. What lies on a
    // tile is asked with IdAt.
    Ref<GridObject> Drop(const std::string& id, Vector3 place)
    {
        const Ref<GridObject> piece = TakeOutOfTray(id);
        CarryTo(piece, place);
        LetGo(piece);
        return piece;
    }
    Ref<GridObject> Drop(const std::string& id, int column, int row) { return Drop(id, Above(column, row)); }

    // With a finger on the screen.
    void Tap(Ref<GridObject> piece) { Touch("tap " + Text(OnScreen(piece->Owner()->Position() + Vector3{0, 0.2f, 0}))); }
    void Drag(Vector2 from, Vector2 to)
    {
        Touch("drag " + Text(from) + " to " + Text(to) + " in 0.5");
        Run(2);
    }
    // Both ends are worked out before the finger goes down, so a camera that moves during the drag
    // isn't followed.
    void Drag(Vector3 from, Vector3 to) { Drag(OnScreen(from), OnScreen(to)); }

    // Only what has snapped to the tile counts, and an empty tile answers "None".
    std::string IdAt(int column, int row)
    {
        const Ref<GridObject> piece = TileAt(column, row)->SnappedObject();
        return piece ? piece->ObjectID() : "None";
    }
    eTerrainType GroundAt(int column, int row);

    Ref<BuilderMode> m_Set;
    // Shared by all the direct touches and keeps its last position, so LetGo ends the touch where
    // CarryTo has brought it.
    TouchEvent m_Finger;
};
}
