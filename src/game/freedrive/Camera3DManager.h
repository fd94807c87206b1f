#pragma once

#include "core/singletons/SingletonComponent.h"
#include "engine/render/Camera.h"

namespace game
{
class Context;

// Moves the free camera. Its states say where to and how; it starts and arrives gently, and turns on the way.
class Camera3DManager : public SingletonComponent<Camera3DManager>
{
    ENGINE_CLASS(Camera3DManager, SingletonComponent<Camera3DManager>)

public:
    Ref<Camera> GetCamera() const { return m_Camera; }
    // Units a second at both ends of the way, and in its middle.
    void SetVelocities(float lowest, float highest) { m_MinVelocity = lowest, m_MaxVelocity = highest; }

    Vector3 CameraPositionTarget() const { return m_CameraPositionTarget; }
    // A new way begins here.
    void SetCameraPositionTarget(Vector3 target);
    Vector3 CameraLookAtTarget() const { return m_CameraLookAtTarget; }
    void SetCameraLookAtTarget(Vector3 target) { m_CameraLookAtTarget = target; }
    // The camera is at its target without a way.
    bool SnapToPosition() const { return m_SnapToPosition; }
    void SetSnapToPosition(bool isSnapping) { m_SnapToPosition = isSnapping; }
    // What it keeps in sight, and what carries it; for the states that need them.
    void SetLookAtObject(Ref<SceneObject> object) { m_LookAtObject = object; }
    void SetPiggyBackObject(Ref<SceneObject> object) { m_PiggyBackObject = object; }
    // Called once, when it arrives.
    std::function<void()> m_OnTargetReached;

    // Every frame, after the states.
    void UpdateCamera();
    // The place under a point of the screen on a level ground.
    Vector3 GetWorldPositionFromScreen(Vector2 screenPoint, float groundHeight) const;

private:
    Vector3 Travel();
    Vector3 TurnOnTheSpot() const;
    void CheckDestination();
    float DistanceToTarget() const;

    Ref<Camera> m_Camera;
    Ref<Context> m_CameraContext;
    float m_MinVelocity = 50, m_MaxVelocity = 100;
    float m_MinDistance = 0.0001f;

    Vector3 m_CameraPositionTarget, m_CameraLookAtTarget, m_CurrentLookAtPosition;
    // When the present way began.
    Vector3 m_InitialLookAtPosition;
    float m_InitialDistanceFromTargetPosition = 0;
    float m_Velocity = 0;
    Vector3 m_VelocityVector;
    bool m_SnapToPosition = false;
    Ref<SceneObject> m_LookAtObject, m_PiggyBackObject;
};
}
