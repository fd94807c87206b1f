#pragma once

#include "engine/base/Event.h"
#include "engine/canvas/Selectable.h"

#include <algorithm>

namespace engine
{
enum class eBarDirection
{
    LEFT_TO_RIGHT,
    RIGHT_TO_LEFT,
    BOTTOM_TO_TOP,
    TOP_TO_BOTTOM,
};

// A handle that a finger moves along a bar.
class ValueBar : public Selectable, public IDragHandler
{
    ENGINE_CLASS(ValueBar, Selectable)

public:
    // Also when code has set another value.
    Event<float> ValueChanged;

    float Value() const { return m_Value; }
    void SetValue(float value) { Set(value, true); }
    void SetValueSilently(float value) { Set(value, false); }
    void SetDirection(eBarDirection direction);
    // Their parents are the room in which they move.
    void SetHandle(Ref<RectTransform> handle);

    void OnPointerDown(sPointer& pointer) override;
    void OnDrag(sPointer& pointer) override;
    void OnMove(eMove direction) override;

protected:
    void OnEnable() override;

    eAxis Axis() const { return m_Direction < eBarDirection::BOTTOM_TO_TOP ? eAxis::HORIZONTAL : eAxis::VERTICAL; }
    bool IsReversed() const { return m_Direction == eBarDirection::RIGHT_TO_LEFT || m_Direction == eBarDirection::TOP_TO_BOTTOM; }
    void Set(float value, bool isTold);
    // Spans a rectangle between two places of its parent, from 0 to 1 in the direction of the bar.
    void Span(Ref<RectTransform> rect, float from, float to) const;

    // The value that is shown, from 0 to 1, and the one that this stands for.
    virtual float ToRatio(float value) const = 0;
    virtual float FromRatio(float ratio) const = 0;
    // The nearest value that is allowed.
    virtual float Limit(float value) const = 0;
    // How much of the bar the handle takes.
    virtual float HandleLength() const { return 0; }
    // For an arrow key.
    virtual float KeyStep() const = 0;
    virtual void Show();

private:
    // Where the finger is on the bar.
    float RatioAt(const sPointer& pointer) const;

    Ref<RectTransform> m_HandleRect;
    eBarDirection m_Direction = eBarDirection::LEFT_TO_RIGHT;
    float m_Value = 0;

    // From the middle of the handle to the finger that holds it.
    float m_Grip = 0;
};

// Lets a value be chosen between two limits.
class Slider : public ValueBar
{
    ENGINE_CLASS(Slider, ValueBar)

public:
    void SetLimits(float min, float max);
    void SetWholeNumbers(bool isWhole);

protected:
    float ToRatio(float value) const override;
    float FromRatio(float ratio) const override { return m_MinValue + (m_MaxValue - m_MinValue) * ratio; }
    float Limit(float value) const override;
    float KeyStep() const override { return m_IsWhole ? 1 : (m_MaxValue - m_MinValue) / 10; }
    void Show() override;

private:
    Ref<RectTransform> m_FillRect;
    float m_MinValue = 0, m_MaxValue = 1;
    bool m_IsWhole = false;
};

// Shows which part of something long is seen, and moves it. The value runs from 0 to 1.
class ScrollBar : public ValueBar
{
    ENGINE_CLASS(ScrollBar, ValueBar)

public:
    // The part that is seen, from 0 to 1.
    void SetSize(float size);

    // At its end, keys lead on.
    void OnMove(eMove direction) override;

protected:
    float ToRatio(float value) const override { return value; }
    float FromRatio(float ratio) const override { return ratio; }
    float Limit(float value) const override { return std::clamp(value, 0.0f, 1.0f); }
    float HandleLength() const override { return m_Size; }
    // Half of what is seen, so that nothing is missed.
    float KeyStep() const override { return std::min(m_Size / 2 / std::max(1 - m_Size, 1e-3f), 1.0f); }

private:
    float m_Size = 0.2f;
};
}
