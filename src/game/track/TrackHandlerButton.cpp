#include "game/track/TrackHandlerButton.h"

#include "core/touch/TouchManager.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
ENGINE_FIELDS(TrackHandlerButton, m_Renderer, m_EnabledMaterial, m_DisabledMaterial)

// Before the board below it, also while a thumb rests on the glass.
void TrackHandlerButton::OnCreate()
{
    m_TouchComponent.GetTouchHandler().m_HandleMultipleTouch = true;
    m_TouchComponent.RegisterTouchComponent(eTouchPriority::MEDIUM);
}

void TrackHandlerButton::OnDestroy()
{
    m_TouchComponent.UnregisterTouchComponent();
    m_OnButtonTaped = nullptr;
}

void TrackHandlerButton::SetButtonState(bool isEnabled)
{
    m_Renderer->SetSharedMaterial(isEnabled ? m_EnabledMaterial : m_DisabledMaterial);
}

// The finger means the car that is seen before it.
bool TrackHandlerButton::IsBehindCar(const TouchEvent& event) const
{
    const std::vector<sTouchHit>& hits = TouchManager::Instance()->GetRaycastHitsList(event.m_Finger);
    const auto own = std::ranges::find(hits, Owner(), &sTouchHit::m_ColliderTransform);
    const auto isCarBefore = [&](const sTouchHit& hit)
    {
        const Ref<GridObject> piece = hit.m_ColliderTransform ? hit.m_ColliderTransform->GetAbove<GridObject>() : nullptr;
        return piece && piece->IsCar() && piece->SeenAt(event.m_Position) < own->m_Distance;
    };
    return own != hits.end() && std::ranges::any_of(hits, isCarBefore);
}

bool TrackHandlerButton::OnTouchBegan(const TouchEvent& event)
{
    // Beside a finger on a piece it may begin a pinch.
    if (IsBehindCar(event) || PieceInHand::FindHeld())
        return false;
    if (m_OnButtonTaped)
        m_OnButtonTaped(this);
    return true;
}
}
