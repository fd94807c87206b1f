#pragma once

#include "engine/base/Rect.h"
#include "engine/canvas/ILayout.h"
#include "engine/scene/World.h"

#include <array>

namespace engine
{
// Gives an object on a canvas a size, and a place that follows the rectangle of its parent: the anchors are points of that,
// from 0 to 1, between which this rectangle is spanned. Other ways to move the object work too.
class RectTransform : public Component
{
    ENGINE_CLASS(RectTransform, Component)

public:
    static constexpr bool ONE_PER_OBJECT = true;

    Vector2 AnchorMin() const { return m_AnchorMin; }
    Vector2 AnchorMax() const { return m_AnchorMax; }
    void SetAnchors(Vector2 min, Vector2 max);
    // What lies at the object's place, from 0 to 1 over its own rectangle.
    Vector2 Pivot() const { return m_Pivot; }
    void SetPivot(Vector2 pivot) { Change(m_Pivot, pivot); }
    // How much larger it is than the room between its anchors.
    Vector2 SizeDelta() const { return m_SizeDelta; }
    void SetSizeDelta(Vector2 size) { Change(m_SizeDelta, size); }
    // From the point that the pivot has between the anchors.
    Vector2 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position);
    // The corners, each from its own anchor.
    Vector2 OffsetMin() const { return AnchoredPosition() - m_SizeDelta * m_Pivot; }
    void SetOffsetMin(Vector2 offset) { SetOffsets(offset, OffsetMax()); }
    Vector2 OffsetMax() const { return AnchoredPosition() + m_SizeDelta * (Vector2{1, 1} - m_Pivot); }
    void SetOffsets(Vector2 min, Vector2 max);

    Vector2 Size() const { return m_Size; }
    // Whatever its anchors are.
    void SetSize(eAxis axis, float size);
    void SetSize(Vector2 size);
    // Its lower left corner comes so far from that of its parent along this axis, and the anchors with it.
    void SetFromCorner(eAxis axis, float distance, float size);

    // In its own space, where the pivot is 0.
    Rect GetRect() const { return {-m_Size.x * m_Pivot.x, -m_Size.y * m_Pivot.y, m_Size.x, m_Size.y}; }
    // Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;
    // None where the parent has no rectangle.
    Ref<RectTransform> ParentRect() const;

protected:
    void OnPlaced() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Change(Vector2& value, Vector2 to);
    void Resolve(bool isPivotChanged = false);
    Rect RectAbove() const;

    Vector2 m_AnchorMin{0.5f, 0.5f}, m_AnchorMax{0.5f, 0.5f}, m_Pivot{0.5f, 0.5f};
    Vector2 m_SizeDelta{100, 100};
    // As its file says. From the first moment in the world the object's own place tells.
    Vector2 m_AnchoredPosition;
    // From where that counts, in the space of the parent. Stored for the sake of copies.
    Vector2 m_AnchorPoint;

    Vector2 m_Size{-1, -1};
    Ref<SceneObject> m_Above;
};

// The rectangle of an object, which gets one if it has none.
inline Ref<RectTransform> RectOf(Ref<SceneObject> object) { return object->GetOrAdd<RectTransform>(); }
}
