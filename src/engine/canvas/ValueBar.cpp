/*
 * Moves a handle along a bar and turns its place into a value and back. Pointer and keys end in
 * SetValue, which limits and stores the value, places the rectangles through Show and then raises
 * ValueChanged. Subclasses supply the conversion between value and ratio, and the direction of the
 * bar is dealt with in Span, RatioAt and OnMove.
 */
#include "engine/canvas/ValueBar.h"

#include "engine/canvas/Canvas.h"

namespace engine
{
ENGINE_FIELDS(ValueBar, m_HandleRect, m_Direction, m_Value)
ENGINE_FIELDS(Slider, m_FillRect, m_MinValue, m_MaxValue, m_IsWhole)
ENGINE_FIELDS(ScrollBar, m_Size)

// What both share

void ValueBar::Set(float value, bool isTold)
{
    value = Limit(value);
    // Places that are no number would stay so for good.
    if (value == m_Value || std::isnan(value))
        return;
    m_Value = value;
    Show();
    if (isTold)
        ValueChanged.Raise(value);
}

void ValueBar::SetDirection(eBarDirection direction)
{
    m_Direction = direction;
    Show();
}

void ValueBar::SetHandle(Ref<RectTransform> handle)
{
    m_HandleRect = handle;
    Show();
}

void ValueBar::OnEnable()
{
    Super::OnEnable();
    Show();
}

void ValueBar::Show()
{
    // The start of the handle runs over what its length leaves: with length 0.2 and ratio 0.5 it
    // spans 0.4 to 0.6.
    const float length = HandleLength(), from = std::clamp(ToRatio(m_Value), 0.0f, 1.0f) * (1 - length);
    Span(m_HandleRect, from, from + length);
}

void ValueBar::Span(Ref<RectTransform> rect, float from, float to) const
{
    if (!rect)
        return;
    // Mirrors both ends and swaps them, so that from stays the smaller: 0.1 to 0.3 becomes 0.7 to
    // 0.9.
    if (IsReversed())
        from = 1 - std::exchange(to, 1 - from);
    Vector2 min, max{1, 1};
    Part(min, Axis()) = from;
    Part(max, Axis()) = to;
    rect->SetAnchors(min, max);
}

float ValueBar::RatioAt(const sPointer& pointer) const
{
    const Ref<RectTransform> room = m_HandleRect && m_HandleRect->ParentRect() ? m_HandleRect->ParentRect() : RectOf(Owner());
    const Vector2 local = Canvas::ToLocal(room, pointer.m_Position) - room->GetRect().Min();
    // The lower bound keeps a room without extent from dividing by zero.
    const float along = Part(local, Axis()) / std::max(Part(room->Size(), Axis()), 1e-3f);
    return IsReversed() ? 1 - along : along;
}

void ValueBar::OnPointerDown(sPointer& pointer)
{
    Super::OnPointerDown(pointer);
    if (!IsInteractable())
        return;
    // Held at its handle it doesn't jump; elsewhere the handle comes to the finger.
    const float length = HandleLength(), middle = ToRatio(m_Value) * (1 - length) + length / 2;
    const bool isOnHandle =
        m_HandleRect && pointer.m_Over && (pointer.m_Over == m_HandleRect->Owner() || pointer.m_Over->IsBelow(m_HandleRect->Owner()));
    // OnDrag subtracts this again. Pressed at 0.55 with the middle at 0.5, the grip is 0.05 and
    // the handle stays put.
    m_Grip = isOnHandle ? RatioAt(pointer) - middle : 0;
    OnDrag(pointer);
}

void ValueBar::OnDrag(sPointer& pointer)
{
    if (!IsActiveAndEnabled() || !IsInteractable())
        return;
    const float length = HandleLength(), room = std::max(1 - length, 1e-3f);
    SetValue(FromRatio(std::clamp((RatioAt(pointer) - m_Grip - length / 2) / room, 0.0f, 1.0f)));
}

void ValueBar::OnMove(eMove direction)
{
    const bool isAcross = direction == eMove::LEFT || direction == eMove::RIGHT;
    if (!IsInteractable() || isAcross != (Axis() == eAxis::HORIZONTAL))
        return Super::OnMove(direction);
    // A reversed bar turns the keys round: on one from right to left, RIGHT steps back.
    const bool isForward = (direction == eMove::RIGHT || direction == eMove::UP) != IsReversed();
    SetValue(m_Value + (isForward ? KeyStep() : -KeyStep()));
}

// Sliders

void Slider::SetLimits(float min, float max)
{
    m_MinValue = min;
    m_MaxValue = max;
    SetValue(Value());
    // Needed even if the value stays, as its ratio changes: 5 moves from 0.5 to 0.25 when limits
    // of 0 to 10 become 0 to 20.
    Show();
}

void Slider::SetWholeNumbers(bool isWhole)
{
    m_IsWhole = isWhole;
    SetValue(Value());
}

float Slider::ToRatio(float value) const { return m_MaxValue == m_MinValue ? 0 : (value - m_MinValue) / (m_MaxValue - m_MinValue); }

float Slider::Limit(float value) const
{
    // std::clamp needs the lower bound first, and the limits may be given in falling order.
    return std::clamp(m_IsWhole ? std::round(value) : value, std::min(m_MinValue, m_MaxValue), std::max(m_MinValue, m_MaxValue));
}

void Slider::Show()
{
    Super::Show();
    Span(m_FillRect, 0, std::clamp(ToRatio(Value()), 0.0f, 1.0f));
}

// Scroll bars

void ScrollBar::OnMove(eMove direction)
{
    const float before = Value();
    const bool isAcross = direction == eMove::LEFT || direction == eMove::RIGHT;
    Super::OnMove(direction);
    // Super has already passed the key on when the bar is not interactable or the key goes across
    // it; these conditions keep that from happening twice.
    if (Value() == before && IsInteractable() && isAcross == (Axis() == eAxis::HORIZONTAL))
        Selectable::OnMove(direction);
}

void ScrollBar::SetSize(float size)
{
    m_Size = std::clamp(size, 0.0f, 1.0f);
    Show();
}
}
