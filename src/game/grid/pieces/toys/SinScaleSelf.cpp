/*
 * Scales the object along a sine wave, always from its first scale, so errors do not add up.
 */
#include "game/grid/pieces/toys/SinScaleSelf.h"

#include "core/time/PauseManager.h"

#include <numbers>

namespace game
{
ENGINE_FIELDS(SinScaleSelf, m_Speed, m_MinScale, m_MaxScale, m_DoScale)

void SinScaleSelf::OnFrame()
{
    constexpr float FULL_TURN = 2 * std::numbers::pi_v<float>;
    if (!m_DoScale || PauseManager::IsPaused())
        return;
    m_Angle += m_Speed * FrameTime();
    if (m_Angle > FULL_TURN)
        m_Angle -= FULL_TURN;
    // The wave's negative half is clamped to 0, which gives the rest at the smallest size.
    const float size = m_MinScale + (m_MaxScale - m_MinScale) * std::clamp(std::sin(m_Angle), 0.0f, 1.0f);
    Owner()->SetLocalScale(m_InitialLocalScale * size);
}
}
