/*
 * Follows the global glow each late frame: 0.5 at strength 2 gives intensity 1, and at 0 the light
 * goes off.
 */
#include "game/trains/looks/HeadLamp.h"

#include "engine/render/Material.h"

namespace game
{
ENGINE_FIELDS(HeadLamp, m_Light, m_Strength)

void HeadLamp::OnLateFrame()
{
    const float glow = Material::GetGlobalNumber("_GlowIntensity");
    m_Light->SetIntensity(glow * m_Strength);
    m_Light->SetEnabled(glow > 0);
}
}
