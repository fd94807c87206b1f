/*
 * Compares, steps, blends and wraps single numbers; of the angle functions, LerpAngle rests on
 * DeltaAngle and that on WrapAngle, so a change to the wrapping reaches them both.
 */
#include "engine/base/Numbers.h"

#include "engine/base/Smooth.h"

#include <algorithm>
#include <climits>
#include <functional>

namespace engine
{
bool Approximately(float a, float b) { return a == b || std::abs(a - b) <= 1e-5f * std::max({1.0f, std::abs(a), std::abs(b)}); }

float MoveTowards(float from, float to, float step) { return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from); }

float SmoothDamp(float from, float to, float& velocity, float smoothTime, float frameTime, float highestSpeed)
{
    // For plain numbers the dot product is a multiplication, which makes the length in Smooth the
    // absolute value.
    return Smooth(from, to, velocity, smoothTime, frameTime, highestSpeed, std::multiplies<float>());
}

float WrapAngle(float degrees)
{
    const float rest = std::fmod(degrees, 360.0f);
    const float wrapped = rest < 0 ? rest + 360 : rest;
    // A tiny negative one rounds up to 360. Adding 0 makes -0 a plain 0.
    return wrapped >= 360 ? 0 : wrapped + 0.0f;
}

float DeltaAngle(float from, float to)
{
    const float turn = WrapAngle(to - from);
    // From 350 to 10 is -340, wrapped to 20; from 10 to 350 is 340, which becomes -20.
    return turn > 180 ? turn - 360 : turn;
}

float LerpAngle(float from, float to, float ratio) { return from + DeltaAngle(from, to) * Clamp01(ratio); }

int RoundToInt(double value)
{
    // Tested first, as clamp would let it through and its conversion to int is undefined.
    if (std::isnan(value))
        return 0;
    // The default rounding of the processor, which nothing here changes.
    return int(std::clamp(std::nearbyint(value), double(INT_MIN), double(INT_MAX)));
}
}
