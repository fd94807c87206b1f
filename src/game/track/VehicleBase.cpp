/*
 * Moves a vehicle along paths and from one to the next. Its place is a path, a distance from the
 * end behind its nose, and the flag m_IsTowardEnd; RatioOn turns these into the ratio that the
 * path understands. MoveBy adds to the distance, lets SwitchPath change over at a joint, and
 * PlaceOn then sets position and rotation. GetAheadPosition walks the same way without moving
 * anything or using up destination ids.
 */
#include "game/track/VehicleBase.h"

#include "game/track/TrackAnchor.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPath.h"
#include "game/track/events/TrackAttachedEventController.h"

namespace game
{
ENGINE_FIELDS(VehicleBase, m_CurrentTrackPath, m_TriggerTrackAttachedEvents)

void VehicleBase::SetCurrentTrackPath(Ref<TrackPath> path)
{
    m_CurrentTrackPath = path;
    // Raised for a null path too, and when the path is the same. In InitPosition and SwitchPath
    // the distance and direction are still the old ones at this moment.
    m_OnCurrentTrackUpdated.Raise();
}

// On a path

void VehicleBase::InitPosition(Ref<TrackPath> path, Vector3 startPosition)
{
    const bool isTowardEnd = FindDirection(*path, startPosition);
    const float ratio = path->GetNearestPoint(startPosition, INCREMENT_RATIO);
    SetCurrentTrackPath(path);
    // The ratio counts from the start of the path, the distance from the end behind the nose. On a
    // path of length 2, ratio 0.25 becomes 0.5 when it runs toward the end and 1.5 when it runs
    // toward the start.
    PlaceOn(path, (isTowardEnd ? ratio : 1 - ratio) * path->Length(), isTowardEnd);
    m_VehicleTurnState = eVehicleTurnState::LEFT;
}

void VehicleBase::UseAlternatePath(std::string_view name)
{
    const Ref<TrackPath> path = m_CurrentTrackPath ? m_CurrentTrackPath->GetAlternatePath(name) : nullptr;
    if (!path || path->Id() == m_CurrentTrackPath->Id())
        return;
    // The other way through must lead on to the same neighbours. Distance and direction are kept,
    // and the vehicle itself is only moved by the next PlaceOn.
    path->SetConnectingPaths(m_CurrentTrackPath->ConnectingPaths());
    SetCurrentTrackPath(path);
}

// The way in which the rails run under it tells, also in loops and where both ends of a piece lie side by side. When it stands
// across them, it takes the end that it looks at more.
bool VehicleBase::FindDirection(const TrackPath& path, Vector3 position) const
{
    constexpr float ACROSS = 0.3f;
    const Vector3 nose = Owner()->Forward();
    const float ratio = path.GetNearestPoint(position, INCREMENT_RATIO);
    const float along = Vector3::Dot(nose, path.Owner()->DirectionToWorld(path.GetLocalForward(ratio)));
    // With unit vectors, 0.3 means that the nose is up to about 73 degrees off the rails, in
    // either direction. Only beyond that are the ends asked.
    if (std::abs(along) > ACROSS)
        return along > 0;

    const auto outward = [&](Ref<TrackAnchor> anchor) { return Vector3::Dot(nose, anchor->AnchorPosition()->Forward()); };
    const float towards = outward(path.EndAnchor()) - outward(path.StartAnchor());
    return towards != 0 ? towards > 0 : along >= 0;
}

float VehicleBase::RatioOn(const TrackPath& path, float distance, bool isTowardEnd)
{
    // Clamped, so a distance outside the path gives one of its ends. On a length of 4, distance 1
    // is 0.25 toward the end and 0.75 toward the start.
    const float ratio = Clamp01(distance / path.Length());
    return isTowardEnd ? ratio : 1 - ratio;
}

bool VehicleBase::LeadsToEnd(const TrackPath& path, Vector3 entry)
{
    const auto distance = [&](Ref<TrackAnchor> anchor) { return Vector3::Distance(entry, anchor->AnchorPosition()->Position()); };
    return distance(path.StartAnchor()) < distance(path.EndAnchor());
}

Vector3 VehicleBase::EndOf(const TrackPath& path, bool isEnd)
{
    return (isEnd ? path.EndAnchor() : path.StartAnchor())->AnchorPosition()->Position();
}

void VehicleBase::PlaceOn(Ref<TrackPath> path, float distance, bool isTowardEnd)
{
    if (path != m_CurrentTrackPath)
        SetCurrentTrackPath(path);
    // Both must be set before LookAlongPath, which reads them.
    m_CurrentDistance = distance;
    m_IsTowardEnd = isTowardEnd;
    Owner()->SetPosition(path->GetPointOnPath(RatioOn(*path, distance, isTowardEnd)));
    LookAlongPath();
}

void VehicleBase::LookAlongPath()
{
    const TrackPath& path = *m_CurrentTrackPath;
    const float length = path.Length(), place = std::clamp(m_CurrentDistance, 0.0f, length);
    // The same on both sides, so that cars enter and leave bends without a jerk; at the very ends the one side must do.
    const float reach = std::clamp(std::min(place, length - place), LOOK_AT_DISTANCE / 20, LOOK_AT_DISTANCE);
    const auto point = [&](float at) { return path.GetPointOnPath(RatioOn(path, at, m_IsTowardEnd)); };
    const Vector3 forward = point(place + reach) - point(place - reach);
    // Two equal points give no direction, so the old rotation stays.
    if (forward.SquaredLength() > 0)
        Owner()->SetRotation(Quaternion::Look(forward, path.GetWorldUp(RatioOn(path, place, m_IsTowardEnd))));
}

// Moving

bool VehicleBase::MoveBy(float distance)
{
    // Written with a negation so that a distance that is not a number is turned away as well.
    if (!m_CurrentTrackPath || !(std::abs(distance) > MOVEMENT_THRESHOLD))
        return false;
    const Ref<TrackPath> from = m_CurrentTrackPath;
    // Taken before the move, as PlaceOn overwrites the distance and SwitchPath the direction.
    const float fromRatio = RatioOn(*from, m_CurrentDistance, m_IsTowardEnd);
    m_TraveledDistance += distance;

    float reached = m_CurrentDistance + distance;
    // The near end is only crossed when going backwards without a forced stop. Otherwise RatioOn
    // holds the vehicle at that end.
    const bool isBeyond = reached >= from->Length() || (reached <= 0 && IsGoingBackwards() && !IsForceStopBackwards());
    if (isBeyond && !SwitchPath(reached))
        return false;
    PlaceOn(m_CurrentTrackPath, reached, m_IsTowardEnd);
    if (m_TriggerTrackAttachedEvents)
        TriggerTrackAttachedEvents(from, fromRatio);
    return true;
}

// The distance becomes that on the new path.
bool VehicleBase::SwitchPath(float& distance)
{
    const bool isBehind = distance <= 0;
    // Joint and length belong to the old path and must be read before SetCurrentTrackPath replaces
    // it.
    const Vector3 joint = isBehind ? EntryPosition() : ExitPosition();
    const float length = m_CurrentTrackPath->Length();
    const Ref<TrackPath> next = GetNextTrackPath();
    SetCurrentTrackPath(next);
    if (!next)
        return false;
    // One that comes in backwards looks back at the joint.
    m_IsTowardEnd = LeadsToEnd(*next, joint) != isBehind;
    // Forwards, 2.3 on a path of length 2 becomes 0.3 on the next. Backwards, -0.2 becomes 2.8 on
    // a path of length 3, which is 0.2 from the joint.
    distance += isBehind ? next->Length() : -length;
    return true;
}

Ref<TrackPath> VehicleBase::GetNextTrackPath()
{
    if (const Ref<TrackPath> destination = TakeDestinationPath())
        return destination;
    // Asked at the joint itself, not where it is: on short paths it may still be nearer to the other end.
    return TrackController::Instance()->GetNextTrackPath(IsGoingBackwards() ? EntryPosition() : ExitPosition(), m_CurrentTrackPath);
}

Ref<TrackPath> VehicleBase::TakeDestinationPath()
{
    std::vector<std::string>& ids = m_DestinationPathIds;
    // Standing on A with the ids A, B, C, it drops A, takes B and keeps C. If B can't be reached
    // from this end, B and C stay and the track decides.
    if (!ids.empty() && ids.front() == m_CurrentTrackPath->Id())
        ids.erase(ids.begin());
    const Ref<TrackPath> next = FindDestinationPath(IsGoingBackwards() ? EntryPosition() : ExitPosition());
    if (next)
    {
        ids.erase(ids.begin());
        m_ForceStopBackwards = false;
    }
    return next;
}

Ref<TrackPath> VehicleBase::FindDestinationPath(Vector3 exit) const
{
    if (m_DestinationPathIds.empty())
        return {};
    const std::vector<Ref<TrackPath>> ways = TrackController::Instance()->GetNextTrackPaths(exit, m_CurrentTrackPath);
    const auto next = std::ranges::find(ways, m_DestinationPathIds.front(), &TrackPath::Id);
    return next == ways.end() ? Ref<TrackPath>() : *next;
}

// Looking ahead

Ref<TrackPath> VehicleBase::PreviewNextTrackPath(Ref<TrackPath> path, Vector3 exit) const
{
    // The ids count only for the step off the path it stands on. Further ahead the controller
    // alone is asked.
    const Ref<TrackPath> destination = path == m_CurrentTrackPath ? FindDestinationPath(exit) : nullptr;
    return destination ? destination : TrackController::Instance()->PreviewNextTrackPath(exit, path);
}

std::optional<VehicleBase::sPlace> VehicleBase::GetAheadPosition(float distance) const
{
    Ref<TrackPath> path = m_CurrentTrackPath;
    if (!path)
        return {};
    float way = m_CurrentDistance + distance;
    bool isTowardEnd = m_IsTowardEnd;
    // At distance 0.5, a way of -0.8 gives -0.3, which becomes 0.3 from the joint on the piece
    // behind. The loop below carries on from there if that piece is shorter. With a forced stop
    // the way stays negative, and RatioOn turns it into the near end.
    if (way < 0 && !IsForceStopBackwards())
    {
        const Vector3 joint = EntryPosition();
        path = TrackController::Instance()->PreviewNextTrackPath(joint, path);
        if (!path)
            return {};
        way = -way;
        isTowardEnd = LeadsToEnd(*path, joint);
    }
    // A way that ends exactly at a joint already counts as the start of the next path, as in
    // MoveBy.
    while (way >= path->Length())
    {
        const Vector3 joint = EndOf(*path, isTowardEnd);
        const Ref<TrackPath> next = PreviewNextTrackPath(path, joint);
        if (!next)
            return sPlace{path, joint, true};
        way -= path->Length();
        path = next;
        isTowardEnd = LeadsToEnd(*path, joint);
    }
    return sPlace{path, path->GetPointOnPath(RatioOn(*path, way, isTowardEnd))};
}

void VehicleBase::TriggerTrackAttachedEvents(Ref<TrackPath> from, float fromRatio)
{
    const float ratio = RatioOn(*m_CurrentTrackPath, m_CurrentDistance, m_IsTowardEnd);
    const auto events =
        TrackAttachedEventController::Instance()->GetAllTrackAttachedEventBetweenRatios(from, fromRatio, m_CurrentTrackPath, ratio);
    // The list was made before the first event is triggered, so one that moves the vehicle doesn't
    // change which others are asked. Whether each may run is asked right before its turn.
    for (const Ref<TrackAttachedEvent>& event : events)
        if (event && event->IsEventActive() && event->CanTriggerEvent(this))
            event->Trigger(this, true);
}
}
