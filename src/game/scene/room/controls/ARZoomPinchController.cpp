#include "game/scene/room/controls/ARZoomPinchController.h"

#include "core/time/PauseManager.h"
#include "engine/ar/ToyRoomView.h"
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

bool ARZoomPinchController::OnTouchBegan(const TouchEvent& event)
{
    m_Began = event.m_Position;
    return m_IsTouched = true;
}

void ARZoomPinchController::OnTouchEnded(const TouchEvent& event)
{
    m_IsTouched = false;
    if (event.m_Phase == eTouchPhase::ENDED && Vector2::Distance(event.m_Position, m_Began) < ToyRoomView::TREMBLE)
        m_ARUIController->OnScreenTap(event.m_Position);
}

void ARZoomPinchController::OnFrame()
{
    if (m_IsTouched && m_Collider->IsEnabled() && !PauseManager::IsPaused())
        m_ARUIController->OnScreenTouch();
}
}
