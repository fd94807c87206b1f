/*
 * Waits for one completed layout after each enabling, then disables the chosen kinds of layout
 * components. Nothing here enables them again.
 */
#include "ui/toolkit/LayoutFinalizer.h"

#include "engine/canvas/Fitters.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/LayoutGroup.h"

namespace game
{
ENGINE_FIELDS(LayoutFinalizer, m_ComponentsMask, m_IncludeChildren, m_IncludeSelf)

void LayoutFinalizer::OnEnable()
{
    Super::OnEnable();
    Owner()->GetOrAdd<CanvasElementEvents>()->LayoutCompleted.AddOnce(this, &LayoutFinalizer::FinalizeLayout);
}

void LayoutFinalizer::OnDisable()
{
    // Takes back the wait if no layout has come since.
    if (const auto events = Get<CanvasElementEvents>())
        events->LayoutCompleted.Remove(this, &LayoutFinalizer::FinalizeLayout);
    Super::OnDisable();
}

// The mask is a sum of bits: 20 is 4 + 16, so size fitters and layout groups go off and the rest
// stay. With neither children nor self included, nothing is switched off.
template <class T>
void LayoutFinalizer::SwitchOff(eComponentMask kind) const
{
    if (!(int(m_ComponentsMask) & int(kind)))
        return;
    for (const Ref<T>& component : m_IncludeChildren ? Owner()->GetAllBelow<T>(true) : Owner()->GetAll<T>())
        if (m_IncludeSelf || component->Owner() != Owner())
            component->SetEnabled(false);
}

void LayoutFinalizer::FinalizeLayout()
{
    SwitchOff<AspectRatioFitter>(eComponentMask::ASPECT_RATIO_FITTER);
    SwitchOff<ContentSizeFitter>(eComponentMask::CONTENT_SIZE_FITTER);
    SwitchOff<LayoutElement>(eComponentMask::LAYOUT_ELEMENT);
    SwitchOff<LayoutGroup>(eComponentMask::LAYOUT_GROUP);
}
}
