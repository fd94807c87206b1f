/*
 * Turns a moved slider or a pressed size button into a ratio and passes it to the owner's
 * OnZoomSliderMoved. Init must come first, as it keeps the owner and listens to whichever of the
 * two is there.
 */
#include "game/scene/room/controls/UIARZoomScroller.h"

#include "game/scene/room/ARCameraWorldScale.h"
#include "game/scene/room/ARUIController.h"
#include "ui/widgets/buttons/ToggleButtonGroup.h"
#include "ui/widgets/buttons/UISlider.h"

namespace game
{
ENGINE_FIELDS(UIARZoomScroller, m_Slider, m_ToggleButtonGroup)

namespace
{
constexpr int MAX_ZOOM_BUTTON_ID = 0, MEDIUM_ZOOM_BUTTON_ID = 1, MIN_ZOOM_BUTTON_ID = 2;
const std::map<int, float> ZOOM_BUTTONS_TO_RATIOS_DICTIONARY{
    {MAX_ZOOM_BUTTON_ID, 0.6f}, {MEDIUM_ZOOM_BUTTON_ID, 0.2f}, {MIN_ZOOM_BUTTON_ID, ARCameraWorldScale::SMALLEST_PRESET}};
}

void UIARZoomScroller::Init(Ref<ARUIController> owner)
{
    m_ARUIController = owner;
    if (m_ToggleButtonGroup)
        m_ToggleButtonGroup->RegisterObserver(this);
    if (m_Slider)
        m_Slider->RegisterObserver(this);
}

void UIARZoomScroller::ResetGridScale()
{
    if (m_ToggleButtonGroup)
        m_ToggleButtonGroup->SetActiveButton(MIN_ZOOM_BUTTON_ID);
    // Told directly, so the reset also works without buttons.
    m_ARUIController->OnZoomSliderMoved(ARCameraWorldScale::SMALLEST_PRESET);
}

void UIARZoomScroller::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    if (m_Slider && Cast<UISlider>(subject))
        return m_ARUIController->OnZoomSliderMoved(m_Slider->Ratio());
    // Button 1 gives 0.2, for example; a number that isn't in the table changes nothing.
    const auto preset = ZOOM_BUTTONS_TO_RATIOS_DICTIONARY.find(arguments.Get(-1));
    if (preset != ZOOM_BUTTONS_TO_RATIOS_DICTIONARY.end())
        m_ARUIController->OnZoomSliderMoved(preset->second);
}
}
