/*
 * Keeps a rectangle in step with that of its parent. The setters store anchors, pivot or size, and
 * Resolve derives the size and the object's place from them and passes changes on to the children.
 * The object's local position holds the place, and the anchored position is read back as its
 * distance from m_AnchorPoint, so these two have to change together.
 */
#include "engine/canvas/RectTransform.h"

#include "engine/canvas/CanvasLayout.h"

namespace engine
{
ENGINE_FIELDS(RectTransform, m_AnchorMin, m_AnchorMax, m_Pivot, m_SizeDelta, m_AnchoredPosition, m_AnchorPoint)

namespace
{
Vector2 Flat(Vector3 v) { return {v.x, v.y}; }
bool IsSame(Vector2 a, Vector2 b) { return a.x == b.x && a.y == b.y; }
}

Ref<RectTransform> RectTransform::ParentRect() const
{
    const Ref<SceneObject> parent = Owner()->Parent();
    return parent ? parent->Get<RectTransform>() : nullptr;
}

// Without a rectangle, the parent is a point.
Rect RectTransform::RectAbove() const
{
    const Ref<RectTransform> above = ParentRect();
    return above ? above->GetRect() : Rect();
}

void RectTransform::Change(Vector2& value, Vector2 to)
{
    if (IsSame(value, to))
        return;
    value = to;
    // A new pivot moves the rectangle's corner without changing its size, so the children must be
    // told to follow even then.
    Resolve(&value == &m_Pivot);
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max)
{
    m_AnchorMin = min;
    m_AnchorMax = max;
    Resolve();
}

// Until the first Resolve, m_AnchoredPosition adds the stored value; after that it is 0 and the
// local position alone counts.
Vector2 RectTransform::AnchoredPosition() const { return Flat(Owner()->LocalPosition()) - m_AnchorPoint + m_AnchoredPosition; }

void RectTransform::SetAnchoredPosition(Vector2 position)
{
    const Vector2 at = position + m_AnchorPoint - m_AnchoredPosition;
    Owner()->SetLocalPosition({at.x, at.y, Owner()->LocalPosition().z});
}

void RectTransform::SetOffsets(Vector2 min, Vector2 max)
{
    // Offsets of 10 and -10 give a delta of -20 and, with a pivot of 0.5, a position of 0.
    m_SizeDelta = max - min;
    SetAnchoredPosition(min + m_SizeDelta * m_Pivot);
    Resolve();
}

void RectTransform::SetSize(eAxis axis, float size)
{
    Vector2 delta = m_SizeDelta;
    // This turns the sum in Resolve around: for a size of 300 in a parent of 400 with anchors at
    // 0.25 and 0.75, the delta is 100.
    Part(delta, axis) = size - Part(RectAbove().Size(), axis) * (Part(m_AnchorMax, axis) - Part(m_AnchorMin, axis));
    SetSizeDelta(delta);
}

void RectTransform::SetSize(Vector2 size) { SetSizeDelta(size - RectAbove().Size() * (m_AnchorMax - m_AnchorMin)); }

void RectTransform::SetFromCorner(eAxis axis, float distance, float size)
{
    Part(m_AnchorMin, axis) = Part(m_AnchorMax, axis) = 0;
    Part(m_SizeDelta, axis) = size;
    Vector2 position = AnchoredPosition();
    // What counts is the pivot's place: a distance of 30 and a size of 80 with a pivot of 0.5 give
    // 70.
    Part(position, axis) = distance + size * Part(m_Pivot, axis);
    SetAnchoredPosition(position);
    Resolve();
}

std::array<Vector3, 4> RectTransform::WorldCorners() const
{
    const Rect rect = GetRect();
    const Vector2 min = rect.Min(), max = rect.Max();
    const auto at = [&](float x, float y) { return Owner()->ToWorld({x, y, 0}); };
    return {at(min.x, min.y), at(min.x, max.y), at(max.x, max.y), at(max.x, min.y)};
}

// The one place where size and position follow from the rest. The anchored position stays as it was.
void RectTransform::Resolve(bool isPivotChanged)
{
    // This has to be read before m_AnchorPoint changes, as it is measured from the old one.
    const Vector2 anchored = AnchoredPosition();
    const Rect above = RectAbove();
    m_AnchorPoint = above.Min() + above.Size() * (m_AnchorMin + (m_AnchorMax - m_AnchorMin) * m_Pivot);
    m_AnchoredPosition = {};
    const Vector3 before = Owner()->LocalPosition();
    if (const Vector2 at = anchored + m_AnchorPoint; !IsSame(at, Flat(before)))
        Owner()->SetLocalPosition({at.x, at.y, before.z});

    const Vector2 size = above.Size() * (m_AnchorMax - m_AnchorMin) + m_SizeDelta;
    // The size starts at -1, so the first real size counts as a change.
    const bool isSizeChanged = !IsSame(std::exchange(m_Size, size), size);
    if (!isSizeChanged && !isPivotChanged)
        return;
    for (std::size_t i = 0; i < Owner()->ChildCount(); ++i)
        if (const Ref<RectTransform> child = Owner()->Child(i)->Get<RectTransform>())
            child->Resolve();
    if (isSizeChanged)
        CanvasLayout::TellChanged(this);
}

void RectTransform::OnPlaced()
{
    Resolve();
    CanvasLayout::Mark(this);
    // Who is left behind closes the gap.
    const Ref<SceneObject> before = std::exchange(m_Above, Owner()->Parent());
    if (before && before != m_Above)
        CanvasLayout::Mark(before->Get<RectTransform>());
}

void RectTransform::OnEnable()
{
    // Nothing could hear of the size before.
    CanvasLayout::TellLater(this);
    CanvasLayout::Mark(this);
}

void RectTransform::OnDisable() { CanvasLayout::Mark(ParentRect()); }
}
