/*
 * Turns its object by a fixed angle per physics step, except during a pause.
 */
#include "game/trains/looks/ZRotate.h"

#include "core/time/PauseManager.h"

namespace game
{
ENGINE_FIELDS(ZRotate, m_Speed)

void ZRotate::OnPhysicsStep()
{
    if (!PauseManager::IsPaused())
        Owner()->Turn({0, 0, m_Speed});
}
}
