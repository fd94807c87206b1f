#pragma once

#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/CollectionData.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "tests/support/GameTest.h"

namespace game
{
// An empty board of 9 × 6 tiles, on which pieces are put down as the child does it.
class RailwayTest : public GameTest
{
protected:
    RailwayTest()
    {
        CollectionData::Initialize(false);
        m_Board = Instantiate(Load<BuilderMode>(BuilderMode::IPAD_BUILDER_MODE_PATH));
        m_Board->Initialize("RailwayTest", true, false);
        m_Board->LoadEmptyGrid();
        PhysicsController::SetPhysicsEnabled(true);
    }

    // By columns and rows from the corner on the left, near the child.
    Ref<GridObject> Put(const std::string& id, int column, int row)
    {
        return Put(id, column, row, CollectionData::GetTemplatePathForItem(id));
    }
    Ref<GridObject> Put(const std::string& id, int column, int row, const std::string& folder)
    {
        const Ref<GridObject> piece = BuilderItemLoader::LoadGridObject(id, folder);
        piece->SetBoard(m_Board);
        piece->ForceInit();
        piece->Owner()->SetPosition({float(column), 0, float(row)});
        piece->LoadToGrid(true, true);
        return piece;
    }
    // Looking to the right, on the track that lies there. It drives as soon as the lever is up.
    Ref<Engine> PutEngine(int column, int row, const std::string& id = "CHUFFO_CLASSIC")
    {
        const auto vehicle = Cast<GridObjectVehicle>(BuilderItemLoader::LoadGridObject(id, BuilderItemLoader::TRAINS_FOLDER));
        vehicle->SetBoard(m_Board);
        vehicle->ForceInit();
        vehicle->InitializeTrain(id);
        vehicle->Owner()->SetPosition({float(column), 0.1f, float(row)});
        vehicle->Owner()->SetAngles({0, 90, 0});
        vehicle->LoadToGrid(true, true);
        return Cast<Engine>(vehicle->Train());
    }
    void Go() { m_Board->GetTrainController()->SetTargetSpeed(TrainController::GO_SPEED); }
    // A straight line from the left edge to the right one, but for what stands there already.
    void LayStraight(int row)
    {
        for (int column = 0; column < 9; ++column)
            if (!m_Board->GetGridHandler()->GetGridObjectAtWorldPosition({float(column), 0, float(row)}))
                Put("StraightHorizontal", column, row);
    }
    void TakeAway(Ref<GridObject> piece) { piece->StartDeletionProcess(true, false); }

    static Ref<TrackPieceComponent> TrackOf(Ref<GridObject> piece) { return piece->GetGridComponent<TrackPieceComponent>(); }
    static int BumpersOf(Ref<GridObject> piece) { return int(TrackOf(piece)->Bumpers().size()); }

    Ref<BuilderMode> m_Board;
};
}
