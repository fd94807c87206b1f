/*
 * In each frame without a pause, draws the shown ratio towards its target and writes it to both
 * texts and the bar.
 */
#include "game/menu/launch/LoadingBar.h"

#include "core/time/PauseManager.h"
#include "engine/base/Smooth.h"

namespace game
{
ENGINE_FIELDS(LoadingBar, m_MeshRenderer, m_Text, m_TextShadow)

void LoadingBar::OnFrame()
{
    if (PauseManager::IsPaused())
        return;
    m_CurrentRatio = SmoothDamp(m_CurrentRatio, m_TargetRatio, m_Velocity, FrameTime(), FrameTime());
    // Rounded to the nearest whole, so 0.996 already reads as 100.
    const std::string percent = std::to_string(std::lround(m_CurrentRatio * 100)) + " %";
    m_Text->SetText(percent);
    m_TextShadow->SetText(percent);
    m_MeshRenderer->OwnMaterial()->SetNumber("_Progress", m_CurrentRatio);
}
}
