/*
 * Sets the size of an object from what its content wants, or from a fixed ratio of width to
 * height. The first works in the layout pass, one axis at a time; the second also at once when its
 * settings or its rectangle change.
 */
#include "engine/canvas/Fitters.h"

namespace engine
{
ENGINE_FIELDS(ContentSizeFitter, m_HorizontalFit, m_VerticalFit)
ENGINE_FIELDS(AspectRatioFitter, m_AspectMode, m_AspectRatio)

void ContentSizeFitter::SetFit(eFit horizontal, eFit vertical)
{
    Change(m_HorizontalFit, horizontal);
    Change(m_VerticalFit, vertical);
}

void ContentSizeFitter::SetLayout(eAxis axis)
{
    const eFit fit = axis == eAxis::HORIZONTAL ? m_HorizontalFit : m_VerticalFit;
    if (fit == eFit::UNCONSTRAINED)
        return;
    const sLayoutSizes sizes = CanvasLayout::SizesOf(*Owner(), axis);
    GetRectTransform()->SetSize(axis, fit == eFit::MIN_SIZE ? sizes.m_Min : sizes.m_Preferred);
}

void AspectRatioFitter::SetAspectRatio(float ratio)
{
    m_AspectRatio = ratio;
    if (IsActiveAndEnabled())
        Fit();
}

void AspectRatioFitter::SetMode(eAspectMode mode)
{
    m_AspectMode = mode;
    if (IsActiveAndEnabled())
        Fit();
}

void AspectRatioFitter::Fit()
{
    const Ref<RectTransform> rect = GetRectTransform();
    // Written this way round, it also stops a ratio that is not a number, before anything is
    // divided by it.
    if (!(m_AspectRatio > 0))
        return;
    if (m_AspectMode == eAspectMode::WIDTH_CONTROLS_HEIGHT)
        rect->SetSize(eAxis::VERTICAL, rect->Size().x / m_AspectRatio);
    else if (m_AspectMode == eAspectMode::HEIGHT_CONTROLS_WIDTH)
        rect->SetSize(eAxis::HORIZONTAL, rect->Size().y * m_AspectRatio);
    else if (const Ref<RectTransform> parent = rect->ParentRect(); parent && m_AspectMode != eAspectMode::NONE)
    {
        const Vector2 room = parent->Size();
        // In a room of 200 by 100 with a ratio of 1, the full width would need a height of 200.
        // Fitting therefore takes the height and gives 100 by 100, while enveloping takes the
        // width and gives 200 by 200.
        const bool isAsWide = (room.x / m_AspectRatio < room.y) == (m_AspectMode == eAspectMode::FIT_IN_PARENT);
        rect->SetAnchors({0, 0}, {1, 1});
        rect->SetSize(isAsWide ? Vector2{room.x, room.x / m_AspectRatio} : Vector2{room.y * m_AspectRatio, room.y});
        rect->SetAnchoredPosition({});
    }
}
}
