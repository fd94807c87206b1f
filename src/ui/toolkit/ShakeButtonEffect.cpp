/*
 * Moves its object around a resting place, by a cosine sideways and a sine upwards. Selecting the
 * button notes that place and starts the movement, OnFrame carries it on, and deselecting or
 * disabling puts the object back.
 */
#include "ui/toolkit/ShakeButtonEffect.h"

#include <cmath>
#include <numbers>

namespace game
{
ENGINE_FIELDS(ShakeButtonEffect, m_HorizontalShakeDistance, m_HorizontalShakeMultiplier, m_VerticalShakeDistance, m_VerticalShakeMultiplier)

void ShakeButtonEffect::OnCreate()
{
    Super::OnCreate();
    SetEnabled(false);
}

void ShakeButtonEffect::OnDisable()
{
    Super::OnDisable();
    Shake(false);
}

void ShakeButtonEffect::Shake(bool isEnabled)
{
    // A second start must not get through: it would take a shaken position for the resting place.
    if (std::exchange(m_ShakeEnabled, isEnabled) == isEnabled)
        return;
    if (isEnabled)
    {
        m_InitialPosition = Owner()->LocalPosition();
        return;
    }
    m_HorizontalShakeTimer = m_VerticalShakeTimer = 0;
    Owner()->SetLocalPosition(m_InitialPosition);
}

void ShakeButtonEffect::OnFrame()
{
    if (!m_ShakeEnabled)
        return;
    constexpr float TURN = 2 * std::numbers::pi_v<float>;
    m_HorizontalShakeTimer += std::fmod(FrameTime() * m_HorizontalShakeMultiplier, TURN);
    m_VerticalShakeTimer += std::fmod(FrameTime() * m_VerticalShakeMultiplier, TURN);
    // The cosine begins near 1, so the movement starts about the full distance to the side.
    const Vector3 way{std::cos(m_HorizontalShakeTimer) * m_HorizontalShakeDistance,
                      std::sin(m_VerticalShakeTimer) * m_VerticalShakeDistance, 0};
    Owner()->SetLocalPosition(m_InitialPosition + way);
}
}
