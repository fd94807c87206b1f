/*
 * Picks a path at an end of track, and converts the direction of that end between the piece, the
 * world and degrees. A forced path goes before everything else, then comes the turn of a junction,
 * and elsewhere the preferred path. The turn is kept in m_CurrentPath, which callers can also
 * save, restore or take back.
 */
#include "game/track/TrackAnchor.h"

#include "engine/base/Angles.h"
#include "game/track/TrackPath.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(TrackAnchor, m_Paths, m_CyclePaths, m_LocalNormal)

void TrackAnchor::OnCreate()
{
    std::erase_if(m_Paths, [](const Ref<TrackPath>& path) { return !path; });
    // Counted once, after the empty slots are gone. Paths that AddTrackPath appends later lie
    // beyond this count and get no turn.
    m_AlternatePathMaxCount = int(m_Paths.size());
}

bool TrackAnchor::ContainsTrackPath(Ref<TrackPath> path) const { return std::find(m_Paths.begin(), m_Paths.end(), path) != m_Paths.end(); }

void TrackAnchor::AddTrackPath(Ref<TrackPath> path)
{
    if (!ContainsTrackPath(path))
        m_Paths.push_back(path);
}

Ref<TrackPath> TrackAnchor::GetTrackPath(Ref<TrackPath> preferred, bool doCycle)
{
    if (m_ForceTrackPath)
        return m_ForceTrackPath;
    if (m_Paths.empty())
        return {};
    if (!m_CyclePaths || m_AlternatePathMaxCount == 0)
        return preferred ? preferred : m_Paths.front();

    // The increment below does not wrap, so the index may stand one past the last: with two paths
    // the turns go 0, 1, 2, and 2 becomes 0 here.
    if (m_CurrentPath >= m_AlternatePathMaxCount)
        m_CurrentPath = 0;
    // One that is closed is passed over, unless all are.
    for (int i = 0; i < m_AlternatePathMaxCount && !m_Paths[m_CurrentPath]->IsPathActive(); ++i)
        m_CurrentPath = (m_CurrentPath + 1) % m_AlternatePathMaxCount;
    const Ref<TrackPath> path = m_Paths[m_CurrentPath];
    if (doCycle)
        ++m_CurrentPath;
    return path;
}

void TrackAnchor::RevertToPreviousPath()
{
    // With three paths, a turn of 0 goes back to 2.
    if (m_CyclePaths && --m_CurrentPath < 0)
        m_CurrentPath = m_AlternatePathMaxCount - 1;
}

// From above

Vector2 TrackAnchor::AngleToNormal(float angle) { return {std::cos(ToRadians(angle)), std::sin(ToRadians(angle))}; }
float TrackAnchor::NormalToAngle(Vector2 normal) { return ToDegrees(std::atan2(normal.y, normal.x)); }

Vector2 TrackAnchor::GetWorldNormal() const
{
    // Only the signs of the scale count, so a mirrored piece flips the direction and a larger one
    // does not lengthen it. The second component belongs to the world's z.
    const Vector3 scale = Owner()->Scale();
    return {std::copysign(1.0f, scale.x) * m_LocalNormal.x, std::copysign(1.0f, scale.z) * m_LocalNormal.y};
}

void TrackAnchor::SetWorldNormal(float angle)
{
    // The direction is first stored as it should look in the world, then mirrored into the piece.
    // Flipping a sign twice restores it, so GetWorldNormal serves for both ways.
    m_LocalNormal = AngleToNormal(Owner()->Rotation().ToAngles().y + angle);
    m_LocalNormal = GetWorldNormal();
}

// Not brought back into a fixed range, so it can differ from the angle that was set by a full
// turn: with a rotation of 90, setting 135 reads back as -135 - 90 = -225.
float TrackAnchor::GetWorldNormalAngle() const { return NormalToAngle(GetWorldNormal()) - Owner()->Rotation().ToAngles().y; }
}
