/*
 * Picks the padding stored for the present screen ratio, else the one for iPhone_16_9, or 0 when
 * the table has neither.
 */
#include "ui/widgets/lists/ScaledToDeviceScrollItemController.h"

namespace game
{
ENGINE_FIELDS(ScaledToDeviceScrollItemController, m_FixedPaddings)

float ScaledToDeviceScrollItemController::FixedPadding() const
{
    auto found = m_FixedPaddings.find(ScaleToDevice::ScreenRatio());
    if (found == m_FixedPaddings.end())
        found = m_FixedPaddings.find(ScaleToDevice::eScreenRatio::iPhone_16_9);
    return found == m_FixedPaddings.end() ? 0 : found->second;
}
}
