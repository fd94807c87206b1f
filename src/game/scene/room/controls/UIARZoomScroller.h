#pragma once

#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
class ARUIController;
class ToggleButtonGroup;
class UISlider;

// How large the layout stands on the table: three sizes, or any between them.
class UIARZoomScroller : public UIPanel
{
    ENGINE_CLASS(UIARZoomScroller, UIPanel)

public:
    void Init(Ref<ARUIController> owner);
    // The smallest.
    void ResetGridScale();
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

private:
    // Either may be missing.
    Ref<UISlider> m_Slider;
    Ref<ToggleButtonGroup> m_ToggleButtonGroup;

    Ref<ARUIController> m_ARUIController;
};
}
