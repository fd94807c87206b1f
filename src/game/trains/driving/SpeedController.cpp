#include "game/trains/driving/SpeedController.h"

#include "game/trains/driving/BasicTrain.h"

namespace game
{
ENGINE_FIELDS(SpeedController)

void SpeedController::MoveDrivers(const std::vector<Ref<BasicTrain>>& trains, float distance)
{
    for (std::size_t i = 0; i < trains.size(); ++i)
        if (const Ref<BasicTrain> train = trains[i]; train && train->IsDriver())
            train->CurrentState() == eTrainState::ACTION ? train->MoveWithLastCorrectSpeed() : train->MoveBy(distance);
}
}
