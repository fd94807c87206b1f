/*
 * Sets up layouts, pieces and trains by calling the game directly, without tray or finger. Each
 * way to open a layout passes through Begin, which makes the shared controllers if they are
 * missing, clears the former layout and listens for crashes on the new one. All else works on the
 * current layout from ToolProvider, so one has to be open first. Pieces and cars go the same way:
 * load the template, give it its board, set its place, and only then load it to the grid.
 */
#include "tests/support/RailwayTest.h"

#include "audio/AudioManager.h"
#include "audio/VoiceoverManager.h"
#include "core/json/JSONFile.h"
#include "core/json/PemboJson.h"
#include "core/touch/TouchManager.h"
#include "engine/data/Files.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/CollectionData.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/terrains/MultiTerrainComponent.h"
#include "game/scene/hud/GameUIController.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/TrainCoupler.h"

namespace game
{
namespace
{
// Shared by empty layouts and maps. OpenMap writes its file under this id and OpenLayout loads by
// it, so both must use the same one.
constexpr const char* ID = "42";

// All engines are made from one template, and all wagons from another.
Ref<BasicTrain> PutCar(const char* original, const char* folder, const std::string& id, Vector3 place, Vector3 forward)
{
    const auto car = Cast<GridObjectVehicle>(BuilderItemLoader::LoadGridObject(original, folder));
    car->SetBoard(ToolProvider::GetCurrentBuilderMode());
    // The id tells which car the common template becomes.
    car->InitializeTrain(id);
    // Placed and turned before it is loaded to the grid, and held 0.1 above the given place.
    car->Owner()->SetPosition(place + Vector3{0, 0.1f, 0});
    car->Owner()->SetForward(forward);
    car->LoadToGrid(false, true);
    return car->Train();
}
}

// Layouts

Ref<BuilderMode> RailwayTest::Begin(const std::string& id)
{
    // The controller of the controls also marks that this setup is done. It is skipped for a
    // second layout, and when a screen has brought its own.
    if (!ToolProvider::GetGameUIController())
    {
        CollectionData::Initialize(true);
        AudioManager::Instance();
        VoiceoverManager::Instance();
        TouchManager::Instance();
        ToolProvider::SetGameUIController(Make<GameUIController>("Controls"));
        PhysicsController::SetPhysicsEnabled(true);
    }
    ToolProvider::ClearAllBuilderMode();
    const Ref<BuilderMode> layout = BuilderMode::GetEmptyBuilderMode();
    layout->Initialize(id, false, true);
    layout->ActivateBuildMode(true);
    // Each report adds an id to the test's own list, so a car that is reported twice stands there
    // twice.
    layout->GetTrainController()->m_OnTrainCrashed.Add(layout, [this](Ref<BasicTrain> car) { m_Crashed.push_back(car->TrainId()); });
    return layout;
}

void RailwayTest::OpenEmpty(GridSize size)
{
    const Ref<BuilderMode> layout = Begin(ID);
    // The size has to be set before the grid is loaded from it.
    layout->GetGrid()->SetGridSizeParameters(size);
    layout->LoadEmptyGrid();
}

void RailwayTest::OpenLayout(const std::string& id, bool isFinished)
{
    const Ref<BuilderMode> layout = Begin(id);
    layout->LoadGrid(isFinished, true, false);
    EXPECT_TRUE(RunUntil([&] { return layout->IsVisualLoaded(); })) << id;
}

void RailwayTest::OpenMap(const std::string& path)
{
    JSONFile map;
    map.Initialize(path);
    // Written where custom layouts are kept, over what an earlier map left there, so that it loads
    // as one of the child's own.
    WriteFile(GridLoader::GetCustomFilePath(ID), PemboJson::jsonEncode(map.Values()));
    OpenLayout(ID);
}

Ref<BuilderMode> RailwayTest::Layout() { return ToolProvider::GetCurrentBuilderMode(); }

Ref<Tile> RailwayTest::TileAt(int column, int row)
{
    // Indices start at 1 and run along the rows: on a grid 8 wide, column 3 in row 2 is 1 + 3 + 16
    // = 20. Columns aren't checked, so column 8 in row 0 gives 9, the first tile of row 1.
    return Layout()->GetTileByIndex(1 + column + row * Layout()->GetGrid()->GridSizeParameters().m_GridWidth);
}

std::string RailwayTest::IdAt(int column, int row)
{
    const Ref<GridObject> piece = TileAt(column, row)->SnappedObject();
    return piece ? piece->ObjectID() : "None";
}

eTerrainType RailwayTest::GroundAt(int column, int row)
{
    const Ref<Tile> tile = TileAt(column, row);
    // The tile must hold a piece with a terrain. One that covers several tiles is asked for the
    // part on this tile.
    const Ref<TerrainComponent> ground = tile->SnappedObject()->GetTerrainComponent();
    const auto large = Cast<MultiTerrainComponent>(ground);
    return (large ? large->GetTerrainFromTileIndex(tile->TileIndex()) : ground)->TerrainType();
}

Vector2 RailwayTest::OnScreen(Vector3 place)
{
    const Vector3 point = Layout()->GetBuilderCamera()->GetCamera()->WorldToScreen(place);
    return {point.x, point.y};
}

// Pieces

Ref<GridObject> RailwayTest::Lay(const std::string& id, Vector3 place, Vector3 angles)
{
    // Without a slash, rfind gives npos, and adding 1 wraps it to 0, so the folder comes from the
    // collection. "Prefabs/Track/Curve" gives 14, which splits it into "Prefabs/Track/" and
    // "Curve".
    const std::size_t name = id.rfind('/') + 1;
    const std::string folder = name ? id.substr(0, name) : CollectionData::GetTemplatePathForItem(id);
    const Ref<GridObject> piece = BuilderItemLoader::LoadGridObject(id.substr(name), folder);
    piece->SetBoard(Layout());
    piece->Owner()->SetPosition(place);
    piece->Owner()->SetAngles(angles);
    piece->LoadToGrid(true, false);
    return piece;
}

void RailwayTest::LayStraight(int row)
{
    for (int column = 0; column < Layout()->GetGrid()->GridSizeParameters().m_GridWidth; ++column)
        if (!TileAt(column, row)->SnappedObject())
            Lay("StraightHorizontal", column, row);
}

std::vector<Ref<Tile>> RailwayTest::LayAway(Vector3 end, Vector3 direction, int length)
{
    std::vector<Ref<Tile>> tiles;
    for (int i = 0; i < length; ++i)
    {
        // `end` is an edge between tiles, and the half leads to their middles: from x = 4 to the
        // east these are 4.5, 5.5 and so on.
        const Ref<Tile> tile = Layout()->GetGridHandler()->GetTileFromWorldPosition(end + direction * (0.5f + float(i)));
        // Stops at the border of the board or at the first piece in the way, so fewer tiles than
        // `length` may come back, even none.
        if (!tile || tile->SnappedObject())
            break;
        Lay(std::abs(direction.x) > 0.5f ? "StraightHorizontal" : "StraightVertical", tile->Owner()->Position());
        tiles.push_back(tile);
    }
    Run(1);
    return tiles;
}

// Trains

Ref<Engine> RailwayTest::PutEngine(const std::string& id, Vector3 place, Vector3 forward)
{
    return Cast<Engine>(PutCar("BaseTrain", Global::TrainData::BASE_TRAIN_PATH, id, place, forward));
}

Ref<Wagon> RailwayTest::PutWagon(const std::string& id, Vector3 place, Vector3 forward)
{
    return Cast<Wagon>(PutCar("BaseWagon", "Prefabs/GridObjects/Wagons/", id, place, forward));
}

std::vector<Ref<BasicTrain>> RailwayTest::PutTrain(Vector3 place, Vector3 forward)
{
    std::vector<Ref<BasicTrain>> cars{PutEngine("CHUFFO_CLASSIC", place, forward)};
    for (const char* const wagon : {"GOLD_INGOTS", "ICE_CREAM", "CAKE"})
    {
        const Ref<Wagon> next = PutWagon(wagon, place, forward);
        // Each wagon hangs on the last car so far, which makes the list's order that of the train,
        // engine first.
        cars.back()->RearTrainCoupler()->AttachTrain(next, true);
        cars.push_back(next);
    }
    // Once, from the engine, after all wagons are attached.
    cars[0]->UpdateTrainStatus();
    return cars;
}
}
