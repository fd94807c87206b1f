#pragma once

#include "engine/render/Camera.h"

namespace game
{
// The largest part of a camera's picture that a single piece, toy or car covers from close by, 0 to 1. Found by a few rays, without
// drawing. What the driving camera lets dissolve right before it doesn't count.
float FindLargestShare(const Camera& camera);
}
