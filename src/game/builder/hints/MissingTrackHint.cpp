#include "game/builder/hints/MissingTrackHint.h"

#include "core/maths/BezierPath.h"
#include "game/builder/hints/GlowHint.h"
#include "game/builder/hints/PathHint.h"

namespace game
{
ENGINE_FIELDS(MissingTrackHint, m_NextGap, m_Way)

namespace
{
// As track lies: straight from one tile's edge to the next, and round where it turns. Seen from the first.
std::vector<Vector3> CurveThrough(std::vector<Vector3> tiles)
{
    const Vector3 first = tiles.front();
    for (Vector3& tile : tiles)
        tile -= first;
    std::vector<Vector3> points{tiles.front()};
    const auto leadTo = [&](Vector3 corner, Vector3 end)
    { points.insert(points.end(), {Lerp(points.back(), corner, 0.6f), Lerp(end, corner, 0.6f), end}); };
    for (std::size_t i = 1; i < tiles.size(); ++i)
        leadTo(tiles[i - 1], Lerp(tiles[i - 1], tiles[i], 0.5f));
    leadTo(tiles.back(), tiles.back());
    return points;
}
}

void MissingTrackHint::Show(const std::vector<Vector3>& gaps)
{
    m_NextGap->StopHint();
    m_Way->EndHint();
    if (gaps.empty())
        return;
    Owner()->SetPosition(gaps.front());
    m_NextGap->StartHint();
    // One gap needs no way.
    if (gaps.size() == 1)
        return;
    m_Way->MainPath()->Points() = CurveThrough(gaps);
    m_Way->MainPath()->OnPathUpdated();
    m_Way->MainPath()->PreCalculatePoints();
    m_Way->StartHint();
}
}
