/*
 * Plays the game's screen as a finger would: presses, moves and lifts go to Input, and frames run
 * after each so that the game can answer. Larger acts are made of these, such as tapping a tab, or
 * scrolling to an item and dragging it to a tile. Places are read from the live controls just
 * before they are touched, so the screen has to be open and the tray at rest by then. Gears and
 * engines go onto the layout directly, without a finger. FollowHints isn't told where to touch,
 * but learns it from the hints on the screen.
 */
#include "tests/support/PlayTest.h"

#include "game/builder/hints/TapHint.h"
#include "game/builder/painter/GridPainter.h"
#include "game/builder/tray/DragHint.h"
#include "game/builder/tray/TerrainPainterDragHint.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
namespace
{
// Whole pixels for the touch script, with the fraction cut off: (120.7, 80.2) gives "120 80".
std::string At(Vector3 place) { return std::to_string(int(place.x)) + " " + std::to_string(int(place.y)); }
}

PlayTest::PlayTest()
{
    SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
    // It would be measured, if an earlier test has opened a window.
    SaveManager::Instance()->Save(GameConstants::ANDROID_QUALITY_KEY, 0);
}

void PlayTest::OpenScreen()
{
    FlowManager::SetFirstScreen("GAME_SCENE");
    m_World->Launch(m_World->ScenePath(0));
    // The order counts: there may be no layout yet, so it is asked whether its visuals are loaded
    // only once it exists.
    EXPECT_TRUE(RunUntil([] { return BuilderView::IsOpen() && Layout() && Layout()->IsVisualLoaded() && Hud(); }));
}

void PlayTest::Open(const std::string& id)
{
    // Saved before the screen opens, because OpenScreen takes no id and this key carries it there.
    SaveManager::Instance()->Save(GameConstants::LAST_SAVED_BUILDER_ID, id);
    OpenScreen();
    WaitForTray();
}

void PlayTest::WaitForTray()
{
    EXPECT_TRUE(
        RunUntil([] { return Tray() && !Tray()->IsHidden() && TrayState::Now().m_CanDragOutBuilderItem && !Items()->IsScrolling(); }));
    Run(4);
}

std::string PlayTest::Offered()
{
    std::string names;
    // The space comes before each name but the first, so that a test can compare with "A B C" and
    // no blank at the end.
    for (const Ref<ScrollDataItem>& item : Items()->GetScrollData()->ComponentList())
        names += (names.empty() ? "" : " ") + item->ItemId();
    return names;
}

Ref<BuilderScrollDataItem> PlayTest::Item(const std::string& id)
{
    return Cast<BuilderScrollDataItem>(Items()->GetScrollData()->GetScrollDataItemItemByItemId(id));
}

Ref<BuilderDraggableItemContainer> PlayTest::Slot(const std::string& id)
{
    // Gives an empty Ref when no container holds this item at the moment. Find takes that as a
    // reason to scroll.
    for (const Ref<SceneObject>& slot : Items()->ItemContainers())
        if (const auto container = slot->Get<BuilderDraggableItemContainer>(); container && container->m_ItemId == id)
            return container;
    return {};
}

Vector2 PlayTest::OnScreen(Ref<SceneObject> control)
{
    // Controls are seen by the GUI camera. Places on the board need the other OnScreen, which goes
    // through the builder's camera.
    const Vector3 point = CameraManager::Instance()->GUICamera()->WorldToScreen(control->Position());
    return {point.x, point.y};
}

void PlayTest::Press(Vector2 place, int finger)
{
    Input::PressFinger(finger, place);
    Run(1);
}

void PlayTest::Move(Vector2 place, int finger)
{
    Input::MoveFinger(finger, place);
    Run(1);
}

void PlayTest::Lift(int finger)
{
    Input::LiftFinger(finger);
    Run(2);
}

void PlayTest::Tap(Vector2 place)
{
    Press(place);
    Lift();
}

void PlayTest::OpenTab(eTray tray)
{
    if (Tray()->CurrentTrayID() == tray)
        return;
    Tap(OnScreen(
        Hud()->GetTrayTabsController()->ToggleButtonGroup()->ToggleOf(TrayTabsController::TRAY_ID_TO_BUTTON_ID.at(tray))->Owner()));
    Run(2);
    WaitForTray();
}

Vector2 PlayTest::Find(const std::string& id)
{
    // The slot has to exist and lie more than 50 pixels from both sides: on a screen 1000 wide, x
    // = 51 will do and x = 50 won't. Height isn't looked at.
    const auto isReachable = [&]
    {
        const Ref<BuilderDraggableItemContainer> slot = Slot(id);
        return slot && OnScreen(slot->Owner()).x > 50 && OnScreen(slot->Owner()).x < float(Screen::Width()) - 50;
    };
    if (!isReachable())
    {
        Items()->ScrollTo(2000, id, true, false);
        EXPECT_TRUE(RunUntil([&] { return !Items()->IsScrolling(); })) << id;
    }
    // Asked again after the scrolling. If the item still can't be reached, the test fails here and
    // goes on with (0, 0) instead of following an empty slot.
    EXPECT_TRUE(isReachable()) << id;
    return isReachable() ? OnScreen(Slot(id)->Owner()) : Vector2();
}

void PlayTest::Build(const std::string& id, Vector3 place)
{
    const Vector2 from = Find(id);
    // The drag starts with two short moves along y, 25 and then 60 pixels from the slot, before it
    // heads for the board. After that the target is worked out anew for each move, or it would be
    // missed once the camera has shifted.
    Press(from);
    Move(from + Vector2{0, 25});
    Move(from + Vector2{0, 60});
    // The camera may follow.
    for (int i = 0; i < 6; ++i)
        Move(OnScreen(place));
    Lift();
    // It may come nearer, or go.
    Run(25);
}

void PlayTest::BuildRing()
{
    OpenTab(eTray::TRACK);
    // Turns are named by the sides they open to, and row 1 is nearer to the child than row 3. So
    // the one that opens to the top and right is the lower left corner. With columns 2 to 5 in
    // both rows and one upright on each side, the ring has 14 pieces.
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

void PlayTest::PaintMiddle(const std::string& ground, int from, int to)
{
    OpenTab(eTray::TERRAIN);
    Tap(Find(ground));
    Run(30);
    // Where the finger must be for the brush to reach the tile. With the tile at (400, 300) and an
    // offset of (0, 80), the finger goes to (400, 220).
    const auto brush = [](int column) { return OnScreen(Above(column, 2)) - GridPainter::BrushOffset(); };
    Press(brush(from));
    // Three frames on each column. With `from` greater than `to` there is only the press and no
    // stroke.
    for (int column = from; column <= to; ++column)
        for (int i = 0; i < 3; ++i)
            Move(brush(column));
    Lift();
    Run(30);
}

void PlayTest::CollectGear()
{
    const Ref<GearController> gears = Layout()->GetGearController();
    const int before = gears->CollectedGears();
    // Needs a train on the track. The gear appears on the tile under the first one, and the count
    // was taken before that, so the wait can't miss it.
    const Vector3 engine = Trains()->TrainsOnTrack().front()->Owner()->Position();
    Layout()->GetGearSpawner()->SpawnGearAtTile(Layout()->GetGridHandler()->GetTileFromWorldPosition(engine)->TileIndex());
    EXPECT_TRUE(RunUntil([&] { return gears->CollectedGears() > before; }, 300));
    // Waits for the collecting to end, but doesn't fail if it goes on. The controller may vanish
    // meanwhile, which counts as the end.
    RunUntil([&] { return !gears || !gears->IsCollecting(); }, 300);
}

void PlayTest::AddEngine(const std::string& id)
{
    for (const Ref<GridObject>& piece : Layout()->SnapGridObjects())
    {
        const Vector3 place = piece->Owner()->Position();
        // Near is less than two tiles: a train at x = 3.5 blocks the piece at 4.5, but not the one
        // at 5.5.
        const auto isNear = [&](const Ref<BasicTrain>& train) { return Vector3::Distance(train->Owner()->Position(), place) < 2; };
        if (piece->ObjectID() == "StraightHorizontal" && std::ranges::none_of(Trains()->TrainsOnTrack(), isNear))
        {
            PutEngine(id, place);
            return;
        }
    }
    ADD_FAILURE() << "no free track";
}

bool PlayTest::FollowHints(const std::function<bool()>& isOver)
{
    // In frames: until it gives up (the whole tutorial takes a third), until the hand has come down, and from one look at the screen to the
    // next.
    constexpr int PATIENCE = 20000, SHOWING_UP = 12, LOOK = 20;
    std::vector<Vector3> way;
    for (int frame = 0; !isOver(); ++frame)
    {
        if (frame > PATIENCE)
            return false;
        Run(1);
        const auto hands = FindAll<DragHint>();
        const auto hand = std::ranges::find_if(hands, [](const Ref<DragHint>& hint) { return hint->IsPlaying(); });
        if (hand != hands.end())
        {
            // While a hand plays, each round adds its place on the screen. Nothing is touched
            // until it stops.
            way.push_back(Layout()->GetBuilderCamera()->HighlightCamera()->WorldToScreen((*hand)->Owner()->Child(0)->Position()));
            // The brush is held aside of a finger.
            if (Cast<TerrainPainterDragHint>(*hand))
                way.back() -= Vector3(GridPainter::BrushOffset().x, GridPainter::BrushOffset().y, 0);
        }
        else if (way.size() > SHOWING_UP && TouchManager::IsHandlingTouches())
        {
            // Leaves out the first 12 places and drags straight from the 13th to the last. A way
            // that is too short, or that ends while touches aren't handled, is kept and grows with
            // the next hand.
            Touch("wait 0.5\ndrag " + At(way[SHOWING_UP]) + " to " + At(way.back()) + " in 0.6\nwait 0.5");
            way.clear();
        }
        for (const Ref<TapHint>& hint : FindAll<TapHint>())
            if (hint->IsStarted() && hint->Owner()->Child(0)->IsActive() && frame % LOOK == LOOK - 1)
            {
                // Reached in rounds 19, 39, 59 and so on, and only for the first hint that shows,
                // so one look gives one tap.
                const std::string mark = At(CameraManager::Instance()->GUICamera()->WorldToScreen(hint->Owner()->Child(0)->Position()));
                Touch("tap " + mark + "\nwait 1");
                break;
            }
    }
    return true;
}
}
