/*
 * Tests each car by itself, not just the driver, and only as it enters: a jump that begins inside
 * the zone goes unpunished.
 */
#include "game/trains/zones/JumpCollider.h"

namespace game
{
ENGINE_FIELDS(JumpCollider, m_JumpTrackEvent)

void JumpCollider::Initialize() { CallOnEachCar({m_JumpTrackEvent}, &JumpCollider::OnCarEntered); }

void JumpCollider::OnCarEntered(Ref<BasicTrain> car)
{
    if (car->CurrentState() == eTrainState::ACTION && car->CurrentActionType() == eActionType::JUMP)
        car->CrashTrain();
}
}
