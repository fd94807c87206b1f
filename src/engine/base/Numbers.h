#pragma once

#include <cmath>

namespace engine
{
// Between 0 and 1; what is not a number stays so.
constexpr float Clamp01(float value) { return value < 0 ? 0 : value > 1 ? 1 : value; }

// The ratio counts as 0 below 0 and as 1 above 1, where the ends come out exactly.
template <class T>
constexpr T Lerp(T from, T to, float ratio)
{
    return ratio <= 0 ? from : ratio >= 1 ? to : from + (to - from) * ratio;
}

// Equal but for what calculating has blurred: apart by a hundred thousandth, of large numbers by that part of them.
bool Approximately(float a, float b);

// By at most so much, and never past the end.
float MoveTowards(float from, float to, float step);

// One frame of a movement that starts and ends gently, and takes about `smoothTime` seconds. It never goes past `to`. The
// caller keeps the velocity from one frame to the next.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float frameTime, float highestSpeed = INFINITY);

// Into 0 to below 360, exactly for whole degrees.
float WrapAngle(float degrees);
// The shorter way from one direction to another: above -180 to 180.
float DeltaAngle(float from, float to);
// Along the shorter way.
float LerpAngle(float from, float to, float ratio);

// To the nearest whole number, halves to the even one: 0.5 gives 0 and 1.5 gives 2. What an int cannot hold becomes the
// nearest that it can, and what is not a number 0.
int RoundToInt(double value);
}
