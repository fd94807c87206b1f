#pragma once

#include "engine/base/Event.h"
#include "engine/canvas/Pointer.h"
#include "engine/canvas/ValueBar.h"

namespace engine
{
enum class eScrollEdge
{
    // The content may leave its view.
    FREE,
    // It can be pulled a little further, and springs back.
    ELASTIC,
    CLAMPED,
};

// Shows a part of something larger, which fingers move.
class ScrollView : public CanvasBehaviour, public IDragHandler, public IScrollHandler
{
    ENGINE_CLASS(ScrollView, CanvasBehaviour)

public:
    // After the springing back of each frame.
    static constexpr int LATE_ORDER = 100;

    // With the part that is shown: 0 is left or at the bottom, 1 right or at the top.
    Event<Vector2> ValueChanged;

    Ref<RectTransform> Content() const { return m_Content; }
    void SetContent(Ref<RectTransform> content) { m_Content = content; }
    // The hole through which it is seen: at first its own rectangle.
    Ref<RectTransform> Viewport() const { return m_Viewport ? m_Viewport : GetRectTransform(); }
    void SetDirections(bool isHorizontal, bool isVertical);
    void SetScrollBars(Ref<ScrollBar> horizontal, Ref<ScrollBar> vertical);

    Vector2 NormalizedPosition() const { return {Normalized(eAxis::HORIZONTAL), Normalized(eAxis::VERTICAL)}; }
    float VerticalNormalizedPosition() const { return Normalized(eAxis::VERTICAL); }
    void SetVerticalNormalizedPosition(float position) { SetNormalized(eAxis::VERTICAL, position); }
    // In units per second.
    Vector2 Velocity() const { return m_Velocity; }
    void StopMovement() { m_Velocity = {}; }

    void OnPrepareDrag(sPointer& pointer) override;
    void OnBeginDrag(sPointer& pointer) override;
    void OnDrag(sPointer& pointer) override;
    void OnEndDrag(sPointer& pointer) override;
    void OnScroll(float notches) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    // The content within the viewport's space.
    Rect ContentRect() const;
    bool Scrolls(eAxis axis) const { return axis == eAxis::HORIZONTAL ? m_IsHorizontal : m_IsVertical; }
    float Normalized(eAxis axis) const;
    void SetNormalized(eAxis axis, float position);
    // How far the content has to move to cover the view again.
    float Beyond(eAxis axis) const;
    void MoveContent(Vector2 by);
    void Glide(eAxis axis);
    void TellPosition();
    void OnHorizontalBar(float value) { SetNormalized(eAxis::HORIZONTAL, value); }
    void OnVerticalBar(float value) { SetNormalized(eAxis::VERTICAL, value); }

    Ref<RectTransform> m_Content, m_Viewport;
    bool m_IsHorizontal = true, m_IsVertical = true;
    eScrollEdge m_Edge = eScrollEdge::ELASTIC;
    // How long the spring takes, and how much of the speed is left after a second.
    float m_Elasticity = 0.1f, m_Deceleration = 0.135f;
    Ref<ScrollBar> m_HorizontalBar, m_VerticalBar;

    bool m_IsDragging = false;
    // The one that drags. Others that come down meanwhile move nothing.
    int m_Finger = 0;
    Vector2 m_Velocity, m_Grip, m_Start, m_Last, m_Told{NAN, NAN};
};
}
