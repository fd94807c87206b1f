/*
 * Sorts the screen and each entry's screen size into the nearest of four shapes, and gives the
 * object the local position and scale of the first entry that matches; without one it stays as it
 * is.
 */
#include "ui/widgets/layout/TransformToRatio.h"

#include "engine/render/Screen.h"

namespace game
{
ENGINE_FIELDS(TransformToRatio, m_RatioTransforms)

TransformToRatio::eScreenRatio TransformToRatio::GetClosestScreenRatio(int width, int height)
{
    // In the order of eScreenRatio, because the index found is cast to it. A 1024 by 768 screen
    // gives index 3, iPad_4_3.
    constexpr float RATIOS[] = {16.0f / 9, 1.6f, 1.5f, 4.0f / 3};
    const auto closest = std::ranges::min_element(RATIOS, {}, [&](float ratio) { return std::abs(float(width) / float(height) - ratio); });
    return eScreenRatio(closest - RATIOS);
}

void TransformToRatio::OnCreate()
{
    const eScreenRatio present = GetClosestScreenRatio(Screen::Width(), Screen::HEIGHT);
    const auto found =
        std::ranges::find_if(m_RatioTransforms, [&](const sRatioValues& values)
                             { return GetClosestScreenRatio(int(values.m_ScreenSize.x), int(values.m_ScreenSize.y)) == present; });
    if (found == m_RatioTransforms.end())
        return;
    Owner()->SetLocalPosition(found->m_LocalPosition);
    Owner()->SetLocalScale(found->m_LocalScale);
}
}
