#pragma once

#include <algorithm>
#include <cmath>

namespace engine
{
// The one calculation behind SmoothDamp of numbers and vectors.
//
// A spring that is damped just so much that it does not swing: x'' = -2ω x' - ω² x, where x is the distance to the target. Its
// solution is x(t) = (x + (v + ωx) t) e^(-ωt). With ω = 2 / smoothTime most of the way is done in that time.
template <class T, class Dot>
T Smooth(T from, T to, T& velocity, float smoothTime, float frameTime, float highestSpeed, Dot dot)
{
    // Smoothing times shrink to 0; then the target is reached at once.
    smoothTime = std::max(smoothTime, 1e-4f);
    const float omega = 2 / smoothTime, decay = std::exp(-omega * frameTime);

    T distance = from - to;
    // Further away than this the spring would pull faster than allowed.
    const float furthest = highestSpeed * smoothTime, length = std::sqrt(dot(distance, distance));
    if (length > furthest)
        distance = distance * (furthest / length);

    const T push = (velocity + distance * omega) * frameTime;
    const T reached = from - distance + (distance + push) * decay;
    // Past the target, seen from where it began: a velocity from before was too high.
    if (dot(to - from, reached - to) > 0 || from == to)
    {
        velocity = T();
        return to;
    }
    velocity = (velocity - push * omega) * decay;
    return reached;
}
}
