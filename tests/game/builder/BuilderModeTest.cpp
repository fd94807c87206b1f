/*
 * Checks what building does to a layout beyond the camera: which world it counts as, when it is
 * written to its file, what happens to pieces in an interrupted drag, and how many toys it may
 * hold. Tests about saving start with Play, change the board, let frames run and then read the
 * file back through Kept. Writing happens on another thread, so the file is looked at only after
 * that has finished or by asking again and again.
 */
#include "core/json/PemboJson.h"
#include "engine/data/Files.h"
#include "engine/render/Shader.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/layout/GridLoader.h"
#include "game/builder/painter/GridPainter.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/scene/tutorial/BuilderModeFtuxController.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/BoardTest.h"

namespace game
{
namespace
{
class BuilderModeTest : public BoardTest
{
protected:
    BuilderModeTest() { SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true); }

    void Play()
    {
        Layout()->InitializeForGameScene(false, 0);
        Layout()->ActivateBuildMode(true);
        Run(2);
    }
    // The pieces that the file has now.
    std::string Kept() const
    {
        // Waits for the writing thread first, or the file could still hold an older layout.
        Layout()->GetGridLoader()->FinishWriting();
        if (!GridLoader::DoesBuilderModeIdExist("42", true))
            return "";
        std::string ids;
        const Hashtable layout = PemboJson::hashtableFromJson(ReadText(GridLoader::GetCustomFilePath("42")));
        // Ids come in the order of the tiles, not in that of building, each followed by a space.
        // Tiles marked "None" are left out.
        for (const Ref<Tile>& tile : Layout()->GetGrid()->TileList())
            if (const std::string id = layout.GetTable("TileIndex" + std::to_string(tile->TileIndex()))->GetValue("SnapObject", "");
                id != "None")
                ids += id + " ";
        return ids;
    }
};
}

TEST_F(BuilderModeTest, MostPiecesDecideWhichWorldItIs)
{
    int changes = 0;
    Layout()->m_OnStoreDataUpdated.Add(Layout(), [&] { ++changes; });
    EXPECT_EQ(Layout()->MajorityItemPack(), "");
    Drop("StraightHorizontal", 0, 0);
    Drop("WhiteSnow", 1, 0);
    Drop("Sand", 2, 0);
    // Snow and sand count one each for their worlds, and the track tips the balance for neither.
    EXPECT_EQ(Layout()->MajorityItemPack(), "WINTER_WONDERLAND") << "the first of equals";
    Drop("BeachWater", 3, 0);
    EXPECT_EQ(Layout()->MajorityItemPack(), "AQUA_PARK");
    EXPECT_EQ(Layout()->CountOfPack("AQUA_PARK"), 2);
    EXPECT_GE(changes, 4);
    // The water is pulled two and a half rows to the front of row 0, so off the board. Then it is
    // one against one again.
    Drag(Above(3, 0), Above(3, 0) - Vector3{0, 0, 2.5f});
    Run(40);
    EXPECT_EQ(Layout()->MajorityItemPack(), "WINTER_WONDERLAND");
}

TEST_F(BuilderModeTest, ALayoutIsKeptWithinTwoSecondsAlsoDuringADrag)
{
    Play();
    Run(60);
    EXPECT_EQ(Kept(), "") << "nothing was built";
    Drop("StraightHorizontal", 1, 1);
    Run(30);
    EXPECT_EQ(Kept(), "StraightHorizontal ");

    // A new piece in the hand is none yet. One that was lifted is still there.
    const Ref<GridObject> carried = TakeOutOfTray("StraightVertical");
    Drop("Cross", 2, 1);
    CarryTo(carried, Above(4, 1));
    Run(30);
    EXPECT_EQ(Kept(), "StraightHorizontal Cross ");
    LetGo(carried);
    Touch("down 1 " + Text(OnScreen(Above(1, 1))));
    Touch("move 1 " + Text(OnScreen(Above(6, 1)) + Vector2{0, 200}));
    // The tile is empty while the finger holds its piece, yet the file must still name that piece,
    // at its old tile and so first in the list.
    ASSERT_EQ(IdAt(1, 1), "None");
    Drop("CurvedCrossing", 5, 1);
    Run(30);
    EXPECT_EQ(Kept(), "StraightHorizontal Cross StraightVertical CurvedCrossing ");
    Touch("up 1");
}

// The disk was full for a moment.
TEST_F(BuilderModeTest, WhatCouldNotBeKeptIsKeptLater)
{
    Play();
    const std::filesystem::path file = GridLoader::GetCustomFilePath("42");
    // A folder with the file's own name stands in the way, so writing has to fail.
    CreateFolder(file);
    Drop("StraightHorizontal", 1, 1);
    // Another thread writes, whenever it comes to it.
    const auto waitUntil = [&](auto isSo)
    {
        for (int left = 20000; left > 0 && !isSo(); --left)
            WaitFor(1, 0.05f);
        return isSo();
    };
    // The failed attempt shows by what it logs.
    EXPECT_TRUE(waitUntil([&] { return !m_Logged.empty(); }));
    TakeLogged();
    DeleteFolder(file);
    // Nothing on the board has changed since, so the file can only come from another attempt at
    // the same layout.
    EXPECT_TRUE(waitUntil([&] { return FileExists(file); }));
    EXPECT_EQ(Kept(), "StraightHorizontal ");
}

TEST_F(BuilderModeTest, WhateverChangesALayoutIsKept)
{
    const Ref<GridPainter> painter = Instantiate(Load<GridPainter>("Prefabs/GridPainter/GridPainter"));
    painter->Initialize(Layout());
    Play();
    Drop("StraightHorizontal", 3, 2);
    const Ref<GridObject> tree = Drop("RoundTree", 3, 2);
    // The order matters: the tree must be there to be turned and pushed, so it falls last.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a toy is turned", [&] { tree->OnGridObjectClicked(); }},
        {"ground is painted",
         [&]
         {
             painter->StartPainting("Water", true);
             Drag(OnScreen(Above(3, 2)) - GridPainter::BrushOffset(), OnScreen(Above(3, 2)));
             painter->StopPainting();
         }},
        {"an engine comes by itself", [&] { GridObjectVehicle::SpawnNewTrainOnGrid("CHUFFO_CLASSIC"); }},
        {"a toy is pushed", [&] { tree->Owner()->Move({0.1f, 0, 0}); }},
        {"a toy falls", [&] { tree->StartDeletionProcess(false, false); }},
    };
    for (const auto& [name, change] : changes)
    {
        Run(60);
        // Called for its wait alone. A write that is still under way could otherwise bring the
        // file back after it was deleted.
        Kept();
        GridLoader::DeleteSaveFile("42");
        // With no change the file must stay away, so that its return afterwards is the doing of
        // this one change.
        Run(60);
        EXPECT_EQ(Kept(), "") << "before " << name;
        change();
        Run(60);
        EXPECT_NE(Kept(), "") << name;
    }
}

// The bell rings, a parent calls: whatever ends a drag, the piece isn't the child's own doing.
TEST_F(BuilderModeTest, PiecesOfAClearedBoardLookForNoNeighbours)
{
    Play();
    Drop("StraightHorizontal", 3, 2);
    Run(30);
    Layout()->ClearGrid(true);
    Run(2);
}

TEST_F(BuilderModeTest, WhatAnInterruptedFingerHasLiftedGoesBack)
{
    Play();
    Drop("Cross", 6, 1);
    Drop("StraightHorizontal", 1, 1);
    const Ref<GridObject> tree = Drop("RoundTree", 6, 1);
    const Vector3 home = tree->Owner()->Position();
    // A tile that is taken, a point beside the board and a free tile. None of them may keep what
    // an interrupted finger held.
    const Vector2 places[] = {OnScreen(Above(6, 1)), OnScreen(Above(0, 0) - Vector3{3, 0, 0}), OnScreen(Above(4, 3))};
    for (const Vector2 place : places)
        for (const Ref<GridObject>& held : {TileAt(1, 1)->SnappedObject(), tree})
        {
            // The track is looked up anew for each place, so this also shows that it came back
            // from the one before.
            ASSERT_TRUE(held);
            m_Finger = {.m_Position = OnScreen(held->Owner()->Position())};
            held->OnTouchBegan(m_Finger);
            m_Finger.m_Position = place;
            held->OnTouchMoved(m_Finger);
            // The phase is what tells an interruption from a finger that lets go.
            m_Finger.m_Phase = eTouchPhase::CANCELED;
            held->OnTouchEnded(m_Finger);
            Run(40);
            EXPECT_EQ(IdAt(1, 1) + " " + IdAt(6, 1), "StraightHorizontal Cross");
            ASSERT_TRUE(tree);
            EXPECT_LT(Vector3::Distance(tree->Owner()->Position(), home), 0.01f);
        }
}

// Nobody knows where the child would have put it.
TEST_F(BuilderModeTest, WhatAnInterruptedFingerHasTakenOutOfTheTrayTakesNobodysPlace)
{
    Play();
    const Ref<GridObject> cross = Drop("Cross", 6, 1);
    // Column 6 is taken by the cross, which must stay. Column 3 is free, and there the new track
    // may lie.
    for (const int column : {6, 3})
    {
        const Ref<GridObject> track = TakeOutOfTray("StraightHorizontal");
        CarryTo(track, Above(column, 1));
        m_Finger.m_Phase = eTouchPhase::CANCELED;
        LetGo(track);
        // Otherwise the next round would begin with a finger that is already canceled.
        m_Finger = {};
    }
    EXPECT_EQ(TileAt(6, 1)->SnappedObject(), cross);
    EXPECT_EQ(IdAt(3, 1), "StraightHorizontal");
}

TEST_F(BuilderModeTest, OneToyTooManyGoesInAPuff)
{
    const auto tutorial = Make<BuilderModeFtuxController>("Tutorial");
    ToolProvider::SetBuilderModeFtuxController(tutorial);
    for (int i = 0; i < 4; ++i)
        Drop("ShortGreenGrass", i, 1);
    // The trees are spread over the four grounds, so the sixth, with i = 5, stands in column 1.
    // This fills the board exactly to its limit.
    for (int i = 0; i < Global::Device::LOW_END_DECORATION_CAP; ++i)
        Drop("ConeTree", Above(i % 4, 1));
    Run(50);
    EXPECT_EQ(int(Layout()->FreeGridObjects().size()), Global::Device::LOW_END_DECORATION_CAP);
    const Ref<GridObject> last = Drop("ConeTree", 1, 1);
    // The surplus tree is there at first and vanishes within the next frames, while the older ones
    // stay.
    EXPECT_TRUE(last);
    Run(50);
    EXPECT_FALSE(last);
    EXPECT_EQ(int(Layout()->FreeGridObjects().size()), Global::Device::LOW_END_DECORATION_CAP);

    // A layout from a stronger device has more.
    const Ref<GridObject> more = Lay("ConeTree", Above(2, 1));
    Run(50);
    ASSERT_TRUE(more);
    Drag(more->Owner()->Position() + Vector3{0, 0.2f, 0}, Above(3, 1));
    Run(50);
    EXPECT_TRUE(more) << "it was only moved";
}

TEST_F(BuilderModeTest, ThingsCanBeDrawnOverTheWholeLayout)
{
    const Shader* const shader = BuilderMode::OverWorldMaterial();
    ASSERT_TRUE(shader);
    EXPECT_TRUE(shader->IsOver());
}

TEST_F(BuilderModeTest, DevelopersWinWhatLiesThereAndGetAWagon)
{
    Drop("Volcano", 3, 2);
    // Shows that the volcano wasn't won before, so that the check after the call means something.
    EXPECT_FALSE(SaveManager::Instance()->Load("Volcano", false));
    Layout()->EarnAllItemsForThisBuilder();
    EXPECT_TRUE(SaveManager::Instance()->Load("Volcano", false));
    // A piece of track for the wagon to stand on.
    Lay("StraightHorizontal", 0, 0);
    Layout()->CreateWagon();
    Run(5);
    ASSERT_EQ(Trains()->TrainsOnTrack().size(), 1u);
    EXPECT_EQ(Trains()->TrainsOnTrack()[0]->TrainId(), "GOLD_INGOTS");
}

TEST_F(BuilderModeTest, APieceIsOnlyMadeFromItsOwnFolder)
{
    // From the folder of tracks this path would lead to a toy that does exist, as the last load
    // shows. So it is the way there that is refused, not an unknown name.
    EXPECT_FALSE(BuilderItemLoader::LoadGridObject("../Toys/ConeTree", "Prefabs/GridObjects/Tracks/"));
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_FALSE(BuilderItemLoader::LoadGridObject("Teapot", "Prefabs/GridObjects/Toys/", true));
    const Ref<GridObject> made = BuilderItemLoader::LoadGridObject("ConeTree", "Prefabs/GridObjects/Toys/");
    ASSERT_TRUE(made);
    EXPECT_EQ(made->Owner()->Name(), "ConeTree");
}
}
