#pragma once

#include "engine/canvas/LayoutGroup.h"

namespace engine
{
// Places its children in a row, each as large as it prefers as long as there is room.
class RowLayoutGroup : public LayoutGroup
{
    ENGINE_CLASS(RowLayoutGroup, LayoutGroup)

public:
    float Spacing() const { return m_Spacing; }
    void SetSpacing(float spacing) { Change(m_Spacing, spacing); }
    // Whether it sets the sizes of its children, or takes them as they are.
    void SetChildControl(bool ofWidth, bool ofHeight);
    // Whether children share the room that is left over, though they don't ask for it.
    void SetChildExpand(bool inWidth, bool inHeight);

    void CalculateLayout(eAxis axis) override;
    void SetLayout(eAxis axis) override;

protected:
    virtual eAxis RowAxis() const = 0;

private:
    bool Controls(eAxis axis) const { return axis == eAxis::HORIZONTAL ? m_ControlsWidth : m_ControlsHeight; }
    bool Expands(eAxis axis) const { return axis == eAxis::HORIZONTAL ? m_ExpandsWidth : m_ExpandsHeight; }
    sLayoutSizes SizesOf(const RectTransform& child, eAxis axis) const;
    void SetAlongRow(eAxis axis);
    void SetAcross(eAxis axis);
    void Place(RectTransform& child, eAxis axis, float begin, float room, float size) const;

    float m_Spacing = 0;
    bool m_ControlsWidth = true, m_ControlsHeight = true;
    bool m_ExpandsWidth = true, m_ExpandsHeight = true;
};

// From left to right.
class HorizontalLayoutGroup : public RowLayoutGroup
{
    ENGINE_CLASS(HorizontalLayoutGroup, RowLayoutGroup)

protected:
    eAxis RowAxis() const override { return eAxis::HORIZONTAL; }
};

// From top to bottom.
class VerticalLayoutGroup : public RowLayoutGroup
{
    ENGINE_CLASS(VerticalLayoutGroup, RowLayoutGroup)

protected:
    eAxis RowAxis() const override { return eAxis::VERTICAL; }
};
}
