#pragma once

#include "core/touch/TouchableComponent.h"
#include "engine/render/Camera.h"

namespace game
{
// Makes camera moves of the fingers that nobody else wants. One finger pans, and the camera glides on when it is lifted in full
// swing; a second one near it pinches.
class BuilderCameraTouchHandler : public Component, public ITouchable
{
    ENGINE_CLASS(BuilderCameraTouchHandler, Component)

public:
    // In each frame in which a finger is down, or the camera glides: the direction, and how far, by width and height. 100 is the whole
    // screen.
    std::function<void(Vector2 direction, Vector2 speedFactor)> m_OnDragged;
    // Two fingers begin to pinch, one of them has moved, or one is lifted.
    std::function<void(const TouchEvent& first, const TouchEvent& second)> m_OnPinchStarted;
    std::function<void(const TouchEvent& finger)> m_OnPinched;
    std::function<void()> m_OnPinchEnded;

    void Initialize(Ref<Camera> camera);
    void ActivateTouch();
    // Lets go of the fingers.
    void DeactivateTouch();

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    // Pixels that a finger moves in a frame before it leads anywhere.
    static constexpr float TOUCH_DIRECTION_THRESHOLD = 0.5f;
    static constexpr float BASE_SPEED_PER_FULL_SCREEN = 100;
    // What a glide loses in a second.
    static constexpr float DECELERATION_SPEED = 15;
    // Fingers so near each other pinch, as a part of the screen.
    static constexpr float MAXIMUM_DISTANCE_BETWEEN_FINGERS = 0.5f;

    bool CanPinch() const;
    void StartPinch(const TouchEvent& event);
    void EndPinch();
    bool IsPinchingPiece(const TouchEvent& event) const;

    Ref<Camera> m_Camera;
    TouchableComponent m_TouchableComponent{this, false};
    // Since the last finger was lifted.
    bool m_Touched = false;
    Vector2 m_DragDirection, m_PrevDragDirection;
    // Of a 60th of a second.
    Vector2 m_DragSpeedFactor;
    // Those that can pinch.
    std::map<int, TouchEvent> m_Fingers;
    bool m_IsInPinchZoom = false;
    // The two that do. Others on the glass have no part in it.
    std::pair<int, int> m_Pinching;
    // The finger that came down last, and when.
    std::pair<TouchEvent, double> m_Newest;
};
}
