/*
 * Compares the shape drawn for with that of the screen, then shifts the object along its anchor's
 * direction and multiplies its local scale, once on creation.
 */
#include "ui/widgets/layout/ScaleToResolution.h"

#include "engine/render/Screen.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(ScaleToResolution, m_DefaultSize, m_Anchor, m_ScaleType, m_CameraToUse)

void ScaleToResolution::OnCreate()
{
    const float x = m_DefaultSize.x / float(Screen::Width()), y = m_DefaultSize.y / Screen::HEIGHT;
    // The larger quotient is taken, so it is never below 1: 4:3 on a 16:9 screen gives 1.33, and
    // so does the reverse.
    const float ratio = std::max(x / y, y / x);
    if (!m_CameraToUse)
        m_CameraToUse = CameraManager::Instance()->GUICamera();
    const float way = (m_CameraToUse->IsOrthographic() ? m_CameraToUse->HalfHeight() : 1) * (ratio - 1);
    // Indexed by eAnchorPos, so both must keep the same order.
    constexpr Vector3 DIRECTIONS[] = {{0, 0, 0}, {1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}};
    Owner()->SetLocalPosition(Owner()->LocalPosition() + DIRECTIONS[int(m_Anchor)] * way);

    const bool hasWidth = m_ScaleType != eScaleType::HEIGHT_ONLY, hasHeight = m_ScaleType != eScaleType::WIDTH_ONLY;
    Owner()->SetLocalScale(Owner()->LocalScale() * Vector3{hasWidth ? ratio : 1, hasHeight ? ratio : 1, 1});
}
}
