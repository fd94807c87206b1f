#pragma once

#include "engine/canvas/CanvasBehaviour.h"

namespace engine
{
// Says how much room its object wants, whatever is in it. Each size is unset below 0.
class LayoutElement : public CanvasBehaviour, public ILayoutElement
{
    ENGINE_CLASS(LayoutElement, CanvasBehaviour)

public:
    // Groups leave it where it is.
    bool IsIgnored() const { return m_IsIgnored; }
    void SetIgnored(bool isIgnored) { Change(m_IsIgnored, isIgnored); }

    void SetMinWidth(float width) { Change(m_MinWidth, width); }
    void SetPreferredWidth(float width) { Change(m_PreferredWidth, width); }
    float PreferredHeight() const { return m_PreferredHeight; }
    void SetPreferredHeight(float height) { Change(m_PreferredHeight, height); }
    void SetFlexibleWidth(float share) { Change(m_FlexibleWidth, share); }

    sLayoutSizes LayoutSizes(eAxis axis) const override;
    // Over the text or picture on the same object.
    int LayoutPriority() const override { return m_LayoutPriority; }

protected:
    void OnEnable() override { MarkLayout(); }
    void OnDisable() override { MarkLayout(); }

private:
    bool m_IsIgnored = false;
    float m_MinWidth = -1, m_MinHeight = -1, m_PreferredWidth = -1, m_PreferredHeight = -1, m_FlexibleWidth = -1, m_FlexibleHeight = -1;
    int m_LayoutPriority = 1;
};
}
