#pragma once

#include "ui/widgets/layout/ScaleToDevice.h"
#include "ui/widgets/lists/ScrollItemController.h"

namespace game
{
// Its entries stand closer together on some screens.
class ScaledToDeviceScrollItemController : public ScrollItemController
{
    ENGINE_CLASS(ScaledToDeviceScrollItemController, ScrollItemController)

public:
    // Screens wider than those of the table count as 16:9.
    float FixedPadding() const override;
    void SetFixedPadding(float padding) override { m_FixedPaddings[ScaleToDevice::ScreenRatio()] = padding; }

private:
    std::map<ScaleToDevice::eScreenRatio, float> m_FixedPaddings;
};
}
