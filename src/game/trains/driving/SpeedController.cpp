#include "game/trains/driving/SpeedController.h"

#include "game/trains/driving/BasicTrain.h"

namespace game
{
ENGINE_FIELDS(SpeedController)

namespace
{
// Up to the next one before it. A loose wagon comes along, unless all stop. In the air nobody can wait.
float RoomBefore(const BasicTrain& engine, const std::vector<Ref<BasicTrain>>& trains, bool areAllStopping)
{
    constexpr float GAP = 0.35f;
    float room = std::numeric_limits<float>::infinity();
    if (engine.CurrentActionType() == eActionType::JUMP)
        return room;
    for (const Ref<BasicTrain>& other : trains)
    {
        if (!other || &*other->GetFrontTrain() == &engine || !(areAllStopping || other->HasEngines()))
            continue;
        const float distance = engine.DistanceBehind(*other).value_or(0);
        if (distance > 0)
            room = std::min(room, distance - (engine.Length() + other->Length()) / 2 - GAP);
    }
    return room;
}
}

// Nobody stops in the middle of a stunt, unless the way is taken: there he could neither be coupled nor turn back.
void SpeedController::MoveDrivers(const std::vector<Ref<BasicTrain>>& trains, float distance)
{
    for (std::size_t i = 0; i < trains.size(); ++i)
        if (const Ref<BasicTrain> train = trains[i]; train && train->IsDriver())
            train->CurrentState() == eTrainState::ACTION ? train->MoveWithLastCorrectSpeed(RoomBefore(*train, trains, distance <= 0))
                                                         : train->MoveBy(distance);
}
}
