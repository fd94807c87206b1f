/*
 * Picks the entry whose width over height is nearest to the camera's aspect, sets its scale and
 * adds its offset to the world position.
 */
#include "ui/widgets/layout/ScaleToAspectRatio.h"

#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(ScaleToAspectRatio, m_AutoInit, m_ScaleInfo, m_Camera)

void ScaleToAspectRatio::OnStart()
{
    if (m_AutoInit)
        Init();
}

void ScaleToAspectRatio::Init()
{
    if (m_ScaleInfo.empty() || (!m_Camera && CameraManager::IsInstanceNull()))
        return;
    if (!m_Camera)
        m_Camera = CameraManager::Instance()->MainCamera();
    // An aspect of 1.6 is 0.27 from 4:3 but 0.18 from 16:9, so 16:9 wins; on a tie the earlier
    // entry does.
    const auto best = std::ranges::min_element(m_ScaleInfo, {}, [&](const ScaleInfo& info)
                                               { return std::abs(info.ScreenSize.x / info.ScreenSize.y - m_Camera->Aspect()); });
    Owner()->SetLocalScale({best->Scale, best->Scale, 1});
    Owner()->SetPosition(Owner()->Position() + best->PositionOffset);
}
}
