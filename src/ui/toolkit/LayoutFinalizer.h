#pragma once

#include "ui/toolkit/CanvasElementEvents.h"

namespace game
{
// Switches layout components off once they have done their work, so that things can be moved by hand.
class LayoutFinalizer : public CanvasBehaviour
{
    ENGINE_CLASS(LayoutFinalizer, CanvasBehaviour)

public:
    enum class eComponentMask
    {
        ASPECT_RATIO_FITTER = 1,
        CANVAS_SCALAR = 2,
        CONTENT_SIZE_FITTER = 4,
        LAYOUT_ELEMENT = 8,
        LAYOUT_GROUP = 16,
        DEFAULT = 0x7FFFFFFF,
    };

    void FinalizeLayout();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    template <class T>
    void SwitchOff(eComponentMask kind) const;

    eComponentMask m_ComponentsMask = eComponentMask::DEFAULT;
    // Those of all below its object, and its own.
    bool m_IncludeChildren = false, m_IncludeSelf = true;
};
}
