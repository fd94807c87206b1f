#pragma once

#include "engine/canvas/CanvasBehaviour.h"

namespace engine
{
enum class eFit
{
    UNCONSTRAINED,
    MIN_SIZE,
    PREFERRED_SIZE,
};

// Makes its object as large as what is in it wants to be.
class ContentSizeFitter : public CanvasBehaviour, public ILayoutController
{
    ENGINE_CLASS(ContentSizeFitter, CanvasBehaviour)

public:
    void SetFit(eFit horizontal, eFit vertical);

    void SetLayout(eAxis axis) override;
    bool PlacesChildren() const override { return false; }

protected:
    void OnEnable() override { MarkLayout(); }
    void OnRectChanged() override { MarkLayout(); }

private:
    eFit m_HorizontalFit = eFit::UNCONSTRAINED, m_VerticalFit = eFit::UNCONSTRAINED;
};

enum class eAspectMode
{
    NONE,
    WIDTH_CONTROLS_HEIGHT,
    HEIGHT_CONTROLS_WIDTH,
    // As large as the parent allows, or just large enough to cover it.
    FIT_IN_PARENT,
    ENVELOPE_PARENT,
};

// Keeps the shape of its object: width by height.
class AspectRatioFitter : public CanvasBehaviour, public ILayoutController
{
    ENGINE_CLASS(AspectRatioFitter, CanvasBehaviour)

public:
    void SetAspectRatio(float ratio);
    void SetMode(eAspectMode mode);

    void SetLayout(eAxis) override { Fit(); }
    bool PlacesChildren() const override { return false; }

protected:
    void OnEnable() override { Fit(); }
    void OnRectChanged() override { Fit(); }

private:
    void Fit();

    eAspectMode m_AspectMode = eAspectMode::NONE;
    float m_AspectRatio = 1;
};
}
