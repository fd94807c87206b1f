#pragma once

#include "ui/widgets/layout/ScaleToDevice.h"

namespace game
{
// Knows how large a text is, and where it and its box stand on each shape of screen, for a ScaleToDevice above it.
class ScaleToDeviceTextMeshFontSizeKeeper : public Component
{
    ENGINE_CLASS(ScaleToDeviceTextMeshFontSizeKeeper, Component)

public:
    struct sTransform
    {
        Vector3 position, rotation, scale{1, 1, 1};
        ENGINE_RECORD(position, rotation, scale)
    };

    // Before it is scaled.
    int FontSize = 0;
    // Of the text; of its box, whose centre is the position and whose size the scale. Wide screens without an entry take that of
    // 16:9; without that one either, text and box stay as they were placed.
    std::optional<sTransform> GetTransform(ScaleToDevice::eScreenRatio ratio) const { return Find(m_deviceSpecificTransforms, ratio); }
    std::optional<sTransform> GetBoxColliderTransform(ScaleToDevice::eScreenRatio ratio) const
    {
        return Find(m_deviceSpecificColliderTransforms, ratio);
    }

private:
    using Transforms = std::map<ScaleToDevice::eScreenRatio, sTransform>;
    static std::optional<sTransform> Find(const Transforms& transforms, ScaleToDevice::eScreenRatio ratio);

    Transforms m_deviceSpecificTransforms, m_deviceSpecificColliderTransforms;
};
}
