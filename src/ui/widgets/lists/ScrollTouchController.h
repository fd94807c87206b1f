#pragma once

#include "core/touch/BaseTouchable.h"
#include "core/touch/TouchableComponent.h"
#include "ui/widgets/lists/ItemContainer.h"

namespace engine
{
class Camera;
}

namespace game
{
class BaseItemController;

// The area over a list that scrolls it. A touch scrolls once it has gone a little way; until then it may still be a tap on a slot,
// which gets the same touch.
class ScrollTouchController : public BaseTouchable, public ITouchable
{
    ENGINE_CLASS(ScrollTouchController, BaseTouchable)

public:
    // What the touch has become.
    enum class eTouchSubState
    {
        TOUCH_FAIL,
        TOUCH_SCROLL,
        // The finger has left the area sideways: the touch does nothing more.
        TOUCH_OUTSIDE,
    };

    eTouchState TouchState() const { return m_TouchState; }
    eTouchSubState TouchSubState() const { return m_TouchSubState; }
    // Where the middle of the area would be if the finger carried it.
    Vector3 DragPositionOffSet() const { return m_DragPositionOffset; }
    void SetDragPositionOffSet(Vector3 position) { m_DragPositionOffset = position; }
    Vector2 DragDeltaTolerance() const { return m_DragDeltaTolerance; }
    void CancelTouches() { m_Touch.GetTouchHandler().CancelAllTouches(); }

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;
    // Across the list; along it the finger may go anywhere.
    virtual bool IsTouchInsideCollider(const TouchEvent& event) const;

    Ref<BaseItemController> m_ScrollItemController;

private:
    Vector3 FingerPoint(const TouchEvent& event, float depth = 0) const;

    // That of the controls when none is set.
    Ref<Camera> m_AssignedCamera;
    bool m_DraggingOutsideCancels = true;
    bool m_HandleMutipleTouch = true;
    // Otherwise the list follows the first of several fingers.
    bool m_CancelPreviousTouches = true;
    // How far the finger goes before the list moves: to the side, and upwards.
    Vector2 m_DragDeltaTolerance{10, 10};
    // How far the list goes for each step of the finger.
    float m_TouchFactor = 1;

    // When the touch began: from the finger to the area, how far away that is, and where the finger was.
    Vector3 m_OffSet;
    float m_Depth = 0;
    Vector3 m_LastTouchedPosition;
    Vector3 m_DragPositionOffset;
    eTouchState m_TouchState = eTouchState::TOUCH_START;
    eTouchSubState m_TouchSubState = eTouchSubState::TOUCH_FAIL;
    TouchableComponent m_Touch{this, false};
};
}
