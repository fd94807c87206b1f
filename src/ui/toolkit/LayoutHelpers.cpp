/*
 * Fits layouts to the display: grid cells to a parent's width, an object's scale to the screen's
 * shape, and anchors to the safe area. The grid's first measures are kept, as later scaling counts
 * from them.
 */
#include "ui/toolkit/LayoutHelpers.h"

#include "engine/render/Screen.h"
#include "ui/cameras/ScreenSafeArea.h"

namespace game
{
ENGINE_FIELDS(GridLayoutGroupScaler, m_ParentRectTransform)
ENGINE_FIELDS(OrientationSpecificScaler, m_Orientation, m_Scale)
ENGINE_FIELDS(SafeAreaPadding)

void GridLayoutGroupScaler::OnEnable()
{
    const Ref<GridLayoutGroup> grid = Get<GridLayoutGroup>();
    if (!grid)
        return;
    // Zero stands for not yet noted, so a later enabling keeps the first values.
    if (m_InitialCellSize == Vector2())
        m_InitialCellSize = grid->CellSize();
    if (m_InitialSpacing == Vector2())
        m_InitialSpacing = grid->Spacing();
}

void GridLayoutGroupScaler::OnDisable()
{
    const Ref<GridLayoutGroup> grid = Get<GridLayoutGroup>();
    if (!grid)
        return;
    grid->SetCellSize(m_InitialCellSize);
    grid->SetSpacing(m_InitialSpacing);
}

void GridLayoutGroupScaler::UpdateCellSize()
{
    const Ref<GridLayoutGroup> grid = Get<GridLayoutGroup>();
    // Only a grid with a fixed number of columns has a count to divide the width by.
    if (!grid || !m_ParentRectTransform || grid->Constraint() != eGridConstraint::FIXED_COLUMN_COUNT || grid->ConstraintCount() < 1)
        return;
    const auto columns = float(grid->ConstraintCount());
    const float size = m_ParentRectTransform->Size().x / columns - grid->Spacing().x * columns / 2;
    grid->SetCellSize({size, size});
    // Cells grown from 100 to 150 turn a spacing of 10 into 15. The noted spacing is used, so
    // repeated calls don't multiply it.
    if (m_InitialCellSize.x > 0)
        grid->SetSpacing(m_InitialSpacing * (size / m_InitialCellSize.x));
}

bool OrientationSpecificScaler::IsEqualToScreenOrientation(eScreenShape shape, Vector2 screen)
{
    // A square screen matches neither shape.
    return shape == eScreenShape::LANDSCAPE ? screen.x > screen.y : screen.x < screen.y;
}

void OrientationSpecificScaler::OnCreate()
{
    const Vector3 scale = Owner()->LocalScale();
    if (IsEqualToScreenOrientation(m_Orientation, {float(Screen::Width()), float(Screen::HEIGHT)}))
        Owner()->SetLocalScale({scale.x * m_Scale.x, scale.y * m_Scale.y, scale.z * m_Scale.z});
}

void SafeAreaPadding::ApplyPadding(Ref<RectTransform> rect)
{
    const Vector2 insets = ScreenSafeArea::NormalizedSymmetricInsets();
    // Insets of 0.05 across turn anchors 0 and 1 into 0.05 and 0.95. It starts from the present
    // anchors, so each call moves them further in.
    rect->SetAnchors(rect->AnchorMin() + insets, rect->AnchorMax() - insets);
}
}
