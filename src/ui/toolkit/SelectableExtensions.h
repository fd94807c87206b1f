#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Selectable.h"

namespace game
{
// Finds the widget that an arrow key should lead to. Only those among the given ones count that are active and take part.
struct SelectableExtensions
{
    using Selectables = std::vector<Ref<Selectable>>;

    // The nearest in front of the widget's edge on that side, and up to 45 degrees beside it. None without.
    static Ref<Selectable> FindNearestSelectable(Ref<Selectable> from, const Selectables& among, eMove direction);
    static Ref<Selectable> FindNearestSelectable(Ref<Selectable> from, const Selectables& among);

    // In degrees, above 0 for a turn clockwise.
    static float GetSignedAngle(Vector2 from, Vector2 to);
};
}
