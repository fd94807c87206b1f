#pragma once

#include "engine/Engine.h"

namespace game
{
// Where the driving camera may stand behind an engine, and what it looks at. Each engine has its own.
class TrainCameraAnchors : public Component
{
    ENGINE_CLASS(TrainCameraAnchors, Component)

public:
    static constexpr float ANTICIPATED_CAMERA_LOOK_AT_OFFSET = 0.3f;

    Ref<SceneObject> TrainCenterAnchor() const { return m_TrainCenterAnchor; }
    // Behind and above, for ordinary driving; further away for jumps and grinds; aside after a bump.
    Ref<SceneObject> CameraPositionAnchor() const { return m_CameraPositionAnchor; }
    Ref<SceneObject> FarCameraPositionAnchor() const { return m_FarCameraPositionAnchor; }
    Ref<SceneObject> BumpingCameraAnchor() const { return m_BumpingCameraAnchor; }
    // Runs ahead of the engine on the track.
    Ref<SceneObject> AnticipatedCameraLookAtAnchor() const { return m_AnticipatedCameraLookAtAnchor; }
    // A little above that, in the world or seen from the rails.
    Vector3 AnticipatedCameraLookAtAnchorPlusOffset() const
    {
        return m_AnticipatedCameraLookAtAnchor->Position() + Vector3{0, ANTICIPATED_CAMERA_LOOK_AT_OFFSET, 0};
    }
    Vector3 AnticipatedCameraLookAtAnchorPlusOffsetUpward() const
    {
        return AnticipatedCameraLookAtAnchorPlusOffset() + m_AnticipatedCameraLookAtAnchor->Up() * ANTICIPATED_CAMERA_LOOK_AT_OFFSET;
    }

private:
    Ref<SceneObject> m_TrainCenterAnchor, m_CameraPositionAnchor, m_FarCameraPositionAnchor;
    Ref<SceneObject> m_AnticipatedCameraLookAtAnchor, m_BumpingCameraAnchor, m_CameraLookAtAnchor, m_FarCameraLookAtAnchor;
};
}
