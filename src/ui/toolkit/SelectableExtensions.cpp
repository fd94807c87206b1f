/*
 * Picks the widget nearest to a given one by the distance between their positions. One search loop
 * serves both public finders, which differ only in the test that a candidate's position must pass.
 * With a direction, that test measures signed angles against the outward direction of the widget's
 * edge.
 */
#include "ui/toolkit/SelectableExtensions.h"

#include "engine/base/Angles.h"

#include <cmath>

namespace game
{
namespace
{
Vector2 Flat(Vector3 v) { return {v.x, v.y}; }

// The edge that a widget turns to a direction, as one sees it who looks there.
struct sQuadrantInfo
{
    Vector2 LeftCorner, RightCorner, Direction;
};

sQuadrantInfo EdgeOf(const Selectable& widget, eMove direction)
{
    const auto corners = widget.GetRectTransform()->WorldCorners();
    // The corners run clockwise from the bottom left, so each edge below goes from left to right
    // for someone who looks outwards.
    const Vector2 bottomLeft = Flat(corners[0]), topLeft = Flat(corners[1]), topRight = Flat(corners[2]), bottomRight = Flat(corners[3]);
    // The value of eMove is the index, so the rows must stay in the order of its values: left,
    // right, up, down.
    const sQuadrantInfo edges[] = {
        {bottomLeft, topLeft, {-1, 0}}, {topRight, bottomRight, {1, 0}}, {topLeft, topRight, {0, 1}}, {bottomRight, bottomLeft, {0, -1}}};
    return edges[int(direction)];
}

template <class Accept>
Ref<Selectable> FindNearest(Ref<Selectable> from, const SelectableExtensions::Selectables& among, const Accept& accept)
{
    Ref<Selectable> nearest;
    float least = INFINITY;
    const Vector2 here = Flat(from->Owner()->Position());
    for (const Ref<Selectable>& one : among)
    {
        if (!one || one == from || !one->Owner()->IsActive() || one->Navigation().m_Mode == eNavigation::NONE)
            continue;
        const Vector2 there = Flat(one->Owner()->Position());
        // Of two that are equally far, the first in the list wins.
        if (const float distance = Vector2::Distance(here, there); distance < least && accept(there))
        {
            nearest = one;
            least = distance;
        }
    }
    return nearest;
}
}

float SelectableExtensions::GetSignedAngle(Vector2 from, Vector2 to)
{
    // With y upwards, a cross product above 0 is a turn to the left, hence the changed sign below:
    // from {1, 0} to {0, 1} gives -90.
    const float cross = from.x * to.y - from.y * to.x, dot = from.x * to.x + from.y * to.y;
    const float degrees = ToDegrees(std::abs(std::atan2(cross, dot)));
    return cross < 0 ? degrees : -degrees;
}

Ref<Selectable> SelectableExtensions::FindNearestSelectable(Ref<Selectable> from, const Selectables& among, eMove direction)
{
    constexpr float ASIDE = 45;
    const sQuadrantInfo edge = EdgeOf(*from, direction);
    const Vector2 here = Flat(from->Owner()->Position());
    return FindNearest(from, among,
                       [&](Vector2 there)
                       {
                           // What lies behind the widget's middle is out. Each corner then opens
                           // the view by 45 degrees: with the upper right corner at (10, 5), a
                           // point at (20, 14) passes with about -42, and one at (20, 16) fails
                           // with about -48.
                           return std::abs(GetSignedAngle(edge.Direction, there - here)) <= 90 &&
                                  GetSignedAngle(edge.Direction, there - edge.LeftCorner) >= -ASIDE &&
                                  GetSignedAngle(edge.Direction, there - edge.RightCorner) <= ASIDE;
                       });
}

Ref<Selectable> SelectableExtensions::FindNearestSelectable(Ref<Selectable> from, const Selectables& among)
{
    return FindNearest(from, among, [](Vector2) { return true; });
}
}
