#pragma once

#include "game/builder/BuilderMode.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/GridTileConfiguration.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/Wagon.h"
#include "tests/support/GameTest.h"

namespace game
{
// A layout with its pieces and trains, which are there at once. Tiles are counted by columns and rows, from the corner on the left near
// the child; each is as wide as a unit of the world.
class RailwayTest : public GameTest
{
protected:
    // For what is looked at frame by frame, such as a ride.
    static constexpr float FRAME = 1 / 30.0f;
    static constexpr Vector3 EAST{1, 0, 0}, WEST{-1, 0, 0};

    // Each in place of the layout that was there. A packaged blueprint shows its ghosts, or stands as it is once it is finished.
    void OpenEmpty(GridSize size);
    void OpenLayout(const std::string& id, bool isFinished = false);
    // A packaged map, as if the child had built it.
    void OpenMap(const std::string& path);
    static Ref<BuilderMode> Layout();

    static Ref<Tile> TileAt(int column, int row);
    static Vector3 Above(int column, int row) { return TileAt(column, row)->Owner()->Position(); }
    // "None" when there is no piece.
    static std::string IdAt(int column, int row);
    static eTerrainType GroundAt(int column, int row);
    // Where a place of the board is on the screen.
    static Vector2 OnScreen(Vector3 place);

    // By its id, or by the path of a template that lies in no tray.
    Ref<GridObject> Lay(const std::string& id, Vector3 place, Vector3 angles = {});
    Ref<GridObject> Lay(const std::string& id, int column, int row) { return Lay(id, Above(column, row)); }
    // A straight line from edge to edge, but for what stands there already.
    void LayStraight(int row);
    // Straight track from here on, up to a buffer.
    std::vector<Ref<Tile>> LayAway(Vector3 end, Vector3 direction, int length);

    // Over a piece of track. It drives as soon as the lever is up.
    Ref<Engine> PutEngine(const std::string& id, Vector3 place, Vector3 forward = EAST);
    Ref<Wagon> PutWagon(const std::string& id, Vector3 place, Vector3 forward = EAST);
    // An engine that pulls three wagons.
    std::vector<Ref<BasicTrain>> PutTrain(Vector3 place, Vector3 forward);
    static Ref<TrainController> Trains() { return Layout()->GetTrainController(); }
    static void Go() { Trains()->SetTargetSpeedWithUIUpdate(TrainController::GO_SPEED); }

    // Engines and wagons, in their order.
    std::vector<std::string> m_Crashed;

private:
    // Without anything on it yet.
    Ref<BuilderMode> Begin(const std::string& id);
};
}
