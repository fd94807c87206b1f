#pragma once

#include "game/track/meshes/TrackProp.h"

namespace game
{
// One kind of thing along a track: where it stands, and how close.
class TrackPropsData : public Component
{
    ENGINE_CLASS(TrackPropsData, Component)

public:
    Ref<TrackProp> PropsTemplate() const { return m_PropsTemplate; }
    // From the path: to the right, upwards and ahead.
    Vector3 TrackOffset() const { return m_TrackOffset; }
    void SetTrackOffset(Vector3 offset) { m_TrackOffset = offset; }
    // Between the end of one and the beginning of the next.
    float SpacingOnTrack() const { return m_SpacingOnTrack; }
    // The part of the path on which they stand.
    float StartRatio() const { return std::clamp(m_StartRatio, 0.0f, 1.0f); }
    float EndRatio() const { return std::clamp(m_EndRatio, 0.0f, 1.0f); }

private:
    Ref<TrackProp> m_PropsTemplate;
    Vector3 m_TrackOffset;
    float m_SpacingOnTrack = 0;
    float m_StartRatio = 0;
    float m_EndRatio = 1;
};
}
