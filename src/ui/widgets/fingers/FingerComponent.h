#pragma once

#include "engine/Engine.h"

namespace engine
{
class Camera;
}

namespace game
{
// Marks a finger in the world: it follows one touch, always as far away as it is.
class FingerComponent : public Component
{
    ENGINE_CLASS(FingerComponent, Component)

public:
    // -1 while it follows none.
    int FingerId() const { return m_FingerId; }
    bool IsActive() const { return m_FingerId != -1; }
    Vector3 Position() const { return Owner()->Position(); }
    // Since the last frame.
    Vector3 DeltaPosition() const { return Position() - m_LastPosition; }
    // More than a trembling finger does, with the threshold.
    bool IsMoving(bool useThreshold) const;
    // One that doesn't move goes every way.
    bool IsMovingInSameDirection(Ref<FingerComponent> finger) const;

    void SetCamera(Ref<Camera> camera) { m_Camera = camera; }
    // Goes to its finger, without having moved.
    void InitPosition();
    // Called once when the finger is lifted.
    void SetOnFingerEnded(std::function<void()> callback) { m_OnFingerEndedDelegate = std::move(callback); }

    // For the FingerController.
    void SetFingerId(int fingerId) { m_FingerId = fingerId; }
    void EndFinger();

protected:
    void OnStart() override { m_LastPosition = Position(); }
    void OnFrame() override;

private:
    void SetPosition();

    // The main one when none is set.
    Ref<Camera> m_Camera;
    std::function<void()> m_OnFingerEndedDelegate;
    Vector3 m_LastPosition;
    int m_FingerId = -1;
};
}
