/*
 * Each frame passes the train's speed, times seven, to the cape's material: a speed of 2 becomes
 * 14. While paused or with the cape hidden, the last value stays.
 */
#include "game/trains/looks/CapeController.h"

#include "core/time/PauseManager.h"
#include "game/trains/driving/BasicTrain.h"

namespace game
{
ENGINE_FIELDS(CapeController, m_CapRenderer, m_Train)

void CapeController::OnFrame()
{
    if (!PauseManager::IsPaused() && m_CapRenderer && m_CapRenderer->Owner()->IsActiveSelf())
        m_CapRenderer->OwnMaterial()->SetNumber("_Speed", m_Train->CurrentSpeed() * SPEED_AMPLIFICATION);
}
}
