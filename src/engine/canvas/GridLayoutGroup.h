#pragma once

#include "engine/canvas/LayoutGroup.h"

namespace engine
{
enum class eGridConstraint
{
    // As many columns as there is room for.
    FLEXIBLE,
    FIXED_COLUMN_COUNT,
    FIXED_ROW_COUNT,
};

// Places its children in cells of one size, row by row from the upper left.
class GridLayoutGroup : public LayoutGroup
{
    ENGINE_CLASS(GridLayoutGroup, LayoutGroup)

public:
    Vector2 CellSize() const { return m_CellSize; }
    void SetCellSize(Vector2 size) { Change(m_CellSize, size); }
    Vector2 Spacing() const { return m_Spacing; }
    void SetSpacing(Vector2 spacing) { Change(m_Spacing, spacing); }
    eGridConstraint Constraint() const { return m_Constraint; }
    int ConstraintCount() const { return m_ConstraintCount; }
    void SetConstraint(eGridConstraint constraint, int count = 1);

    void CalculateLayout(eAxis axis) override;
    void SetLayout(eAxis axis) override;

private:
    int Columns(int children) const;
    float Length(eAxis axis, int cells) const;

    Vector2 m_CellSize{100, 100}, m_Spacing;
    eGridConstraint m_Constraint = eGridConstraint::FLEXIBLE;
    int m_ConstraintCount = 2;
};
}
