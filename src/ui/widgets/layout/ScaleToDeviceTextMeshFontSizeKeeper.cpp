/*
 * Finds where a text or its box belongs on a shape of screen, for ScaleToDevice::ResizeText.
 */
#include "ui/widgets/layout/ScaleToDeviceTextMeshFontSizeKeeper.h"

namespace game
{
ENGINE_FIELDS(ScaleToDeviceTextMeshFontSizeKeeper, FontSize, m_deviceSpecificTransforms, m_deviceSpecificColliderTransforms)

std::optional<ScaleToDeviceTextMeshFontSizeKeeper::sTransform> ScaleToDeviceTextMeshFontSizeKeeper::Find(const Transforms& transforms,
                                                                                                         ScaleToDevice::eScreenRatio ratio)
{
    auto found = transforms.find(ratio);
    // Only iPhone_X has a substitute; a missing iPad_4_3 gives nothing, even if other shapes have
    // entries.
    if (found == transforms.end() && ratio == ScaleToDevice::eScreenRatio::iPhone_X)
        found = transforms.find(ScaleToDevice::eScreenRatio::iPhone_16_9);
    return found == transforms.end() ? std::nullopt : std::optional(found->second);
}
}
