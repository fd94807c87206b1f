#pragma once

#include "game/track/TrackPath.h"

namespace game
{
// Shows the way that a path takes.
class BasePathRenderer : public Component
{
    ENGINE_CLASS(BasePathRenderer, Component)

public:
    static constexpr float DEFAULT_RUN_TIME_TRACK_DEFINITON = 0.5f;

    Ref<TrackPath> Path() const { return m_Path; }
    // These three count from the next update on.
    virtual void SetPath(Ref<TrackPath> path) { m_Path = path; }
    void SetTrackDefinition(float definition) { m_TrackDefinition = definition; }
    void SetVertexScale(Vector3 scale) { m_VertexScale = scale; }
    void SetVertexOffset(Vector3 offset) { m_VertexOffset = offset; }
    // Builds the mesh anew along the path as it is now.
    virtual void UpdateMesh() {}

protected:
    Ref<TrackPath> m_Path;
    // Parts of the mesh on each base length of the path.
    float m_TrackDefinition = DEFAULT_RUN_TIME_TRACK_DEFINITON;
    Vector3 m_VertexOffset;
    Vector3 m_VertexScale{1, 1, 1};
};
}
