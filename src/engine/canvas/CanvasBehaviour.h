#pragma once

#include "engine/canvas/CanvasLayout.h"

namespace engine
{
// A component of something on a canvas. Its object has a rectangle from the beginning.
class CanvasBehaviour : public Component
{
    ENGINE_CLASS(CanvasBehaviour, Component)

public:
    Ref<RectTransform> GetRectTransform() const { return RectOf(Owner()); }
    Rect GetRect() const { return GetRectTransform()->GetRect(); }

protected:
    void OnPlaced() override { RectOf(Owner()); }

    // After a change that asks for another layout.
    void MarkLayout() const { CanvasLayout::Mark(GetRectTransform()); }
    template <class T>
    void Change(T& value, const T& to)
    {
        if (value == to)
            return;
        value = to;
        MarkLayout();
    }
};
}
