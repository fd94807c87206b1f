#include "engine/base/Curve.h"

#include <algorithm>

namespace engine
{
void ReadValue(const Source& source, sCurveKey& key)
{
    std::vector<float> numbers;
    ReadValue(source, numbers);
    if (numbers.size() < 2 || numbers.size() > 4)
        return source.Fail("a key is [time, value] or [time, value, steepness]");
    key = {numbers[0], numbers[1]};
    if (numbers.size() > 2)
    {
        key.m_Before = numbers[2];
        key.m_Behind = numbers.back();
    }
}

float Curve::At(float time) const
{
    if (m_Keys.empty())
        return 0;
    const auto isLater = [](float t, const sCurveKey& key) { return t < key.m_Time; };
    const auto next = std::upper_bound(m_Keys.begin(), m_Keys.end(), time, isLater);
    if (next == m_Keys.begin() || next == m_Keys.end())
        return next == m_Keys.begin() ? m_Keys.front().m_Value : m_Keys.back().m_Value;
    const sCurveKey &from = *(next - 1), &to = *next;
    const float length = to.m_Time - from.m_Time, t = (time - from.m_Time) / length;
    if (m_Form != eCurve::SMOOTH)
        return m_Form == eCurve::STEPS ? from.m_Value : Lerp(from.m_Value, to.m_Value, t);

    // The cubic that has both values and both steepnesses (Hermite).
    const auto i = std::size_t(next - m_Keys.begin());
    const float a = from.m_Behind.value_or(Steepness(i - 1)) * length, b = to.m_Before.value_or(Steepness(i)) * length;
    const float way = to.m_Value - from.m_Value;
    return from.m_Value + t * (a + t * (3 * way - 2 * a - b + t * (a + b - 2 * way)));
}

// Level at peaks and at both ends; elsewhere between those of the lines to both neighbours, nearer to the flatter one, which
// keeps the curve from swinging past its keys.
float Curve::Steepness(std::size_t key) const
{
    if (key == 0 || key + 1 == m_Keys.size())
        return 0;
    const auto line = [&](std::size_t to)
    { return (m_Keys[to].m_Value - m_Keys[to - 1].m_Value) / (m_Keys[to].m_Time - m_Keys[to - 1].m_Time); };
    const float before = line(key), behind = line(key + 1);
    // One of them has no end where the curve jumps.
    return before * behind > 0 ? 2 / (1 / before + 1 / behind) : 0;
}
}
