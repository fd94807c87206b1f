/*
 * Gathers the children that a group has to place, and works out where a row of them begins.
 */
#include "engine/canvas/LayoutGroup.h"

#include "engine/canvas/LayoutElement.h"

namespace engine
{
ENGINE_FIELDS(LayoutGroup, m_Padding, m_ChildAlignment)

std::vector<Ref<RectTransform>> LayoutGroup::Children() const
{
    std::vector<Ref<RectTransform>> children;
    for (std::size_t i = 0; i < Owner()->ChildCount(); ++i)
    {
        const Ref<SceneObject> child = Owner()->Child(i);
        const Ref<RectTransform> rect = child->Get<RectTransform>();
        const Ref<LayoutElement> element = child->Get<LayoutElement>();
        if (rect && child->IsActive() && !(element && element->IsEnabled() && element->IsIgnored()))
            children.push_back(rect);
    }
    return children;
}

float LayoutGroup::Begin(eAxis axis, float length) const
{
    const float room = Part(GetRectTransform()->Size(), axis) - m_Padding.Sum(axis);
    // With 100 of room and a row of 60, 40 is left over; an alignment of 0.5 puts 20 of it before
    // the row, after the padding.
    return m_Padding.Before(axis) + (room - length) * Part(AnchorPoint(m_ChildAlignment), axis);
}
}
