/*
 * Shows the room's brightness as the level in a tube: the marker moves between two anchors, and
 * the fill's upper edge follows it.
 */
#include "game/scene/room/controls/ARCoreLightUI.h"

#include "engine/ar/Surroundings.h"

namespace game
{
ENGINE_FIELDS(ARCoreLightUI, m_FrameRenderer, m_FillRenderer, m_TopAnchor, m_BottomAnchor, m_ActiveAnchor)

void ARCoreLightUI::OnCreate() { m_FillRenderer->OwnMaterial()->SetNumber("_PositionBottom", m_BottomAnchor->Position().y); }

void ARCoreLightUI::OnFrame()
{
    // A brightness of 0.3 gives 0.3 / 0.6 = 0.5, half the tube; 0.6 or more gives 1.
    const float level = Clamp01(Surroundings::Brightness() / MIN_LIGHT_RATIO);
    const Vector3 mark = m_ActiveAnchor->Position();
    const float height = Lerp(m_BottomAnchor->Position().y, m_TopAnchor->Position().y, level);
    m_ActiveAnchor->SetPosition({mark.x, height, mark.z});
    m_FillRenderer->OwnMaterial()->SetNumber("_PositionTop", height);
    m_FrameRenderer->OwnMaterial()->SetNumber("_UseOriginal", level < 1 ? 1 : 0);
}
}
