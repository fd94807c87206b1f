#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class TrackPath;

// To which side it is steered.
enum class eVehicleTurnState
{
    NONE,
    LEFT,
    RIGHT,
};

// Something that runs along the track: the cars of a train, the sparks that celebrate a closed loop, the seekers of a route.
// It stands on one path, so far from the end that it came in by.
class VehicleBase : public SubjectObserver
{
    ENGINE_CLASS(VehicleBase, SubjectObserver)

public:
    // Shorter moves do nothing.
    static constexpr float MOVEMENT_THRESHOLD = 0.00001f;
    // Steps in which the nearest place of a path is looked for.
    static constexpr float INCREMENT_RATIO = 0.1f;

    // None when it is off the track.
    Ref<TrackPath> CurrentTrackPath() const { return m_CurrentTrackPath; }
    void SetCurrentTrackPath(Ref<TrackPath> path);
    // Add handlers with AddOnce.
    Event<> m_OnCurrentTrackUpdated;

    // From the end that it came in by.
    float CurrentDistance() const { return m_CurrentDistance; }
    // Whether it runs from the start of its path to the end.
    bool IsTowardEnd() const { return m_IsTowardEnd; }
    // All moves added up.
    float TraveledDistance() const { return m_TraveledDistance; }
    // Whether it moves against its nose.
    virtual bool IsGoingBackwards() const { return m_IsGoingBackwards; }
    virtual void SetGoingBackwards(bool isGoingBackwards) { m_IsGoingBackwards = isGoingBackwards; }

    // Ids of the paths to take next, the next one first. Without any the track decides.
    const std::vector<std::string>& DestinationPathIds() const { return m_DestinationPathIds; }
    virtual void SetDestinationPathIds(std::vector<std::string> ids) { m_DestinationPathIds = std::move(ids); }
    virtual void ClearDestinationPathIds() { m_DestinationPathIds.clear(); }

    // Backwards it goes no further than to the end of its path, until it is sent somewhere.
    void ForceStopBackwards() { m_ForceStopBackwards = true; }
    virtual bool IsForceStopBackwards() const { return m_ForceStopBackwards; }
    // Kept for whoever steers it; to the left whenever it is put onto a path.
    virtual eVehicleTurnState VehicleTurnState() const { return m_VehicleTurnState; }
    virtual void SetVehicleTurnState(eVehicleTurnState state) { m_VehicleTurnState = state; }

    // Puts it onto a path, as near as can be to a place. Its nose decides which way it runs.
    virtual void InitPosition(Ref<TrackPath> path, Vector3 startPosition);
    // False when it did not get on: it hardly moved, or the track has ended. Then it is off the track and stays where it was.
    virtual bool MoveBy(float distance);
    // To another way through the same piece, by its name.
    void UseAlternatePath(std::string_view name);

    struct sPlace
    {
        Ref<TrackPath> m_Path;
        Vector3 m_Position;
        // The track leads no further.
        bool m_IsEnd = false;
    };
    // Where it would be after so long a way, over any number of pieces, or back on the piece behind. None off the track, and where there is
    // none behind.
    virtual std::optional<sPlace> GetAheadPosition(float distance) const;

protected:
    // The way on at the end of the path.
    virtual Ref<TrackPath> GetNextTrackPath();
    // The first of the ids, which is used up. The path that it stands on already doesn't count.
    Ref<TrackPath> TakeDestinationPath();
    // The way on that it will take there. Nothing is used up.
    virtual Ref<TrackPath> PreviewNextTrackPath(Ref<TrackPath> path, Vector3 exit) const;

    // So far from the end of a path that it came in by, with its nose along the rails.
    void PlaceOn(Ref<TrackPath> path, float distance, bool isTowardEnd);
    // Stays where it is. Nobody is told.
    void LeaveTrack() { m_CurrentTrackPath = nullptr, m_CurrentDistance = 0; }
    // From 0 at the start of a path to 1 at its end, for one who has come so far on it.
    static float RatioOn(const TrackPath& path, float distance, bool isTowardEnd);
    // Whether one who comes in at this place runs to the end of the path.
    static bool LeadsToEnd(const TrackPath& path, Vector3 entry);
    static Vector3 EndOf(const TrackPath& path, bool isEnd);
    // The ends of its path, before its nose and behind it.
    Vector3 ExitPosition() const { return EndOf(*m_CurrentTrackPath, m_IsTowardEnd); }
    Vector3 EntryPosition() const { return EndOf(*m_CurrentTrackPath, !m_IsTowardEnd); }

private:
    // Its nose points from so far behind it to so far ahead of it on the rails. Closer points would make it tremble in bends.
    static constexpr float LOOK_AT_DISTANCE = 0.02f;

    bool FindDirection(const TrackPath& path, Vector3 position) const;
    // The first of the ids. None while it doesn't go on there at this end: the vehicle has turned back, or the way is broken.
    Ref<TrackPath> FindDestinationPath(Vector3 exit) const;
    bool SwitchPath(float& distance);
    void LookAlongPath();
    void TriggerTrackAttachedEvents(Ref<TrackPath> from, float fromRatio);

    Ref<TrackPath> m_CurrentTrackPath;
    float m_CurrentDistance = 0;
    bool m_IsTowardEnd = false;
    float m_TraveledDistance = 0;
    std::vector<std::string> m_DestinationPathIds;
    bool m_IsGoingBackwards = false;
    bool m_ForceStopBackwards = false;
    eVehicleTurnState m_VehicleTurnState = eVehicleTurnState::LEFT;
    // Whether it sets off the markers that lie along paths.
    bool m_TriggerTrackAttachedEvents = false;
};
}
