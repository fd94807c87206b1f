/*
 * Ties the curve of one way through a track piece to its anchors, and turns places into ratios and
 * ratios into points and directions. On creation a path enters the shared registry under an id of
 * its own, then moves its tips onto the anchors, and only then calculates its points, since these
 * follow from the tips. Links to neighbours are mere ids, and the walk over the network looks them
 * up in that registry. Paths with equally spaced points answer from their point list, the others
 * leave that to the base class.
 */
#include "game/track/TrackPath.h"

#include "engine/base/PerRun.h"
#include "engine/data/Cryptography.h"
#include "game/track/TrackAnchor.h"

#include <algorithm>
#include <unordered_set>

namespace game
{
ENGINE_FIELDS(TrackPath, m_Id, m_ConnectingPaths, m_StartAnchor, m_EndAnchor, m_AlternatePaths, m_IsPathActive, m_ExcludingPaths, m_Normals,
              m_AreTipsInitialized)

namespace
{
PerRun<TrackPath::ById> s_All;
}

const TrackPath::ById& TrackPath::All() { return *s_All; }

void TrackPath::OnCreate()
{
    Super::OnCreate();
    TakeId();
    AssignAnchorsToPath();
    PreCalculatePoints();
    for (const Ref<TrackPath>& excluded : m_ExcludingPaths)
        if (excluded)
            RemoveConnectingPath(excluded->m_Id);
}

void TrackPath::OnDestroy()
{
    // Only an entry that points at this very path is erased; another path that holds the id stays
    // registered.
    if (const auto found = s_All->find(m_Id); found != s_All->end() && found->second == Ref(this))
        s_All->erase(found);
    Super::OnDestroy();
}

// All pieces made from one template carry its ids. The first keeps them, every later one gets its own.
void TrackPath::TakeId()
{
    // Must run before others link to this path: neighbours store the id itself, and a later change
    // would leave them with a dead one.
    if (m_Id.empty() || s_All->contains(m_Id))
        m_Id = MakeGuid();
    s_All->emplace(m_Id, this);
}

// Joining

const std::vector<Ref<TrackAnchor>>& TrackPath::Anchors() const
{
    // Filled at the first call that finds an anchor, then kept, so anchors exchanged later don't
    // show here. A missing anchor is left out: the list can hold fewer than two.
    if (m_TrackAnchors.empty())
        for (const Ref<TrackAnchor>& anchor : {m_StartAnchor, m_EndAnchor})
            if (anchor)
                m_TrackAnchors.push_back(anchor);
    return m_TrackAnchors;
}

void TrackPath::AssignAnchorsToPath()
{
    // The tips and their handles are taken by index from both ends of the list, which a shorter
    // list would not have.
    assert(m_Points.size() >= MIN_POINT_COUNT);
    JoinAnchor(m_StartAnchor, m_Points[0], m_Points[1]);
    JoinAnchor(m_EndAnchor, m_Points.back(), m_Points[m_Points.size() - 2]);
    // Once both anchors have shaped their handles, these are left alone, and later only the tips
    // follow the anchors. With one anchor missing the flag stays false.
    m_AreTipsInitialized = m_StartAnchor && m_EndAnchor;
    for (const Ref<TrackAnchor>& anchor : {m_EndAnchor, m_StartAnchor})
        if (anchor)
            anchor->AddTrackPath(this);
    UpdateTipsNormals();
}

// An anchor looks out of its piece, so the path comes from behind it.
void TrackPath::JoinAnchor(Ref<TrackAnchor> anchor, Vector3& tip, Vector3& handle) const
{
    if (!anchor)
        return;
    const Ref<SceneObject> place = anchor->AnchorPosition();
    // With an anchor at (0, 0, 2) in the path's space that looks along +z, the tip becomes (0, 0,
    // 2) and the handle (0, 0, 1), so the curve leaves the piece in the anchor's direction.
    tip = Owner()->ToLocal(place->Position());
    if (!m_AreTipsInitialized)
        handle = tip - Owner()->DirectionToLocal(place->Forward()) * TIP_BEZIER_HANDLE_OFFSET;
}

bool TrackPath::IsConnectedTo(std::string_view id) const
{
    return std::find(m_ConnectingPaths.begin(), m_ConnectingPaths.end(), id) != m_ConnectingPaths.end();
}

bool TrackPath::AddConnectingPath(const std::string& id)
{
    if (IsConnectedTo(id))
        return false;
    m_ConnectingPaths.push_back(id);
    return true;
}

bool TrackPath::RemoveConnectingPath(std::string_view id)
{
    // Takes out the first match only. That is enough for ids that came through AddConnectingPath,
    // which refuses duplicates.
    const auto found = std::find(m_ConnectingPaths.begin(), m_ConnectingPaths.end(), id);
    if (found == m_ConnectingPaths.end())
        return false;
    m_ConnectingPaths.erase(found);
    return true;
}

std::vector<Ref<TrackPath>> TrackPath::GetAllReachableTrackPaths()
{
    // Depth first: if A leads to B and C, and B to C, the result is A, B, C. The views in the set
    // point at this path's id and at the registry's keys, so the registry must not change during
    // the walk. Ids without a registered path are passed over.
    std::vector<Ref<TrackPath>> reachable;
    std::unordered_set<std::string_view> seen;
    const auto explore = [&](const auto& self, Ref<TrackPath> path) -> void
    {
        reachable.push_back(path);
        for (const std::string& id : path->m_ConnectingPaths)
            if (const auto next = s_All->find(id); next != s_All->end() && seen.insert(next->first).second)
                self(self, next->second);
    };
    seen.insert(m_Id);
    explore(explore, this);
    return reachable;
}

Ref<TrackPath> TrackPath::GetAlternatePath(std::string_view name)
{
    if (m_AlternatePaths.empty())
        return this;
    for (const AlternateTrackPath& alternate : m_AlternatePaths)
        if (name.empty() || alternate.m_PathName == name)
            return alternate.m_Path;
    return {};
}

// Shape

void TrackPath::PreCalculatePoints()
{
    // The base class goes first, because the segments are cut from the points it calculates.
    Super::PreCalculatePoints();
    if (m_CurveDefinition == eCurveDefinition::DISTANCE && m_PointDistance > 0)
        m_PathSegmentsHandler.GeneratePathSegments(PathPoints(), m_PointDistance);
}

void TrackPath::UpdateLength()
{
    Super::UpdateLength();
    // Inner keys keep their ratio and get a new distance: one at ratio 0.25 moves to 2 when the
    // length becomes 8. The last key is set in UpdateTipsNormals.
    for (std::size_t i = 1; i + 1 < m_Normals.size(); ++i)
        m_Normals[i].m_Distance = Length() * m_Normals[i].m_Ratio;
}

void TrackPath::OnPathUpdated()
{
    Super::OnPathUpdated();
    UpdateTipsNormals();
    PreCalculatePoints();
}

void TrackPath::UpdateTipsNormals()
{
    // GetLocalVector relies on a list that isn't empty, so this has to run before it.
    if (m_Normals.empty())
        m_Normals.resize(2);
    m_Normals.back().m_Distance = Length();
    m_Normals.back().m_Ratio = 1;
}

// The points of such a path lie equally far apart, so the place of a point among them is its ratio.
Vector3 TrackPath::GetPointOnPath(float ratio, eSpace space) const
{
    if (m_CurveDefinition != eCurveDefinition::DISTANCE)
        return Super::GetPointOnPath(ratio, space);

    const std::vector<Vector3>& points = PathPoints();
    // With 11 points, ratio 0.25 gives place 2.5, halfway between points 2 and 3. At ratio 1 both
    // indices are 10, which keeps the read inside the list.
    const float place = std::clamp(ratio, 0.0f, 1.0f) * float(points.size() - 1);
    const std::size_t before = std::size_t(place), after = std::min(before + 1, points.size() - 1);
    const Vector3 point = Lerp(points[before], points[after], place - float(before));
    return space == eSpace::WORLD ? Owner()->ToWorld(point) : point;
}

float TrackPath::GetNearestPoint(Vector3 point, float ratioIncrement, eSpace space) const
{
    // The increment matters only to this search by the base class; the segments don't need it.
    if (m_PathSegmentsHandler.IsEmpty())
        return Super::GetNearestPoint(point, ratioIncrement, space);

    if (space == eSpace::WORLD)
        point = Owner()->ToLocal(point);
    const std::vector<Vector3>& points = PathPoints();
    const std::size_t last = points.size() - 1, nearest = m_PathSegmentsHandler.FindNearestPoint(points, point);

    // Between the nearest point and the nearer of its neighbours. At an end that is the end itself.
    const std::size_t before = nearest > 0 ? nearest - 1 : 0, after = std::min(nearest + 1, last);
    const bool isBehind = (points[before] - point).SquaredLength() < (points[after] - point).SquaredLength();
    const std::size_t from = isBehind ? before : nearest, to = isBehind ? nearest : after;
    const Vector3 step = points[to] - points[from];
    // A step of no length, as at an end, counts as 0 and avoids a division by zero. With 11
    // points, a quarter of the way from point 4 to 5 gives 4.25 / 10 = 0.425.
    const float along = step.Length() > 0 ? std::abs(Vector3::Dot(point - points[from], step)) / step.SquaredLength() : 0;
    return (float(from) + float(to - from) * along) / float(last);
}

Vector3 TrackPath::GetLocalVector(float ratio, Vector3 vector) const
{
    // Finds the two keys around the distance and blends between them. With keys at 0, 4 and 10 on
    // a length of 10, ratio 0.7 is distance 7, so the share between the last two is 0.5.
    const float distance = Length() * ratio;
    std::size_t before = 0, after = m_Normals.size() - 1;
    for (std::size_t i = 0; i + 1 < m_Normals.size(); ++i)
        if (m_Normals[i].m_Distance <= distance && distance <= m_Normals[i + 1].m_Distance)
        {
            before = i;
            after = i + 1;
            break;
        }
    const auto turn = [&](const NormalData& key) { return Quaternion::FromAngles(key.m_Normal) * vector; };
    const float from = m_Normals[before].m_Distance, to = m_Normals[after].m_Distance;
    // Two keys at one distance leave nothing to divide by, and the earlier one counts.
    const float share = to > from ? std::clamp((distance - from) / (to - from), 0.0f, 1.0f) : 0;
    return Slerp(turn(m_Normals[before]), turn(m_Normals[after]), share);
}

// At the very ends the handles say it exactly.
Vector3 TrackPath::GetLocalForward(float ratio) const
{
    if (!IsPreCalculated())
        return {};
    const std::vector<Vector3>& points = ratio == 0 || ratio == 1 ? m_Points : PathPoints();
    const std::size_t place = ratio < 1 ? std::size_t(float(points.size()) * ratio) : points.size() - 1;
    if (place + 1 < points.size())
    {
        // Points that coincide with this one are skipped, since they give no direction. If no
        // other follows, the result is zero.
        for (std::size_t i = place + 1; i < points.size(); ++i)
            if (points[i] != points[place])
                return (points[i] - points[place]).Normalized();
        return {};
    }
    // Nothing lies after the last point, so the direction comes from the nearest different point
    // before it.
    for (std::size_t i = place; i-- > 0;)
        if (points[i] != points[place])
            return (points[place] - points[i]).Normalized();
    return {};
}

void TrackPath::AddNormal(float distance)
{
    const NormalData key{distance, distance / Length(), {}};
    // Goes behind keys at the same distance and keeps the list sorted, as the search in
    // GetLocalVector needs. The distance isn't clamped, so it has to lie within the path, whose
    // length must not be zero.
    m_Normals.insert(std::ranges::upper_bound(m_Normals, distance, {}, &NormalData::m_Distance), key);
}

// Leading along

Vector3 TrackPath::GetForwardVectorOnPath(Vector3 position, Vector3 forward, float lookAhead, float ratioIncrement,
                                          bool ignoreForwardY) const
{
    if (ignoreForwardY)
        forward.y = 0;
    const float here = GetNearestPoint(position, ratioIncrement);
    float from = here, to = GetNearestPoint(position + forward.Normalized() * lookAhead, ratioIncrement);
    if (to == from)
    {
        // Near an end, what heads out of the piece there goes on that way.
        constexpr float STEP = 0.1f, NEAR_END = 0.05f;
        // For a forward of length 1 this means within about 72 degrees of the anchor's direction.
        // A missing anchor counts as not left.
        const auto leavesAt = [&](Ref<TrackAnchor> end) { return end && Vector3::Dot(forward, end->AnchorPosition()->Forward()) > 0.3f; };
        const bool isRising = here < NEAR_END ? !leavesAt(m_StartAnchor) : here > 1 - NEAR_END && leavesAt(m_EndAnchor);
        // At ratio 1, heading out, from becomes 0.9, and the way runs from there to the end, out
        // of the piece.
        from += isRising ? -STEP : STEP;
    }
    const Vector3 way = GetPointOnPath(to) - GetPointOnPath(from);
    // Two equal points have no direction, so the caller's forward comes back, not normalized.
    return way == Vector3() ? forward : way.Normalized();
}

Vector3 TrackPath::GetForwardVectorOnPathCross(Vector3 position, Vector3 right, float lookAhead, float ratioIncrement) const
{
    const Vector3 up = GetWorldUp(GetNearestPoint(position, ratioIncrement));
    // Right along +x and up along +y give a forward along +z.
    return GetForwardVectorOnPath(position, Vector3::Cross(right, up), lookAhead, ratioIncrement);
}

bool TrackPath::IsPointCloseToPath(Vector3 position, float maxDistance) const
{
    if (!m_PathSegmentsHandler.IsEmpty())
        return m_PathSegmentsHandler.IsPointWithinBounds(Owner()->ToLocal(position), maxDistance);
    return Vector3::Distance(GetPointOnPath(GetNearestPoint(position)), position) <= maxDistance;
}
}
