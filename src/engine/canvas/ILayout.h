#pragma once

#include "engine/base/Vector.h"

namespace engine
{
enum class eAxis
{
    HORIZONTAL,
    VERTICAL,
};

constexpr float& Part(Vector2& vector, eAxis axis) { return axis == eAxis::HORIZONTAL ? vector.x : vector.y; }
constexpr float Part(const Vector2& vector, eAxis axis) { return axis == eAxis::HORIZONTAL ? vector.x : vector.y; }

// How much room something wants along one axis. Below 0 it doesn't say.
struct sLayoutSizes
{
    float m_Min = -1, m_Preferred = -1;
    // Its share of what is left over.
    float m_Flexible = -1;
};

// A component that says how much room its object wants.
class ILayoutElement
{
public:
    virtual ~ILayoutElement() = default;

    // Before the sizes are asked for, after all below has had its turn.
    virtual void CalculateLayout(eAxis) {}
    virtual sLayoutSizes LayoutSizes(eAxis axis) const = 0;
    // Where several are on one object, the highest that says something counts.
    virtual int LayoutPriority() const { return 0; }
};

// A component that sets sizes and places: those of its children, or its own.
class ILayoutController
{
public:
    virtual ~ILayoutController() = default;

    // From the top down, after the same axis has been calculated.
    virtual void SetLayout(eAxis axis) = 0;
    virtual bool PlacesChildren() const = 0;
};
}
