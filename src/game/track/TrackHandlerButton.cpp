#include "game/track/TrackHandlerButton.h"

namespace game
{
ENGINE_FIELDS(TrackHandlerButton, m_Renderer, m_EnabledMaterial, m_DisabledMaterial)

// Before the board below it.
void TrackHandlerButton::OnCreate() { m_TouchComponent.RegisterTouchComponent(eTouchPriority::MEDIUM); }

void TrackHandlerButton::OnDestroy()
{
    m_TouchComponent.UnregisterTouchComponent();
    m_OnButtonTaped = nullptr;
}

void TrackHandlerButton::SetButtonState(bool isEnabled)
{
    m_Renderer->SetSharedMaterial(isEnabled ? m_EnabledMaterial : m_DisabledMaterial);
}

bool TrackHandlerButton::OnTouchBegan(const TouchEvent&)
{
    if (m_OnButtonTaped)
        m_OnButtonTaped(this);
    return true;
}
}
