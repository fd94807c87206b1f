/*
 * Places children in rows of equal cells, filled from the left and from the top down. Columns
 * decides how many stand side by side, and both the wanted sizes and the places follow from it.
 * Without a fixed count it reads the present width, so the width has to be set before heights are
 * calculated.
 */
#include "engine/canvas/GridLayoutGroup.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(GridLayoutGroup, m_CellSize, m_Spacing, m_Constraint, m_ConstraintCount)

namespace
{
// Cells that just fit are not pushed to the next row by a rounding error.
constexpr float TOLERANCE = 0.001f;

int RoundedUp(int number, int by) { return (number + by - 1) / by; }
}

void GridLayoutGroup::SetConstraint(eGridConstraint constraint, int count)
{
    Change(m_Constraint, constraint);
    Change(m_ConstraintCount, std::max(count, 1));
}

int GridLayoutGroup::Columns(int children) const
{
    if (m_Constraint == eGridConstraint::FIXED_COLUMN_COUNT)
        return std::max(m_ConstraintCount, 1);
    // Seven children in two rows need four columns.
    if (m_Constraint == eGridConstraint::FIXED_ROW_COUNT)
        return std::max(RoundedUp(children, std::max(m_ConstraintCount, 1)), 1);
    const float room = GetRectTransform()->Size().x - m_Padding.Sum(eAxis::HORIZONTAL);
    const float step = m_CellSize.x + m_Spacing.x;
    // The last cell needs no spacing after it, so one is added to the room: 320 wide with cells of
    // 100 and spacing of 10 gives 330 / 110 = 3.
    return step > 0 ? std::max(int((room + m_Spacing.x + TOLERANCE) / step), 1) : std::max(children, 1);
}

float GridLayoutGroup::Length(eAxis axis, int cells) const
{
    return float(cells) * (Part(m_CellSize, axis) + Part(m_Spacing, axis)) - (cells > 0 ? Part(m_Spacing, axis) : 0);
}

void GridLayoutGroup::CalculateLayout(eAxis axis)
{
    const int children = int(Children().size());
    const float around = m_Padding.Sum(axis);
    if (axis == eAxis::VERTICAL)
    {
        const float height = Length(axis, RoundedUp(children, Columns(children))) + around;
        m_Sizes[int(axis)] = {height, height, -1};
    }
    else if (m_Constraint == eGridConstraint::FLEXIBLE)
        // Nearly as wide as high.
        m_Sizes[int(axis)] = {Length(axis, 1) + around, Length(axis, int(std::ceil(std::sqrt(float(children))))) + around, -1};
    else
    {
        const float width = Length(axis, Columns(children)) + around;
        m_Sizes[int(axis)] = {width, width, -1};
    }
}

void GridLayoutGroup::SetLayout(eAxis axis)
{
    const std::vector<Ref<RectTransform>> children = Children();
    // Columns is at least 1, so dividing by it holds without children too.
    const int count = int(children.size()), columns = Columns(count), rows = RoundedUp(count, columns);
    const float length = Length(axis, axis == eAxis::HORIZONTAL ? std::min(columns, count) : rows);
    const float size = Part(m_CellSize, axis), step = size + Part(m_Spacing, axis);
    for (int i = 0; i < count; ++i)
    {
        const float begin = Begin(axis, length);
        // Rows count down from the upper end. With a length of 210, cells of 100 and steps of 110,
        // they start 110 and 0 above `begin`.
        const float at = axis == eAxis::HORIZONTAL ? begin + float(i % columns) * step : begin + length - size - float(i / columns) * step;
        children[std::size_t(i)]->SetFromCorner(axis, at, size);
    }
}
}
