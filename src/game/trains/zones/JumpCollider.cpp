#include "game/trains/zones/JumpCollider.h"

#include "game/trains/driving/BasicTrain.h"

namespace game
{
ENGINE_FIELDS(JumpCollider, m_JumpTrackEvent)

void JumpCollider::OnStart()
{
    m_JumpTrackEvent->Initialize(
        [](Ref<BasicTrain> train, Ref<TrackEvent>)
        {
            if (train->CurrentState() == eTrainState::ACTION && train->CurrentActionType() == eActionType::JUMP)
                train->CrashTrain();
        });
}
}
