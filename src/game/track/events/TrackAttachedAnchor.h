#pragma once

#include "engine/Engine.h"

namespace game
{
class TrackPath;

// Something that stands at a place of a path and follows it when its shape changes.
class TrackAttachedAnchor : public Component
{
    ENGINE_CLASS(TrackAttachedAnchor, Component)

public:
    // In the order in which they were made.
    static const std::vector<Ref<TrackAttachedAnchor>>& All();

    // None when it stands on no path.
    Ref<TrackPath> GetTrackPath() const { return m_TrackPath; }
    void SetTrackPath(Ref<TrackPath> path);
    float RatioOnPath() const { return m_RatioOnPath; }
    void SetRatioOnPath(float ratio);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Snap();

    Ref<TrackPath> m_TrackPath;
    float m_RatioOnPath = 0;
    // It looks against the path.
    bool m_IsReversed = false;
};
}
