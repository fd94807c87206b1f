/*
 * Tells its owner in each frame that a finger rests on the screen.
 */
#include "game/scene/room/controls/ARZoomPinchController.h"

#include "core/time/PauseManager.h"
#include "game/scene/room/ARUIController.h"

namespace game
{
ENGINE_FIELDS(ARZoomPinchController, m_Collider)

void ARZoomPinchController::Init(Ref<ARUIController> owner)
{
    m_ARUIController = owner;
    m_TouchComponent.GetTouchHandler().m_HandleMultipleTouch = true;
    m_TouchComponent.RegisterTouchComponent(eTouchPriority::LOWEST);
    Deactivate();
}

void ARZoomPinchController::OnFrame()
{
    // Deactivate leaves m_IsTouched as it is, so the collider is asked as well.
    if (m_IsTouched && m_Collider->IsEnabled() && !PauseManager::IsPaused())
        m_ARUIController->OnScreenTouch();
}
}
