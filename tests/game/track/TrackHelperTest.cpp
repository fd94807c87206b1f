/*
 * Checks two kinds of help for laying track: tiles that light up where a carried piece would join,
 * and ghost pieces that show a route from the train's track to a gear. The fixture opens an empty
 * board and one helper, and turns what is on the board into short strings, so that one comparison
 * covers position, kind and number. The ghost tests lay track, place an engine and call Go before
 * a gear is announced, and let frames run before they read the ghosts.
 */
#include "game/builder/guide/TrackHelper.h"

#include "game/builder/ToolProvider.h"
#include "game/builder/guide/TileHighlight.h"
#include "game/catalogue/CollectionData.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/scene/hud/GameUIController.h"
#include "game/stunts/gears/Gear.h"
#include "game/stunts/gears/GearSpawner.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/BoardTest.h"

#include <algorithm>

namespace game
{
class TrackHelperTest : public BoardTest
{
protected:
    TrackHelperTest()
    {
        // Nine columns by six rows, so the last tile is 8,5.
        OpenEmpty({9, 6});
        // The saved flag and the build mode are set before the helper is made, so that its Init
        // already finds both.
        SaveManager::Instance()->Save("FTUX_COMPLETED", true);
        m_Hud->SetGameMode(eGameMode::BUILD_MODE);
        m_Helper = Make<TrackHelper>("TrackHelper");
        m_Helper->Init();
    }

    // The tiles that light up for a piece in the hand, such as "2,3 4,3".
    std::string Hints(const std::string& id)
    {
        // Loads the piece like one in the hand, asks the helper once and notes the lit tiles. Then
        // it ends the hint, destroys the piece and makes sure no highlight is left, so a test can
        // call this several times in a row without one answer leaking into the next.
        const Ref<GridObject> carried = BuilderItemLoader::LoadGridObject(id, CollectionData::GetTemplatePathForItem(id));
        carried->SetBoard(Layout());
        carried->ForceInit();
        // Far outside the board, so that the carried piece takes up no tile itself.
        carried->Owner()->SetPosition({20, 0.5f, 20});
        m_Helper->CheckForConnectingTrackPieces(carried->GetGridComponent<TrackPieceComponent>());
        std::vector<std::string> tiles;
        for (const Ref<TileHighlight>& highlight : FindAll<TileHighlight>())
            tiles.push_back(Name(highlight->Owner()->Position()));
        // Makes the answer independent of the order in which highlights are found. The order is
        // that of text, and each tile is followed by a space, so an empty string means that
        // nothing lit up.
        std::ranges::sort(tiles);
        m_Helper->EndDragGhostStateHint();
        DestroyNow(carried->Owner());
        Run(1);
        EXPECT_TRUE(FindAll<TileHighlight>().empty());
        std::string text;
        for (const std::string& tile : tiles)
            text += tile + " ";
        return text;
    }
    // The ghosts: "StraightHorizontal 4,2 …".
    std::string Ghosts() const
    {
        // Not sorted: the ghosts come in the order of the grid's tile list, and the expected
        // strings count on that.
        std::string text;
        for (const Ref<Tile>& tile : Layout()->GetGrid()->TileList())
            if (const Ref<GridObject> ghost = tile->GhostObject())
                text += ghost->ObjectID() + " " + Name(tile->Owner()->Position()) + "; ";
        return text;
    }
    // Rounds to whole tiles, so a position such as 2.999 still reads as 3 and the height is left
    // out.
    static std::string Name(Vector3 place) { return std::to_string(std::lround(place.x)) + "," + std::to_string(std::lround(place.z)); }

    // Tells the helper of the gear directly, without the spawner, so such a gear is not spawned by
    // the board.
    void DropGear(int column, int row)
    {
        const auto gear = Make<Gear>("Gear");
        gear->Owner()->SetPosition({float(column), 1, float(row)});
        m_Helper->OnGearPlacedOnGrid(gear);
        Run(2);
    }

    // Set before the constructor's body runs, which already needs it to switch to build mode.
    Ref<GameUIController> m_Hud = ToolProvider::GetGameUIController();
    Ref<TrackHelper> m_Helper;
};

TEST_F(TrackHelperTest, TilesLightUpWhereACarriedPieceWouldJoin)
{
    Lay("StraightHorizontal", 3, 3);
    EXPECT_EQ(Hints("StraightHorizontal"), "2,3 4,3 ");
    EXPECT_EQ(Hints("StraightVertical"), "");
    // A turn that opens to the left joins only an end on its left.
    EXPECT_EQ(Hints("TopLeftTurn"), "4,3 ");
    // Its first tile is the middle one. To the left there is no room for it.
    EXPECT_EQ(Hints("StandardLoopHorizontal"), "1,3 5,3 ");
    Lay("StraightHorizontal", 1, 3);
    // The loop is three tiles wide. Around 5,3 it covers 4 to 6 and meets the piece on 3,3. Around
    // 1,3 it would cover 0 to 2, where a piece now lies.
    EXPECT_EQ(Hints("StandardLoopHorizontal"), "5,3 ");
    // Where two ends look at one tile, it lights up once.
    EXPECT_EQ(Hints("StraightHorizontal"), "0,3 2,3 4,3 ");
}

TEST_F(TrackHelperTest, AGhostPathLeadsFromTheTrainToTheGear)
{
    Lay("StraightHorizontal", 1, 2);
    Lay("StraightHorizontal", 2, 2);
    PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Go();
    DropGear(4, 3);
    EXPECT_TRUE(m_Helper->IsGhostPathActive());
    // The real track ends on 2,2, so the ghosts begin on 3,2. They turn upwards on 4,2 and include
    // the gear's own tile, 4,3.
    EXPECT_EQ(Ghosts(), "StraightHorizontal 3,2; TopLeftTurn 4,2; StraightVertical 4,3; ");
    // A train that crashes has other worries, and a gear that was collected needs no path.
    m_Helper->OnTrainCrashed({});
    Run(40);
    EXPECT_FALSE(m_Helper->IsGhostPathActive());
    EXPECT_EQ(Ghosts(), "");
    DropGear(4, 3);
    EXPECT_NE(Ghosts(), "");
    m_Helper->OnGearCollected({});
    Run(40);
    EXPECT_EQ(Ghosts(), "");
}

TEST_F(TrackHelperTest, TheWayToAnotherGearComesBack)
{
    Lay("StraightHorizontal", 1, 2);
    Lay("StraightHorizontal", 2, 2);
    PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Go();
    Layout()->GetGearSpawner()->Initialize();
    // This gear comes from the spawner, so it is among the gears on the grid and the helper can
    // come back to it.
    Layout()->GetGearSpawner()->SpawnGearAtTile(TileAt(4, 3)->TileIndex());
    RunFor(4);
    const std::vector<Ref<Gear>> gears = Layout()->GetGearSpawner()->GearsOnGrid();
    ASSERT_EQ(gears.size(), 1u);
    m_Helper->OnGearPlacedOnGrid(gears.front());
    Run(2);
    const std::string way = Ghosts();
    EXPECT_NE(way, "");
    // The helper only hears that a gear was collected. The test takes none off the grid, so the
    // same way has to show again.
    m_Helper->OnGearCollected({});
    Run(60);
    EXPECT_EQ(Ghosts(), way);
}

// What is in the way stays to be seen and is saved, for trains go on driving on it.
TEST_F(TrackHelperTest, AGhostPathTakesNothingAway)
{
    Lay("StraightHorizontal", 1, 2);
    PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    const Ref<GridObject> across = Lay("StraightVertical", 3, 2);
    Go();
    DropGear(4, 2);
    // On 3,2 the ghost is a crossing, which leads the train straight on while the real vertical
    // piece stays in place below it. A lookup by position must still give the real piece.
    EXPECT_EQ(Ghosts(), "StraightHorizontal 2,2; CurvedCrossing 3,2; StraightHorizontal 4,2; ");
    EXPECT_TRUE(across->Owner()->IsActive());
    EXPECT_EQ(Layout()->GetGridHandler()->GetGridObjectAtWorldPosition({3, 0, 2}), across);
    m_Helper->OnReturnButtonFired();
    EXPECT_TRUE(across->Owner()->IsActive());
}

TEST_F(TrackHelperTest, GhostsGiveWayToRealTrackAndGoWhenItLeadsThere)
{
    Lay("StraightHorizontal", 1, 2);
    PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Go();
    DropGear(4, 2);
    EXPECT_EQ(Ghosts(), "StraightHorizontal 2,2; StraightHorizontal 3,2; StraightHorizontal 4,2; ");
    Lay("StraightHorizontal", 3, 2);
    Run(40);
    // Only the ghost under the new piece goes. Those on both sides of it stay, as the way is not
    // yet closed.
    EXPECT_EQ(Ghosts(), "StraightHorizontal 2,2; StraightHorizontal 4,2; ");
    m_Hud->m_OnModeSwitch.Raise(eGameMode::NAVIGATION_MODE);
    Run(40);
    EXPECT_EQ(Ghosts(), "");
    m_Hud->m_OnModeSwitch.Raise(eGameMode::BUILD_MODE);
    Run(60);
    EXPECT_EQ(Ghosts(), "StraightHorizontal 2,2; StraightHorizontal 4,2; ");
    // Another way there will do, too.
    Lay("StraightHorizontal", 2, 2);
    // This turn is not the piece that the ghost showed, but with 2,2 and 3,2 laid it brings the
    // train to the gear's tile, and that is what counts.
    Lay("TopLeftTurn", 4, 2);
    Run(40);
    EXPECT_EQ(Ghosts(), "");
}

// Trains would drive through it unseen.
TEST_F(TrackHelperTest, NoGhostHidesAStunt)
{
    Lay("StraightHorizontal", 1, 2);
    PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    const Ref<GridObject> ramp = Lay("StandardRampTop", 3, 2);
    Go();
    DropGear(5, 2);
    // The ramp lies between the train and the gear. The helper then shows nothing at all, not even
    // the part of a way before the ramp.
    EXPECT_EQ(Ghosts(), "");
    EXPECT_TRUE(ramp->Owner()->IsActive());
}

TEST_F(TrackHelperTest, APathThatFoundNoWayIsTriedAgain)
{
    Lay("StraightHorizontal", 1, 2);
    PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    const Ref<GridObject> ramp = Lay("StandardRampTop", 3, 2);
    Go();
    DropGear(5, 2);
    RunFor(2);
    EXPECT_FALSE(m_Helper->IsGhostPathActive());
    // Frees the tile. No gear is announced again after this, so the helper has to try once more by
    // itself.
    ramp->StartDeletionProcess(true, false);
    EXPECT_TRUE(RunUntil([&] { return m_Helper->IsGhostPathActive(); }));
}

TEST_F(TrackHelperTest, ThereIsNoGhostPathToAGearOnTheLine)
{
    LayStraight(2);
    PutEngine("CHUFFO_CLASSIC", Above(1, 2));
    Go();
    DropGear(6, 2);
    EXPECT_FALSE(m_Helper->IsGhostPathActive());
}

TEST_F(TrackHelperTest, ATrainComesToTheTileBeforeItsEngine)
{
    Lay("TopLeftTurn", 2, 2);
    Lay("StraightVertical", 2, 3);
    const Ref<Engine> engine = PutEngine("CHUFFO_CLASSIC", Above(2, 2), {1, 0, 0});
    // The turn is open to the left and upwards. An engine on it that heads right leaves at the
    // top, so the next tile is 2,3 and not 3,2.
    EXPECT_EQ(engine->GetNextTile(), TileAt(2, 3));
    Lay("StraightHorizontal", 8, 5);
    // Column 8 is the last one, so there is no tile to the right.
    EXPECT_FALSE(PutEngine("CHUFFO_CLASSIC", Above(8, 5), {1, 0, 0})->GetNextTile());
}
}
