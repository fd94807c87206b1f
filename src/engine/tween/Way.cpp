#include "engine/tween/Way.h"

#include <algorithm>

namespace engine
{
namespace
{
constexpr int LINES_PER_CURVE = 10;

// A curve from b to c that comes from a and leads on to d. It is as steep in b as the line from a to c, and so on.
Vector3 CatmullRom(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t)
{
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5f;
}
}

Way::Way(const std::vector<Vector3>& points, bool isCurved)
{
    std::vector<Vector3> places;
    for (const Vector3 point : points)
        if (places.empty() || !(places.back() == point))
            places.push_back(point);
    if (places.empty())
        return;

    Add(places[0]);
    for (std::size_t i = 1; i < places.size(); ++i)
    {
        const Vector3 from = places[i - 1], to = places[i];
        // The curve leaves the first point and reaches the last one as if it went straight on there.
        const Vector3 before = i > 1 ? places[i - 2] : from * 2 - to, after = i + 1 < places.size() ? places[i + 1] : to * 2 - from;
        for (int line = 1; isCurved && line < LINES_PER_CURVE; ++line)
            Add(CatmullRom(before, from, to, after, float(line) / LINES_PER_CURVE));
        Add(to);
    }
}

void Way::Add(Vector3 place)
{
    m_Corners.push_back({place, m_Corners.empty() ? 0 : Length() + Vector3::Distance(m_Corners.back().m_Place, place)});
}

Vector3 Way::At(double part) const
{
    if (m_Corners.size() < 2)
        return m_Corners.empty() ? Vector3() : m_Corners[0].m_Place;
    if (part == 0 || part == 1)
        return part == 0 ? m_Corners.front().m_Place : m_Corners.back().m_Place;
    const float distance = float(part * Length());
    const auto isBefore = [](const sCorner& corner, float d) { return corner.m_Distance < d; };
    const auto next = std::lower_bound(m_Corners.begin() + 1, m_Corners.end() - 1, distance, isBefore);
    const sCorner &from = *(next - 1), &to = *next;
    return from.m_Place + (to.m_Place - from.m_Place) * ((distance - from.m_Distance) / (to.m_Distance - from.m_Distance));
}
}
