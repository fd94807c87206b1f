#include "engine/base/Maths.h"

#include <algorithm>
#include <numbers>

namespace engine
{
namespace
{
constexpr double DEGREE = std::numbers::pi / 180;

float Wrap(float degrees)
{
    const float rest = std::fmod(degrees, 360.0f);
    const float wrapped = rest < 0 ? rest + 360 : rest;
    return wrapped >= 360 ? 0 : wrapped + 0.0f;
}

// What single precision has blurred: an angle this close to a whole degree was meant to be one.
float Snap(double radians)
{
    const double degrees = radians / DEGREE;
    const double whole = std::round(degrees);
    return Wrap(float(std::abs(degrees - whole) < 2e-4 ? whole : degrees));
}
}

Vector3 WrapAngles(Vector3 degrees) { return {Wrap(degrees.x), Wrap(degrees.y), Wrap(degrees.z)}; }

Quaternion Quaternion::FromAngles(Vector3 degrees)
{
    const auto about = [](double angle, int axis)
    {
        const float s = float(std::sin(angle * DEGREE / 2)), c = float(std::cos(angle * DEGREE / 2));
        return Quaternion{axis == 0 ? s : 0, axis == 1 ? s : 0, axis == 2 ? s : 0, c};
    };
    return about(degrees.y, 1) * about(degrees.x, 0) * about(degrees.z, 2);
}

Vector3 Quaternion::ToAngles() const
{
    // Rows of the rotation matrix, in double: near a quarter turn about x single precision loses half its digits.
    const double X = x, Y = y, Z = z, W = w, n = 2 / (X * X + Y * Y + Z * Z + W * W);
    const double sinX = -n * (Y * Z - W * X);
    const double up = 1 - n * (X * X + Z * Z), upX = n * (X * Y + W * Z);
    const double cosX = std::hypot(up, upX);
    if (cosX < 1e-6)
        return {Snap(std::atan2(sinX, cosX)), Snap(std::atan2(-n * (X * Z - W * Y), 1 - n * (Y * Y + Z * Z))), 0};
    return {Snap(std::atan2(sinX, cosX)), Snap(std::atan2(n * (X * Z + W * Y), 1 - n * (X * X + Y * Y))), Snap(std::atan2(upX, up))};
}
}
