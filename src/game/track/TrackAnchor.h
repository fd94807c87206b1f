#pragma once

#include "engine/Engine.h"

namespace game
{
class TrackPath;

// The end of a piece of track, on the edge of its tile. It looks out of the piece. Where several paths of the piece begin, it
// decides which one a train takes.
class TrackAnchor : public Component
{
    ENGINE_CLASS(TrackAnchor, Component)

public:
    // Where the end is, and in which direction it looks.
    Ref<SceneObject> AnchorPosition() const { return Owner(); }
    // Those that begin or end here, in the order in which a junction hands them out.
    const std::vector<Ref<TrackPath>>& Paths() const { return m_Paths; }
    bool ContainsTrackPath(Ref<TrackPath> path) const;
    void AddTrackPath(Ref<TrackPath> path);

    // The way on for a train that comes in here. A junction hands out its paths in turn; elsewhere it is the preferred one, or
    // the first.
    Ref<TrackPath> GetTrackPath(Ref<TrackPath> preferred = {}, bool doCycle = true);
    // None lets it choose again.
    void SetForceTrackPath(Ref<TrackPath> path) { m_ForceTrackPath = path; }

    int CurrentPathIndex() const { return m_CurrentPath; }
    void SetCurrentPathIndex(int index) { m_CurrentPath = index; }
    // For whoever has taken a junction's turn and doesn't need it.
    void RevertToPreviousPath();

    // For tools that draw track from above: where the end looks, as a direction in the plane or in degrees against the clock. In the world
    // the piece may be mirrored.
    static Vector2 AngleToNormal(float angle);
    static float NormalToAngle(Vector2 normal);
    Vector2 GetLocalNormal() const { return m_LocalNormal; }
    void SetLocalNormal(Vector2 normal) { m_LocalNormal = normal; }
    Vector2 GetWorldNormal() const;
    void SetWorldNormal(float angle);
    float GetWorldNormalAngle() const;

protected:
    void OnCreate() override;

private:
    std::vector<Ref<TrackPath>> m_Paths;
    bool m_CyclePaths = false;
    Vector2 m_LocalNormal{1, 0};

    // How many of the paths are handed out in turn.
    int m_AlternatePathMaxCount = 0;
    int m_CurrentPath = 0;
    Ref<TrackPath> m_ForceTrackPath;
};
}
