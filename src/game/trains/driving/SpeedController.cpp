#include "game/trains/driving/SpeedController.h"

#include "game/trains/driving/BasicTrain.h"

namespace game
{
ENGINE_FIELDS(SpeedController)

namespace
{
// By whoever stands at the end of the stunt that it is in.
bool IsWayTaken(const BasicTrain& engine, const std::vector<Ref<BasicTrain>>& trains)
{
    constexpr float GAP = 0.25f;
    return std::ranges::any_of(trains,
                               [&](const Ref<BasicTrain>& other)
                               {
                                   if (!other || &*other->GetFrontTrain() == &engine)
                                       return false;
                                   const float distance = engine.DistanceBehind(*other).value_or(0);
                                   return distance > 0 && distance < (engine.Length() + other->Length()) / 2 + GAP;
                               });
}
}

// Nobody stops in the middle of a stunt, unless the way out is taken.
void SpeedController::MoveDrivers(const std::vector<Ref<BasicTrain>>& trains, float distance)
{
    for (std::size_t i = 0; i < trains.size(); ++i)
        if (const Ref<BasicTrain> train = trains[i]; train && train->IsDriver())
        {
            if (train->CurrentState() != eTrainState::ACTION)
                train->MoveBy(distance);
            else if (distance > 0 || train->CurrentActionType() == eActionType::JUMP || !IsWayTaken(*train, trains))
                train->MoveWithLastCorrectSpeed();
            else
                train->WaitInStunt();
        }
}
}
