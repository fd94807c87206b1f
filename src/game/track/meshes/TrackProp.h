#pragma once

#include "engine/Engine.h"

namespace game
{
// A small thing that is repeated along a track, such as a sleeper. It knows how much of the track it takes.
class TrackProp : public Component
{
    ENGINE_CLASS(TrackProp, Component)

public:
    // Measures it between its two marks, when it has both.
    void Initialize();

    float Length() const { return m_Lenght; }
    // Its own place beside the track instead of the one that its kind has.
    bool OverrideTrackOffset() const { return m_OverrideTrackOffset; }
    Vector3 TrackOffsetOverride() const { return m_TrackOffsetOverride; }

private:
    Ref<SceneObject> m_LenghtAnchorA, m_LenghtAnchorB;
    float m_Lenght = 0;
    bool m_OverrideTrackOffset = false;
    Vector3 m_TrackOffsetOverride;
};
}
