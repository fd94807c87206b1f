#include "engine/tween/Ease.h"

#include <cmath>
#include <numbers>

namespace engine
{
namespace
{
constexpr double PI = std::numbers::pi;

// The members of eEase come in threes after LINEAR.
constexpr int FamilyOf(eEase kind) { return (int(kind) - 1) / 3; }
constexpr int FormOf(eEase kind) { return (int(kind) - 1) % 3; }

// A ball that falls from a height of 1, and then rises to a quarter, a sixteenth and a 64th of it. A fall from a height h takes
// √h of the first one's time, a bounce two such times: 1 + 2 (1/2 + 1/4 + 1/8) = 2.75 in all.
double Bounce(double time)
{
    constexpr double ALL = 2.75;
    time *= ALL;
    double start = -1, half = 1;
    while (time > start + 2 * half && half > 0.125)
    {
        start += 2 * half;
        half /= 2;
    }
    const double fromTop = time - start - half;
    return 1 - half * half + fromTop * fromTop;
}
}

double Ease::At(double time) const
{
    if (m_Curve)
        return m_Curve(float(time));
    if (m_Kind == eEase::LINEAR || time <= 0 || time >= 1)
        return time <= 0 ? 0 : time >= 1 ? 1 : time;
    switch (FormOf(m_Kind))
    {
    case 0:
        return In(time);
    case 1:
        return 1 - In(1 - time);
    default:
        return time < 0.5 ? In(time * 2) / 2 : 1 - In(2 - time * 2) / 2;
    }
}

// The form that starts gently; the others are made of it.
double Ease::In(double t) const
{
    switch (FamilyOf(m_Kind))
    {
    case FamilyOf(eEase::IN_SINE):
        return 1 - std::cos(t * PI / 2);
    case FamilyOf(eEase::IN_QUAD):
        return t * t;
    case FamilyOf(eEase::IN_CUBIC):
        return t * t * t;
    case FamilyOf(eEase::IN_QUART):
        return t * t * t * t;
    case FamilyOf(eEase::IN_QUINT):
        return t * t * t * t * t;
    case FamilyOf(eEase::IN_EXPO):
        return std::pow(2, 10 * (t - 1));
    case FamilyOf(eEase::IN_CIRC):
        return 1 - std::sqrt(1 - t * t);
    case FamilyOf(eEase::IN_BACK):
        return t * t * ((m_Overshoot + 1) * t - m_Overshoot);
    case FamilyOf(eEase::IN_ELASTIC):
        // A swing that grows from next to nothing; the last quarter of one leads up to the end.
        return std::pow(2, 10 * (t - 1)) * std::cos((t - 1) * 2 * PI / m_Period);
    default:
        return 1 - Bounce(1 - t);
    }
}
}
