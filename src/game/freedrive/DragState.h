#pragma once

#include "core/touch/TouchableComponent.h"
#include "engine/physics/Collider.h"
#include "game/freedrive/CameraState.h"

namespace game
{
// One finger pulls the ground along below the camera, which glides on when it is let go. Two fingers zoom: together they show all,
// apart they lead back to the vehicle.
class DragState : public CameraState, public ITouchable
{
    ENGINE_CLASS(DragState, CameraState)

public:
    // A finger has come down. Add handlers with AddOnce.
    Event<> m_OnDragBegin;

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;
    void UpdateState() override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    // Units a second, each second.
    static constexpr float DECELRATION_RATE = 200;
    static constexpr float MAX_VELOCITY = 200;
    // As a part of the screen.
    static constexpr float MIN_PINCH_DISTANCE = 0.05f;
    static constexpr float GROUND_HEIGHT = 10;

    bool IsZoomedOut() const;
    float FingerDistance() const;
    void Pinch();
    void Pan(Vector2 screenPosition);
    void MoveBy(Vector3 way);

    // The camera's target stays above it.
    Ref<BoxCollider> m_CameraBoundaries;

    TouchableComponent m_TouchableComponent{this, false};
    // Those that are down, with their places.
    std::map<int, Vector2> m_Fingers;
    Vector2 m_ScreenLastPosition;
    float m_FingerInitialViewportDistance = 0;
    Vector3 m_VelocityDirection;
    float m_VelocityMagnitude = 0;
    // Of the last two steps of a pan.
    double m_LastTime = 0, m_CurrentTime = 0;
};
}
