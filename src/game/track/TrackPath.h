#pragma once

#include "core/maths/BezierPath.h"
#include "game/track/NormalData.h"
#include "game/track/PathSegmentsHandler.h"

namespace game
{
class TrackAnchor;
class TrackPath;

// Another way that a vehicle may ask for by name.
struct AlternateTrackPath
{
    std::string m_PathName;
    Ref<TrackPath> m_Path;

    ENGINE_RECORD(m_PathName, m_Path)
};

// One way through a piece of track, from the anchor at one edge to the anchor at another. Trains stand on it by ratio: 0 at the
// start anchor, 1 at the end anchor.
//
// Which paths of other pieces go on from here is kept as a list of ids, since pieces come and go.
class TrackPath : public BezierPath
{
    ENGINE_CLASS(TrackPath, BezierPath)

public:
    // The handles at both ends have this length when they are made from the anchors.
    static constexpr float TIP_BEZIER_HANDLE_OFFSET = 1;

    // Every path of the track network by its id.
    using ById = std::unordered_map<std::string, Ref<TrackPath>>;
    static const ById& All();
    const std::string& Id() const { return m_Id; }
    Ref<TrackAnchor> StartAnchor() const { return m_StartAnchor; }
    Ref<TrackAnchor> EndAnchor() const { return m_EndAnchor; }
    // Start, then end.
    const std::vector<Ref<TrackAnchor>>& Anchors() const;

    // Ids of the paths of other pieces that go on at either end, in the order in which they were joined.
    const std::vector<std::string>& ConnectingPaths() const { return m_ConnectingPaths; }
    void SetConnectingPaths(std::vector<std::string> ids) { m_ConnectingPaths = std::move(ids); }
    bool IsConnectedTo(std::string_view id) const;
    // False when it was connected already.
    bool AddConnectingPath(const std::string& id);
    // False when it was not connected.
    bool RemoveConnectingPath(std::string_view id);
    // This one first, then all that can be driven to from here.
    std::vector<Ref<TrackPath>> GetAllReachableTrackPaths();

    // One that is switched off is never chosen as the way on.
    bool IsPathActive() const { return m_IsPathActive; }
    void SetPathActive(bool isActive) { m_IsPathActive = isActive; }

    // The path itself when it has no alternatives; the first of them without a name; none for an unknown name.
    Ref<TrackPath> GetAlternatePath(std::string_view name = {});

    Vector3 GetPointOnPath(float ratio, eSpace space = eSpace::WORLD) const override;
    float GetNearestPoint(Vector3 point, float ratioIncrement = RATIO_INCREMENT, eSpace space = eSpace::WORLD) const override;
    // Straight up from the rails, in the path's own space and in the world.
    Vector3 GetUp(float ratio) const { return GetLocalVector(ratio, {0, 1, 0}); }
    Vector3 GetWorldUp(float ratio) const { return Owner()->DirectionToWorld(GetUp(ratio)); }
    // Towards ratio 1, in the path's own space. Zero before the points are calculated.
    Vector3 GetLocalForward(float ratio) const;

    // For tools that lead things along a path without putting them on it.
    //
    // How something at this place travels on that heads roughly forward, or has its right side there. The way it heads is looked at so far
    // ahead.
    Vector3 GetForwardVectorOnPath(Vector3 position, Vector3 forward, float lookAhead, float ratioIncrement = RATIO_INCREMENT,
                                   bool ignoreForwardY = false) const;
    Vector3 GetForwardVectorOnPathCross(Vector3 position, Vector3 right, float lookAhead, float ratioIncrement = RATIO_INCREMENT) const;
    // A path whose points lie equally far apart is measured at the middles of its stretches.
    bool IsPointCloseToPath(Vector3 position, float maxDistance = 0.5f) const;
    // Level track at this distance from the start.
    void AddNormal(float distance);

    void PreCalculatePoints() override;
    void UpdateLength() override;
    void OnPathUpdated() override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void TakeId();
    void AssignAnchorsToPath();
    void JoinAnchor(Ref<TrackAnchor> anchor, Vector3& tip, Vector3& handle) const;
    void UpdateTipsNormals();
    Vector3 GetLocalVector(float ratio, Vector3 vector) const;

    std::string m_Id;
    std::vector<std::string> m_ConnectingPaths;
    Ref<TrackAnchor> m_StartAnchor, m_EndAnchor;
    std::vector<AlternateTrackPath> m_AlternatePaths;
    bool m_IsPathActive = true;
    // Those that must not go on from here, although they meet it.
    std::vector<Ref<TrackPath>> m_ExcludingPaths;
    // Sorted. The first and the last stand at the ends.
    std::vector<NormalData> m_Normals;
    // The first and the last handle are as they should be.
    bool m_AreTipsInitialized = false;

    // Only for paths whose points lie equally far apart.
    PathSegmentsHandler m_PathSegmentsHandler;
    mutable std::vector<Ref<TrackAnchor>> m_TrackAnchors;
};
}
