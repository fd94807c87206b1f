/*
 * Checks how layouts are read from files, shown as a board and written back, and what becomes of
 * files that are damaged, partly unknown or badly named. Most tests write a JSON text under an id,
 * open it as a builder mode, wait until all is visible, save through its loader and compare the
 * file with what was there before. A packaged layout is used when there is no file of that id, so
 * a test that writes a file decides which of the two is read. The loader writes in the background
 * when KeepUp is called, so FinishWriting has to come before a look at the file.
 */
#include "game/builder/layout/GridLoader.h"

#include "core/json/JSONFile.h"
#include "core/json/PemboJson.h"
#include "core/notifications/Notification.h"
#include "engine/base/Random.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "game/builder/BuilderMode.h"
#include "game/catalogue/CollectionData.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/GridObject.h"
#include "game/trains/driving/TrainController.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/GameTest.h"
#include "ui/flow/FlowManager.h"

namespace game
{
class GridLoaderTest : public GameTest
{
protected:
    // A layout of this id, as it comes onto the screen.
    Ref<BuilderMode> Open(const std::string& id)
    {
        // Initialize sets the id before LoadGrid asks for its layout. The pieces become visible
        // over several frames, so the wait has to end before a caller may rely on them.
        const Ref<BuilderMode> set = BuilderMode::GetEmptyBuilderMode();
        set->Initialize(id, true, false);
        set->LoadGrid(false, true, false);
        EXPECT_TRUE(RunUntil([&] { return set->IsVisualLoaded(); })) << id;
        return set;
    }
    // The layout is destroyed at once, so it doesn't linger beside the next one that a test opens.
    static void Close(Ref<BuilderMode> set) { DestroyNow(set->Owner()); }

    static std::filesystem::path FileOf(const std::string& id) { return GridLoader::GetCustomFilePath(id); }
    static void Write(const std::string& id, std::string_view text) { WriteFile(FileOf(id), text); }
    static Hashtable ReadSaved(const std::string& id) { return PemboJson::hashtableFromJson(ReadText(FileOf(id))); }
    // Gives one entry for each tile in the order of the list, with an empty text for a bare tile.
    // Tile numbers in the files start at 1, so entry 0 belongs to TileIndex1.
    static std::vector<std::string> PiecesOf(Ref<BuilderMode> set)
    {
        std::vector<std::string> pieces;
        for (const Ref<Tile>& tile : set->GetGrid()->TileList())
            pieces.push_back(tile->SnappedObject() ? tile->SnappedObject()->ObjectID() : "");
        return pieces;
    }
};

TEST_F(GridLoaderTest, WhatIsLoadedIsSavedAsItWas)
{
    for (const char* const id : {"IntroMapCountrySide", "IntroMapJurassic", "IntroMapCoaster", "Showcase1", "Showcase2", "Showcase3"})
    {
        const bool isIntro = std::string_view(id).starts_with("Intro");
        JSONFile map;
        // The packaged map is read a second time here, apart from the loader, so that there is
        // something independent to compare with.
        map.Initialize((isIntro ? Global::BuilderModeSaveData::IntroMapPath() : Global::BuilderModeSaveData::ShowCaseMapPath()) + id);
        const Ref<BuilderMode> set = Open(id);
        // Hints hide what lies on their way.
        for (const Ref<GridObject>& piece : set->SnapGridObjects())
            piece->Owner()->SetActive(false);
        // Hidden pieces are still part of the layout and have to be saved with the rest.
        EXPECT_TRUE(set->GetGridLoader()->SaveGrid(true));
        // The expected values are adjusted before the comparison. The keys looked up are those
        // already in the map, so nothing is inserted while the loop walks over it.
        const Hashtable saved = ReadSaved(id);
        // All engines are made from one template, and saved with its name.
        for (const auto& [key, value] : map.Values())
            if (Hashtable* const engine = key.starts_with("TrainIndex") ? map.Values()[key].As<Hashtable>() : nullptr)
                (*engine)["TrainObjectType"] = "BaseTrain";
        for (const auto& [key, value] : map.Values())
        {
            // The comparison goes one way: what the packaged map holds must come back equal, while
            // further keys in the saved file don't matter.
            const JsonValue* const found = saved.Find(key);
            ASSERT_TRUE(found && *found == value) << id << " " << key << ": " << PemboJson::jsonEncode(found ? *found : JsonValue())
                                                  << " in place of " << PemboJson::jsonEncode(value);
        }
        Close(set);
    }
}

// A hint hides track below its ghosts as soon as a layout opens. No world was heard then, and no ring cheered.
TEST_F(GridLoaderTest, NobodyWaitsForAPieceThatIsHidden)
{
    // The steps of Open are repeated here because the piece has to be hidden after LoadGrid and
    // before the wait, which Open leaves no room for.
    const Ref<BuilderMode> set = BuilderMode::GetEmptyBuilderMode();
    set->Initialize("Showcase1", true, false);
    set->LoadGrid(false, true, false);
    set->SnapGridObjects().front()->Owner()->SetActive(false);
    EXPECT_TRUE(RunUntil([&] { return set->IsVisualLoaded(); }));
}

// A change that failed to reach the disk must stay marked as unsaved until a later attempt
// succeeds.
TEST_F(GridLoaderTest, WhatCouldNotBeWrittenIsTriedAgain)
{
    const Ref<BuilderMode> set = Open("Showcase1");
    const Ref<GridLoader> loader = set->GetGridLoader();
    // KeepUp may leave the writing to run on, so FinishWriting waits for it before the file is
    // looked for. The result tells whether a file is there, not whether this call wrote it.
    const auto keepUp = [&]
    {
        loader->KeepUp();
        loader->FinishWriting();
        return FileExists(FileOf("Showcase1"));
    };
    EXPECT_FALSE(keepUp()) << "nothing has changed";
    // Nothing can be written there.
    CreateFolder(FileOf("Showcase1"));
    // This is the one change in the test. The folder that stands at the path of the file makes
    // each attempt to save it fail.
    DestroyNow(set->FreeGridObjects().front()->Owner());
    EXPECT_FALSE(keepUp());
    EXPECT_FALSE(keepUp());
    // Two attempts failed but one message is expected, since a retry with each KeepUp would
    // otherwise flood the log.
    EXPECT_EQ(TakeLogged().size(), 1u) << "it is told once";
    DeleteFolder(FileOf("Showcase1"));
    // Nothing was changed since the failures, so a file can appear now only because the earlier
    // change was still waiting.
    EXPECT_TRUE(keepUp());
    DeleteFile(FileOf("Showcase1"));
    // After the successful write nothing is waiting any more. The file that was deleted by hand is
    // not noticed and not written again.
    EXPECT_FALSE(keepUp());
}

TEST_F(GridLoaderTest, EachChangeIsWrittenDown)
{
    const Ref<BuilderMode> set = Open("Showcase1");
    const Ref<TrainController> trains = set->GetTrainController();
    const Ref<GridObject> track = set->SnapGridObjects().front(), toy = set->FreeGridObjects().front();
    // The changes build on one another within a single layout. The track goes last because the
    // lava takes its position from it.
    const std::pair<const char*, std::function<void()>> CHANGES[] = {
        {"an engine less", [&] { trains->RemoveTrainOnGrid(trains->TrainsOnGrid().front()); }},
        {"other ground below a track",
         [&]
         {
             const Ref<GridObject> lava =
                 BuilderItemLoader::LoadGridObject("Lava", CollectionData::GetTemplatePathFromTrayType(eGridObjectType::TERRAIN));
             // The board and the position come first, because snapping looks for the tile on that
             // board below the piece.
             lava->SetBoard(set);
             lava->Owner()->SetPosition(track->Owner()->Position());
             lava->SnapToGrid(false, true);
         }},
        {"a toy that was turned", [&] { toy->Owner()->Turn({0, 45, 0}); }},
        {"a toy that was moved", [&] { toy->Owner()->Move({0.1f, 0, 0}); }},
        {"a piece less", [&] { DestroyNow(track->Owner()); }},
    };
    for (const auto& [what, change] : CHANGES)
    {
        // Settles the change of the round before, so that HasChanged is false and what follows can
        // be put down to this change alone.
        set->GetGridLoader()->KeepUp();
        set->GetGridLoader()->FinishWriting();
        EXPECT_FALSE(set->GetGridLoader()->HasChanged()) << what;
        change();
        EXPECT_TRUE(set->GetGridLoader()->HasChanged()) << what;
    }
}

// A file that can't be used is renamed rather than deleted, and the player still gets a board. The
// texts are an empty file, one cut off in the middle, an array in place of an object, and a width
// and a count far too large to build.
TEST_F(GridLoaderTest, ADamagedLayoutIsPutAside)
{
    // Opened while no file of this id exists, this gives the pieces of the packaged layout to
    // compare with.
    const Ref<BuilderMode> usual = Open("Showcase1");
    const std::vector<std::string> pieces = PiecesOf(usual);
    Close(usual);
    for (const char* const text : {"", "{ \"GridWidth\": 9, \"GridD", "[]", R"({ "GridWidth": 2000000, "GridDepth": 6 })",
                                   R"({ "GridWidth": 9, "GridDepth": 6, "RoamingIndexCount": 1e9 })"})
    {
        Write("Showcase1", text);
        const Ref<BuilderMode> packaged = Open("Showcase1");
        EXPECT_EQ(PiecesOf(packaged), pieces) << "as it was made";
        Close(packaged);

        // This id has no packaged layout to fall back on, so an empty board has to do.
        Write("12345", text);
        const Ref<BuilderMode> own = Open("12345");
        EXPECT_EQ(own->GetGrid()->TileList().size(), 40u) << "an empty board to build on";
        Close(own);
        // The damaged file has left its old place, so the next start doesn't stumble over it
        // again.
        EXPECT_FALSE(FileExists(FileOf("12345")));
        // One file was put aside for each of the two ids. They are deleted below so that the count
        // is right in the next round as well.
        EXPECT_EQ(ListFiles(DataFolder(), "*.refused").size(), 2u);
        for (const auto& file : ListFiles(DataFolder(), "*.refused"))
            DeleteFile(file);
        EXPECT_EQ(TakeLogged().size(), 2u) << text;
    }
}

TEST_F(GridLoaderTest, ABrokenEntryCostsOnlyItself)
{
    // Nearly every entry is wrong in its own way: unknown names, a number or an array in place of
    // an object, an object type of 77, a name that climbs out of its folder, a cottage as a train,
    // and a TrainCount of 3 with two entries. Sound are the grass on tile 3 and the cottage of
    // RoamingIndex3.
    Write("12345", R"({ "GridWidth": 3, "GridDepth": 1, "RoamingIndexCount": 4, "TrainCount": 3,
        "TileIndex1": { "SnapObject": "Perpetuum" }, "TileIndex2": 5, "TileIndex3": { "SnapObject": "ShortGreenGrass" },
        "RoamingIndex0": { "RoamingObject": "Cottage1", "ObjectType": 77 }, "RoamingIndex1": {},
        "RoamingIndex2": { "RoamingObject": "../UI/Bag", "ObjectType": 4 },
        "RoamingIndex3": { "RoamingObject": "Cottage1", "ObjectType": 4, "RoamingObjectPosX": 2 },
        "TrainIndex0": [], "TrainIndex1": { "TrainObjectType": "Cottage1", "ObjectType": 4 } })");
    const Ref<BuilderMode> set = Open("12345");
    EXPECT_EQ(PiecesOf(set), (std::vector<std::string>{"", "", "ShortGreenGrass"}));
    ASSERT_EQ(set->FreeGridObjects().size(), 1u);
    // The x of 2 tells that it is the cottage of RoamingIndex3 that came through, as RoamingIndex0
    // names the same piece without a position.
    EXPECT_EQ(set->FreeGridObjects()[0]->Owner()->Position().x, 2);
    EXPECT_GE(TakeLogged().size(), 3u);
}

// The child builds on with an older version, and finds all again in the newer one.
TEST_F(GridLoaderTest, WhatOnlyANewerVersionKnowsStaysInTheFile)
{
    // Hyperloop, Robot and MAGLEV are the unknown ones. RoundTree and the known engine have no
    // position and so stand at 0, on tile 1, which belongs to an unknown piece.
    Write("12345", R"({ "GridWidth": 3, "GridDepth": 1, "RoamingIndexCount": 3, "TrainCount": 2,
        "TileIndex2": { "SnapObject": "ShortGreenGrass" }, "TileIndex1": { "SnapObject": "Hyperloop", "Lanes": 7 }, "TileIndex3": { "SnapObject": "Hyperloop" },
        "RoamingIndex0": { "RoamingObject": "Robot", "ObjectType": 4 }, "RoamingIndex1": { "RoamingObject": "Cottage1", "ObjectType": 4, "RoamingObjectPosX": 1 },
        "RoamingIndex2": { "RoamingObject": "RoundTree", "ObjectType": 4 },
        "TrainIndex0": { "TrainObjectType": "BaseTrain", "TrainId": "MAGLEV", "ObjectType": 1 },
        "TrainIndex1": { "TrainObjectType": "BaseTrain", "TrainId": "CHUFFO_CLASSIC", "ObjectType": 1 } })");
    const Hashtable before = ReadSaved("12345");
    // Each round opens what the round before has saved, so entries that got lost, doubled or
    // altered a little with each save would show by the third.
    for (int round = 0; round < 3; ++round)
    {
        const Ref<BuilderMode> set = Open("12345");
        EXPECT_TRUE(set->GetGridLoader()->HasUnknown());
        const Ref<GridObject> grass = BuilderItemLoader::LoadGridObject("ShortGreenGrass", "Prefabs/GridObjects/Terrain/");
        grass->SetBoard(set);
        // The unknown piece of tile 3 is built over on purpose. The new grass has to win there,
        // while tile 1, left alone, keeps its entry with all its fields.
        grass->Owner()->SetPosition(set->GetTileByIndex(3)->Owner()->Position());
        grass->LoadToGrid(true, false);
        EXPECT_TRUE(set->GetGridLoader()->SaveGrid(false));
        Close(set);
        const Hashtable after = ReadSaved("12345");
        EXPECT_EQ(*after.Find("TileIndex1"), *before.Find("TileIndex1"));
        EXPECT_EQ(after.Find("TileIndex3")->As<Hashtable>()->GetText("SnapObject"), "ShortGreenGrass");
        // The count covers both kinds. Pieces on the board are written first and the kept entries
        // follow: the cottage becomes 0, Robot moves from 0 to 1 and RoundTree stays at 2.
        EXPECT_EQ(after.GetValue("RoamingIndexCount", 0), 3);
        EXPECT_EQ(*after.Find("RoamingIndex1"), *before.Find("RoamingIndex0"));
        EXPECT_EQ(after.GetValue("TrainCount", 0), 2);
        EXPECT_EQ(*after.Find("TrainIndex0"), *before.Find("TrainIndex0"));
        // Nor do those vanish that stand on it.
        EXPECT_EQ(*after.Find("RoamingIndex2"), *before.Find("RoamingIndex2"));
        EXPECT_EQ(*after.Find("TrainIndex1"), *before.Find("TrainIndex1"));
        TakeLogged();
    }
}

// Its file doesn't tell how many tiles it covers.
TEST_F(GridLoaderTest, WhatStandsOnTheFarSideOfSomethingLargeAndUnknownWaitsToo)
{
    // Tile 2 has no entry, and the unknown piece on tile 1 may reach over it. The tree and the
    // engine at x 1 would stand there, while the cottage at x 2 stands on tile 3, whose grass is
    // known.
    Write("12345", R"({ "GridWidth": 3, "GridDepth": 1, "RoamingIndexCount": 2, "TrainCount": 1,
        "TileIndex1": { "SnapObject": "Hyperloop" }, "TileIndex3": { "SnapObject": "ShortGreenGrass" },
        "RoamingIndex0": { "RoamingObject": "RoundTree", "ObjectType": 4, "RoamingObjectPosX": 1 },
        "RoamingIndex1": { "RoamingObject": "Cottage1", "ObjectType": 4, "RoamingObjectPosX": 2 },
        "TrainIndex0": { "TrainObjectType": "BaseTrain", "TrainId": "CHUFFO_CLASSIC", "ObjectType": 1, "TrainPosX": 1 } })");
    const Hashtable before = ReadSaved("12345");
    const Ref<BuilderMode> set = Open("12345");
    // Tree and engine are held back rather than set down where they might have no ground. The
    // cottage is the one free piece that gets loaded.
    ASSERT_EQ(set->FreeGridObjects().size(), 1u);
    EXPECT_EQ(set->FreeGridObjects()[0]->ObjectID(), "Cottage1");
    EXPECT_TRUE(set->GetGridLoader()->SaveGrid(false));
    const Hashtable after = ReadSaved("12345");
    ASSERT_EQ(after.GetValue("RoamingIndexCount", 0), 2);
    // The cottage is saved first as 0, so the tree that was held back moves from 0 to 1 with its
    // entry unchanged.
    EXPECT_EQ(*after.Find("RoamingIndex1"), *before.Find("RoamingIndex0"));
    ASSERT_EQ(after.GetValue("TrainCount", 0), 1);
    EXPECT_EQ(*after.Find("TrainIndex0"), *before.Find("TrainIndex0"));
    TakeLogged();
}

// Sixty layouts with values swapped at random are opened and saved. Whatever the text says, there
// has to be a board with tiles and the save has to succeed.
TEST_F(GridLoaderTest, WhateverAFileSaysTheGameGoesOn)
{
    JSONFile map;
    map.Initialize(Global::BuilderModeSaveData::ShowCaseMapPath() + "Showcase1");
    const std::string whole = map.ToJson();
    // The fixed seed gives the same texts in each run, so a failure can be repeated.
    Random random(5);
    // The parts are valid JSON on their own, so the text mostly stays readable and the wrong
    // values get as far as the code that builds the pieces.
    const char* const PARTS[] = {"1e99", "-1", "null", "\"\"", "{}", "[]", "99999999999", "true", "\"Volcano\"", "\"WhiteSnow\"", "0.5"};
    for (int round = 0; round < 60; ++round)
    {
        std::string text = whole;
        for (int change = 0; change < 20; ++change)
        {
            // In place of some value.
            const std::size_t begin = text.find(':', std::size_t(random.Int(0, int(text.size()) - 100)));
            // A value reaches from its colon to the next comma or brace: in "GridWidth":9, the 9
            // alone is replaced. A value that opens with a brace is skipped, as a cut at its first
            // comma would tear the nested object apart.
            const std::size_t end = text.find_first_of(",}", begin);
            if (end != std::string::npos && text[begin + 1] != '{')
                text.replace(begin + 1, end - begin - 1, PARTS[random.Int(0, std::size(PARTS))]);
        }
        Write("12345", text);
        const Ref<BuilderMode> set = Open("12345");
        EXPECT_FALSE(set->GetGrid()->TileList().empty());
        EXPECT_TRUE(set->GetGridLoader()->SaveGrid(false));
        Close(set);
        Run(1);
        TakeLogged();
    }
}

TEST_F(GridLoaderTest, ANewLayoutHasABoard)
{
    const Ref<BuilderMode> set = BuilderMode::GetEmptyBuilderMode();
    set->Initialize("EmptyBuilder", true, false);
    set->LoadEmptyGrid();
    EXPECT_EQ(set->GetGrid()->TileList().size(), 40u);
    // No frame has run since LoadEmptyGrid, so an empty board has to count as visible at once.
    EXPECT_TRUE(set->IsVisualLoaded());
    // The empty board is 8 wide and 5 deep. Tiles are counted from 1 along x and then row by row,
    // so x 7 and z 4 give 4 * 8 + 7 + 1 = 40, the last one.
    EXPECT_EQ(set->GetGridHandler()->GetTileIndexFromWorldPosition({7, 0, 4}), 40);
}

TEST_F(GridLoaderTest, ItTellsOnceThatEverythingCanBeSeen)
{
    struct sListener : Object, IObserver
    {
        // The comparison adds 1 for the key that is looked for and 0 for other notifications of
        // the loader.
        void OnNotify(Ref<ISubject>, const Value& arguments) override { m_Count += arguments.Get<sNotification>()->Key == "GridLoaded"; }
        int m_Count = 0;
    } listener;
    const Ref<BuilderMode> set = BuilderMode::GetEmptyBuilderMode();
    set->Initialize("Showcase1", true, false);
    // Registered before the loading starts, so that the notification can't be missed.
    set->GetGridLoader()->RegisterObserver(&listener);
    set->LoadGrid(false, true, false);
    Run(50);
    EXPECT_EQ(listener.m_Count, 1);
    set->LoadGrid(false, true, false);
    EXPECT_EQ(listener.m_Count, 1) << "it is there already";
    // Asked directly and with true as its first argument, the loader does load again, and so it
    // tells a second time.
    set->GetGridLoader()->LoadGrid(true, false, false);
    Run(50);
    EXPECT_EQ(listener.m_Count, 2);
}

// In a blueprint a tile shows a ghost of the piece that belongs there, and it doesn't count as
// built until a real piece is snapped to it.
TEST_F(GridLoaderTest, ABlueprintShowsWhatBelongsWhere)
{
    const std::string id = "COUNTRYSIDE_Blueprint1";
    const Ref<BuilderMode> set = Open(id);
    const Ref<Tile> tile = set->GetTileByIndex(12);
    ASSERT_TRUE(tile->GhostObject());
    EXPECT_FALSE(tile->SnappedObject());
    EXPECT_TRUE(set->GetGridLoader()->SaveGrid(false));
    Close(set);

    // Begun on a tablet, gone on with in a window of another shape.
    Hashtable begun = ReadSaved(id);
    // The size in the saved file has to be taken over as it is: 9 by 6 gives the 54 tiles expected
    // below, although the blueprint was saved with its own size before.
    begun["GridWidth"] = 9;
    begun["GridDepth"] = 6;
    Write(id, PemboJson::jsonEncode(begun));
    EXPECT_EQ(Open(id)->GetGrid()->TileList().size(), 54u);
}

TEST_F(GridLoaderTest, GearsThatAreStillNeededLieWhereTheyLay)
{
    FlowManager::PrewarmInstance();
    // Three are needed and one is collected, so two are still to be found.
    SaveManager::Instance()->Save("GearNeeded", 3);
    SaveManager::Instance()->Save("GearCollected", 1);
    // The file lists three gears, one more than is still needed. Tile 6 is the last of this 3 by 2
    // board.
    Write("12345", R"({ "GridWidth": 3, "GridDepth": 2, "GearSpawnedNumber": 3,
        "GearSpawnedTileNumber0": 6, "GearSpawnedTileNumber1": 2, "GearSpawnedTileNumber2": 1 })");
    const Ref<BuilderMode> set = Open("12345");
    EXPECT_TRUE(set->GetGridLoader()->SaveGrid(true));
    const Hashtable saved = ReadSaved("12345");
    // Two remain, 3 - 1, and the first of them keeps tile 6 instead of being laid somewhere new.
    EXPECT_EQ(saved.GetValue("GearSpawnedNumber", 0), 2);
    EXPECT_EQ(saved.GetValue("GearSpawnedTileNumber0", 0), 6);
}

// Ids become file names, so separators, two dots in a row, line breaks and an empty id are
// refused. Asking for the path throws, while the question whether such an id exists is simply
// answered with no.
TEST_F(GridLoaderTest, AnIdNeverLeadsOutOfTheFolder)
{
    for (const char* const id : {"", "../appSaveFile", "a/b", "a\\b", "..", "a\nb", "a..b"})
    {
        EXPECT_FALSE(GridLoader::IsIdSafe(id)) << id;
        EXPECT_THROW(GridLoader::GetCustomFilePath(id), std::invalid_argument);
        EXPECT_FALSE(GridLoader::DoesBuilderModeIdExist(id, true));
    }
    // From the data folder "../precious" would lead to this file, so it shows whether the deletion
    // got out.
    const auto outside = DataRoot() / "precious.json";
    WriteFile(outside, "{}");
    // Unlike GetCustomFilePath, this call must not throw for such an id. It does nothing.
    GridLoader::DeleteSaveFile("../precious");
    EXPECT_TRUE(FileExists(outside));

    SaveManager::Instance()->Save("SavedBuilderModeData", "17,,../precious,Showcase1,");
    // The empty entry and the one that leads elsewhere are dropped when the list is read, and the
    // others keep their order.
    EXPECT_EQ(GridLoader::LoadSavedBuilderModeIds(), (std::vector<std::string>{"17", "Showcase1"}));
    GridLoader::SaveBuilderModeIds({"a", "b"});
    // Each id is followed by a comma, the last one too, so the reader has to cope with an empty
    // piece at the end.
    EXPECT_EQ(SaveManager::Instance()->Load("SavedBuilderModeData", ""), "a,b,");
}

// With false as the second argument a packaged layout counts as existing, with true a file of the
// player's own is required. Both are asked before the file is written, as it would change the
// answer.
TEST_F(GridLoaderTest, PackagedLayoutsExistWithoutAFile)
{
    for (const auto& [id, isPackaged] : {std::pair("Showcase2", true),
                                         {"FTUX_IphoneMode", true},
                                         {"AQUA_PARK_Blueprint3", true},
                                         {"IntroMapCity", false},
                                         {"12345", false}})
    {
        EXPECT_EQ(GridLoader::DoesBuilderModeIdExist(id, false), isPackaged) << id;
        EXPECT_FALSE(GridLoader::DoesBuilderModeIdExist(id, true)) << id;
        Write(id, "{}");
        EXPECT_TRUE(GridLoader::DoesBuilderModeIdExist(id, true)) << id;
    }
}
}
