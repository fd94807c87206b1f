/*
 * Lines up children along one axis and fits them to the group across it. For each axis
 * CalculateLayout first gathers what they want into m_Sizes; SetLayout relies on that, as
 * SetAlongRow shares out the room by those sums. Both take a child's sizes from SizesOf, so that
 * the sums and the shares agree.
 */
#include "engine/canvas/RowLayoutGroup.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(RowLayoutGroup, m_Spacing, m_ControlsWidth, m_ControlsHeight, m_ExpandsWidth, m_ExpandsHeight)
ENGINE_FIELDS(HorizontalLayoutGroup)
ENGINE_FIELDS(VerticalLayoutGroup)

void RowLayoutGroup::SetChildControl(bool ofWidth, bool ofHeight)
{
    Change(m_ControlsWidth, ofWidth);
    Change(m_ControlsHeight, ofHeight);
}

void RowLayoutGroup::SetChildExpand(bool inWidth, bool inHeight)
{
    Change(m_ExpandsWidth, inWidth);
    Change(m_ExpandsHeight, inHeight);
}

sLayoutSizes RowLayoutGroup::SizesOf(const RectTransform& child, eAxis axis) const
{
    const float now = Part(child.Size(), axis);
    // A child whose size is its own can neither shrink nor grow, so its smallest and preferred
    // sizes are both what it has now.
    sLayoutSizes sizes = Controls(axis) ? CanvasLayout::SizesOf(*child.Owner(), axis) : sLayoutSizes{now, now, 0};
    if (Expands(axis))
        sizes.m_Flexible = std::max(sizes.m_Flexible, 1.0f);
    return sizes;
}

void RowLayoutGroup::CalculateLayout(eAxis axis)
{
    const bool isAlongRow = axis == RowAxis();
    sLayoutSizes all{0, 0, 0};
    const std::vector<Ref<RectTransform>> children = Children();
    for (const Ref<RectTransform>& child : children)
    {
        const sLayoutSizes sizes = SizesOf(*child, axis);
        const auto add = [&](float& sum, float size) { sum = isAlongRow ? sum + size : std::max(sum, size); };
        add(all.m_Min, sizes.m_Min);
        add(all.m_Preferred, sizes.m_Preferred);
        add(all.m_Flexible, sizes.m_Flexible);
    }
    // Three children with a spacing of 10 have 20 between them. Without children the count less
    // one would wrap around, hence the check.
    const float around = m_Padding.Sum(axis) + (isAlongRow && !children.empty() ? m_Spacing * float(children.size() - 1) : 0);
    m_Sizes[int(axis)] = {all.m_Min + around, all.m_Preferred + around, all.m_Flexible};
}

void RowLayoutGroup::SetLayout(eAxis axis)
{
    if (axis == RowAxis())
        SetAlongRow(axis);
    else
        SetAcross(axis);
}

void RowLayoutGroup::SetAlongRow(eAxis axis)
{
    const sLayoutSizes all = m_Sizes[int(axis)];
    const float room = Part(GetRectTransform()->Size(), axis);
    // Between their smallest sizes and the preferred ones, children shrink alike. What is left over is shared.
    const float shrink = all.m_Preferred > all.m_Min ? std::clamp((room - all.m_Min) / (all.m_Preferred - all.m_Min), 0.0f, 1.0f) : 0;
    // With 260 of room, 200 preferred and 3 flexible in all, a share is 20, and a child with 2 of
    // them gets 40 more.
    const float share = room > all.m_Preferred && all.m_Flexible > 0 ? (room - all.m_Preferred) / all.m_Flexible : 0;
    const bool isUpward = axis == eAxis::VERTICAL;
    const float length = all.m_Preferred - m_Padding.Sum(axis);
    // Without shares the row is no longer than preferred, and no shorter than its smallest size,
    // even if it then sticks out.
    const float used = share > 0 ? room - m_Padding.Sum(axis) : std::min(length, std::max(room, all.m_Min) - m_Padding.Sum(axis));
    // Heights count from the bottom, so a column starts at its upper end and goes down.
    float at = Begin(axis, used) + (isUpward ? used : 0);
    for (const Ref<RectTransform>& child : Children())
    {
        const sLayoutSizes sizes = SizesOf(*child, axis);
        const float size = Lerp(sizes.m_Min, sizes.m_Preferred, shrink) + sizes.m_Flexible * share;
        // The first is the topmost.
        Place(*child, axis, isUpward ? at - size : at, size, size);
        at += isUpward ? -size - m_Spacing : size + m_Spacing;
    }
}

void RowLayoutGroup::SetAcross(eAxis axis)
{
    const float room = Part(GetRectTransform()->Size(), axis) - m_Padding.Sum(axis);
    for (const Ref<RectTransform>& child : Children())
    {
        const sLayoutSizes sizes = SizesOf(*child, axis);
        // A flexible child fills the room. Another one takes what there is within its limits: 50
        // of room between 20 and 80 gives 50.
        const float size = sizes.m_Flexible > 0 ? std::max(room, sizes.m_Min) : std::clamp(room, sizes.m_Min, sizes.m_Preferred);
        Place(*child, axis, Begin(axis, size), size, size);
    }
}

// One whose size is its own lies in its room as the others lie in the group.
void RowLayoutGroup::Place(RectTransform& child, eAxis axis, float begin, float room, float size) const
{
    if (!Controls(axis))
    {
        size = Part(child.Size(), axis);
        // A child of 60 in a room of 100 moves by 20 at an alignment of 0.5.
        begin += (room - size) * Part(AnchorPoint(m_ChildAlignment), axis);
    }
    child.SetFromCorner(axis, begin, size);
}
}
