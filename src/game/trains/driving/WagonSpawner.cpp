/*
 * Builds a wagon from the one template that all wagons share and hands back its train part. The
 * template is loaded first, then placed, then tied to its board, and only then given its identity
 * by name.
 */
#include "game/trains/driving/WagonSpawner.h"

#include "game/catalogue/tables/TrainData.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"

namespace game
{
Ref<BasicTrain> WagonSpawner::CreateWagon(Ref<Board> layout, const std::string& wagonId, Vector3 position, Vector3 angles)
{
    using Global::TrainData;
    const auto vehicle = Cast<GridObjectVehicle>(BuilderItemLoader::LoadGridObject(TrainData::BASE_WAGON_NAME, TrainData::BASE_WAGON_PATH));
    // The result is empty when nothing was loaded or when what was loaded is no GridObjectVehicle.
    if (!vehicle)
        throw std::runtime_error("There is no template for wagons");
    vehicle->Owner()->SetPosition(position);
    vehicle->Owner()->SetAngles(angles);
    vehicle->SetBoard(layout);
    vehicle->InitializeTrain(wagonId);
    return vehicle->Train();
}
}
