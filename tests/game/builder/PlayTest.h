/*
 * Lets a test play the game through its screen. Open launches the game scene with a chosen layout
 * and waits until board and tray are usable; after that, gestures are made of single finger steps,
 * each followed by some steps of the game. Screen positions come from the GUI camera for controls
 * and from the builder camera for the board. Build, PaintMiddle and BuildRing put these together
 * into what a child would do, and they need an open layout and a tray at rest.
 */
#pragma once

#include "app/cameras/CameraManager.h"
#include "core/touch/TouchManager.h"
#include "engine/render/Camera.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/BuilderDraggableItemContainer.h"
#include "game/builder/tray/BuilderScrollDataItem.h"
#include "game/builder/tray/BuilderScrollItemController.h"
#include "game/builder/tray/CustomToggleButtonGroup.h"
#include "game/builder/tray/TrayController.h"
#include "game/builder/tray/TrayTabsController.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "game/scene/gears/GearController.h"
#include "game/stunts/gears/GearSpawner.h"
#include "tests/game/scene/GameSceneTest.h"
#include "ui/widgets/buttons/UIToggleButton.h"
#include "ui/widgets/lists/ScrollData.h"

namespace game
{
// The game's screen with its tray, and a child that has been through the tutorial.
class PlayTest : public GameSceneTest
{
protected:
    using eTray = eGridObjectType;

    PlayTest() { Screen::SetFramesPerPicture(1 << 20); }

    // The last layout had this id.
    void Open(const std::string& id = GameConstants::EMPTY_BUILDER_ID)
    {
        // Has to be saved before the launch, since the launch itself is not told which layout to
        // open.
        SaveManager::Instance()->Save(GameConstants::LAST_SAVED_BUILDER_ID, id);
        FlowManager::Instance()->Launch("XML/Flow", "GAME_SCENE");
        // The order matters: the layout is asked for its visuals only once it is known to exist.
        EXPECT_TRUE(RunUntil([] { return BuilderView::IsOpen() && Layout() && Layout()->IsVisualLoaded() && Hud(); }));
        WaitForTray();
    }
    void WaitForTray()
    {
        // A slot's position is of use only when the tray has come to rest. Read earlier, it would
        // have moved on before the finger gets there.
        EXPECT_TRUE(
            RunUntil([] { return Tray() && !Tray()->IsHidden() && TrayState::Now().m_CanDragOutBuilderItem && !Items()->IsScrolling(); }));
        Run(4);
    }

    // Empty without a HUD, so that waiting conditions can ask at any time.
    static Ref<TrayController> Tray() { return Hud() ? Hud()->GetTrayController() : nullptr; }
    static Ref<BuilderScrollItemController> Items() { return ToolProvider::GetTrayItems(); }

    // The tray, in its order.
    static std::string Offered()
    {
        std::string names;
        for (const Ref<ScrollDataItem>& item : Items()->GetScrollData()->ComponentList())
            names += (names.empty() ? "" : " ") + item->ItemId();
        return names;
    }
    static Ref<BuilderScrollDataItem> Item(const std::string& id)
    {
        return Cast<BuilderScrollDataItem>(Items()->GetScrollData()->GetScrollDataItemItemByItemId(id));
    }
    // Searches the containers and not the list of data, so it may be empty for an item that the
    // tray does offer. Find takes that as out of sight.
    static Ref<BuilderDraggableItemContainer> Slot(const std::string& id)
    {
        for (const Ref<SceneObject>& slot : Items()->ItemContainers())
            if (const auto container = slot->Get<BuilderDraggableItemContainer>(); container && container->m_ItemId == id)
                return container;
        return {};
    }

    // Where things are on the screen.
    static Vector2 OnScreen(Ref<SceneObject> control)
    {
        const Vector3 point = CameraManager::Instance()->GUICamera()->WorldToScreen(control->Position());
        return {point.x, point.y};
    }
    // Holds for the camera's place at this moment only. Ask again after the camera has moved.
    static Vector2 OnBoard(Vector3 place)
    {
        const Vector3 point = Layout()->GetBuilderCamera()->GetCamera()->WorldToScreen(place);
        return {point.x, point.y};
    }
    static Ref<Tile> TileAt(int column, int row)
    {
        // Tile indices start at 1 and run row by row, while column and row start at 0. On a board
        // 8 wide, column 2 in row 1 is tile 1 + 2 + 8 = 11.
        return Layout()->GetTileByIndex(1 + column + row * Layout()->GetGrid()->GridSizeParameters().m_GridWidth);
    }
    static std::string IdAt(int column, int row)
    {
        const Ref<GridObject> piece = TileAt(column, row)->SnappedObject();
        return piece ? piece->ObjectID() : "None";
    }

    // A finger. It stays where it is until it is moved or lifted.
    void Press(Vector2 place, int finger = 0)
    {
        // Each change of a finger gets its own step. Without it, a press and the move after it
        // would reach the game together.
        Input::PressFinger(finger, place);
        Run(1);
    }
    void Move(Vector2 place, int finger = 0)
    {
        Input::MoveFinger(finger, place);
        Run(1);
    }
    void Lift(int finger = 0)
    {
        Input::LiftFinger(finger);
        Run(2);
    }
    void Tap(Vector2 place)
    {
        Press(place);
        Lift();
    }
    void OpenTab(eTray tray)
    {
        // The open tab is left alone, so nothing is tapped and nothing needs waiting for.
        if (Tray()->CurrentTrayID() == tray)
            return;
        Tap(OnScreen(
            Hud()->GetTrayTabsController()->ToggleButtonGroup()->ToggleOf(TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(tray))->Owner()));
        // Right after the tap the old tray may still meet all conditions of WaitForTray, so the
        // change gets time to begin.
        Run(2);
        WaitForTray();
    }
    // Scrolls there first, if it is out of sight.
    Vector2 Find(const std::string& id)
    {
        const auto isReachable = [&]
        {
            const Ref<BuilderDraggableItemContainer> slot = Slot(id);
            // Slots within 50 of the left or right edge count as out of sight. On a screen 1280
            // wide, x has to lie between 50 and 1230.
            return slot && OnScreen(slot->Owner()).x > 50 && OnScreen(slot->Owner()).x < float(Screen::Width()) - 50;
        };
        if (!isReachable())
        {
            Items()->ScrollTo(2000, id, true, false);
            EXPECT_TRUE(RunUntil([&] { return !Items()->IsScrolling(); })) << id;
        }
        EXPECT_TRUE(isReachable()) << id;
        // The slot is looked up again, as scrolling has changed where it is. If it still can't be
        // reached, the test has failed but goes on, with the zero point.
        return isReachable() ? OnScreen(Slot(id)->Owner()) : Vector2();
    }
    // Out of the tray and onto the board, as a child does it.
    void Build(const std::string& id, Vector3 place)
    {
        const Vector2 from = Find(id);
        Press(from);
        // Pulls upwards out of the tray before going to the board. Both moves are measured from
        // the slot, so the finger ends 60 above it and not 85.
        Move(from + Vector2{0, 25});
        Move(from + Vector2{0, 60});
        // The camera may follow.
        for (int i = 0; i < 6; ++i)
            Move(OnBoard(place));
        Lift();
        // It may come nearer, or go.
        Run(25);
    }
    void Build(const std::string& id, int column, int row) { Build(id, TileAt(column, row)->Owner()->Position()); }

    // A closed loop of 14 pieces around columns 2 to 5 of row 2, which stay free: four turns,
    // eight horizontal and two vertical straights.
    void BuildRing()
    {
        OpenTab(eTray::TRACK);
        Build("TopRightTurn", 1, 1);
        Build("TopLeftTurn", 6, 1);
        Build("BottomRightTurn", 1, 3);
        Build("BottomLeftTurn", 6, 3);
        for (int column = 2; column < 6; ++column)
            for (const int row : {1, 3})
                Build("StraightHorizontal", column, row);
        for (const int column : {1, 6})
            Build("StraightVertical", column, 2);
    }
    // The middle row of the board.
    void PaintMiddle(const std::string& ground, int from, int to)
    {
        OpenTab(eTray::TERRAIN);
        Tap(Find(ground));
        Run(30);
        // The brush paints beside the finger, so the finger is held back by that offset for the
        // brush to meet the tile.
        const auto brush = [](int column)
        { return OnBoard(TileAt(column, 2)->Owner()->Position()) - GridPainter::NON_HINT_PAINTER_OFFSET; };
        Press(brush(from));
        // Goes from left to right only. With from greater than to, the finger is pressed and
        // lifted without a move.
        for (int column = from; column <= to; ++column)
            for (int i = 0; i < 3; ++i)
                Move(brush(column));
        Lift();
        Run(30);
    }
    void CollectGear()
    {
        const Ref<GearController> gears = Layout()->GetGearController();
        const int before = gears->CollectedGears();
        // Needs a train on the track, because front() must not be called on an empty list. The
        // gear appears on the very tile where that train stands, so it needn't drive anywhere.
        const Vector3 engine = Layout()->GetTrainController()->TrainsOnTrack().front()->Owner()->Position();
        Layout()->GetGearSpawner()->SpawnGearAtTile(Layout()->GetGridHandler()->GetTileFromWorldPosition(engine)->TileIndex());
        EXPECT_TRUE(RunUntil([&] { return gears->CollectedGears() > before; }, 300));
        // The controller may be gone by then, which counts as done. Nothing is checked here, the
        // wait only lets the collecting end.
        RunUntil([&] { return !gears || !gears->IsCollecting(); }, 300);
    }
};
}
