#pragma once

#include "engine/canvas/CanvasBehaviour.h"
#include "engine/text/TextMesh.h"

namespace engine
{
struct sPadding
{
    float m_Left = 0, m_Right = 0, m_Top = 0, m_Bottom = 0;
    ENGINE_RECORD(m_Left, m_Right, m_Top, m_Bottom)

    constexpr bool operator==(const sPadding&) const = default;
    // What lies before the children, counted from the left or from the bottom, and on both sides together.
    constexpr float Before(eAxis axis) const { return axis == eAxis::HORIZONTAL ? m_Left : m_Bottom; }
    constexpr float Sum(eAxis axis) const { return axis == eAxis::HORIZONTAL ? m_Left + m_Right : m_Top + m_Bottom; }
};

// Places its children, and wants as much room as they do. Inactive ones take none, nor those whose layout element says that
// it is to be ignored.
class LayoutGroup : public CanvasBehaviour, public ILayoutElement, public ILayoutController
{
    ENGINE_CLASS(LayoutGroup, CanvasBehaviour)

public:
    void SetPadding(sPadding padding) { Change(m_Padding, padding); }
    // Where the children lie when they don't fill it.
    void SetChildAlignment(eTextAnchor alignment) { Change(m_ChildAlignment, alignment); }

    void CalculateLayout(eAxis axis) override = 0;
    sLayoutSizes LayoutSizes(eAxis axis) const override { return m_Sizes[int(axis)]; }
    bool PlacesChildren() const override { return true; }

protected:
    void OnEnable() override { MarkLayout(); }
    void OnDisable() override { MarkLayout(); }
    void OnRectChanged() override { MarkLayout(); }

    std::vector<Ref<RectTransform>> Children() const;
    // Where a row of this length begins, from the lower left corner.
    float Begin(eAxis axis, float length) const;

    sPadding m_Padding;
    eTextAnchor m_ChildAlignment = eTextAnchor::UPPER_LEFT;
    sLayoutSizes m_Sizes[2];
};
}
