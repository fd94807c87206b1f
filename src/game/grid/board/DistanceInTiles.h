#pragma once

#include "engine/scene/SceneObject.h"

namespace game
{
// From one thing on a board to a place of the world. In the menu a layout is many times as large, with all that stands on it.
inline float DistanceInTiles(const engine::SceneObject& from, engine::Vector3 place) { return from.ToLocal(place).Length(); }
}
