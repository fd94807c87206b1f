#include "game/trains/driving/Wagon.h"

#include "core/extensions/TypeSafeEnum.h"
#include "engine/tween/Motions.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/looks/TrainBuilder.h"

namespace game
{
ENGINE_FIELDS(Wagon, m_WagonId)

void Wagon::SetTrainId(const std::string& trainId)
{
    m_WagonId = CastedImplicitOperator<eWagonId>(trainId);
    Super::SetTrainId(trainId);
}

void Wagon::OnDestroy()
{
    m_OnGone.Raise(this);
    if (const Ref<TrainController> controller = GetController())
    {
        controller->RemoveTrain(this);
        controller->RemoveTrainOnGrid(this);
    }
    Super::OnDestroy();
}

bool Wagon::MoveBy(float distance)
{
    if (!IsDriver() || m_NbEngines > 0)
        return Super::MoveBy(distance);
    // Nobody pulls them out of a stunt, or down from the air.
    const Convoy cars = GetAllTrains();
    if (const auto hanging = std::ranges::find(cars, eTrainState::ACTION, &BasicTrain::CurrentState); hanging != cars.end())
        (*hanging)->CrashTrain();
    return false;
}

// It has turned already, but it is seen to swing around.
void Wagon::Instant180()
{
    constexpr float DURATION = 0.2f;
    Super::Instant180();
    const Ref<SceneObject> body = m_TrainBuilder ? m_TrainBuilder->Owner() : nullptr;
    if (!body)
        return;
    body->TurnAround(body->Position(), body->Up(), 180);
    // To its place, and not by half a turn: it may still swing from the last one.
    TurnTo(body, {}, DURATION);
}
}
