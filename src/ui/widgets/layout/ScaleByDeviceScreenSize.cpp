/*
 * Multiplies the scale of its object by a ratio chosen for the screen size, at creation or at the
 * start; without a fitting entry the scale stays.
 */
#include "ui/widgets/layout/ScaleByDeviceScreenSize.h"

#include "device/HardwareManager.h"

namespace game
{
ENGINE_FIELDS(ScaleByDeviceScreenSize, m_ApplyOnAwake, m_ScreenSizeData)

void ScaleByDeviceScreenSize::OnCreate()
{
    if (m_ApplyOnAwake)
        UpdateScale();
}

void ScaleByDeviceScreenSize::OnStart()
{
    if (!m_ApplyOnAwake)
        UpdateScale();
}

void ScaleByDeviceScreenSize::UpdateScale()
{
    const float size = HardwareManager::Instance()->GetDeviceScreenSize();
    // Entries have to go from small to large: with 5 and 8, a screen of 6 takes the 8, and so does
    // one of exactly 5.
    const auto found = std::ranges::find_if(m_ScreenSizeData, [&](const auto& data) { return data.m_ScreenSizeLowerThan > size; });
    if (found != m_ScreenSizeData.end())
        Owner()->SetLocalScale(Owner()->LocalScale() * Vector3{found->m_ScaleRatio, found->m_ScaleRatio, 1});
}
}
