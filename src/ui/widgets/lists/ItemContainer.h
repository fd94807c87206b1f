#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/touch/TouchableComponent.h"

namespace engine
{
class AudioClip;
class Camera;
}

namespace game
{
class BaseItemController;
class ScrollDataItem;
class UIButton;

// How far a touch of a list or a slot has come, as their observers read it.
enum class eTouchState
{
    TOUCH_START,
    TOUCH_MOVE,
    TOUCH_END,
    // None is going on.
    TOUCH_FAIL,
};

// A slot of a scroll list. It shows one entry at a time, and tells its list when it is touched, and whether that was a tap.
// Its news has no argument, or a UIButton on its entry that has been pressed.
class ItemContainer : public SubjectObserver, public ITouchable
{
    ENGINE_CLASS(ItemContainer, SubjectObserver)

public:
    // What the touch has become.
    enum class eTouchSubState
    {
        TOUCH_FAIL,
        TOUCH_TAP,
        // It is being pulled out of its list.
        TOUCH_DRAG,
    };

    eTouchState TouchState() const { return m_TouchState; }
    eTouchSubState TouchSubState() const { return m_TouchSubState; }
    // In the world, where the finger is or was last.
    Vector3 CurrentTouchedPosition() const { return m_CurrentTouchedPosition; }

    Ref<ScrollDataItem> GetScrollDataItem() const { return m_ScrollDataItem; }
    void SetScrollDataItem(Ref<ScrollDataItem> dataItem);
    // The entry's picture, which hangs below the slot.
    Ref<SceneObject> Item() const { return m_Item; }
    void SetItem(Ref<SceneObject> item) { m_Item = item; }
    // Gives the picture back to its entry.
    void AssignItemAsScrollDataItemChild();

    // Its list, which observes it.
    Ref<BaseItemController> ScrollController() const { return m_ScrollController; }
    void SetScrollController(Ref<BaseItemController> controller);

    void SetTouchPriority(eTouchPriority priority);
    void SetHandleMultipleTouch(bool handleMultipleTouch);
    // Whether buttons on the entry can be pressed too.
    bool DetectButtons() const { return m_DetectButtons; }
    void SetDetectButtons(bool detectButtons);
    TouchHandler& GetTouchHandler() { return m_Touch.GetTouchHandler(); }

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

    // Of the entry that it shows.
    std::string m_ItemId;
    Ref<AudioClip> m_SFXTouchBegin, m_SFXTouchEnded, m_SFXTap;
    // As its list is.
    bool m_IsVertical = false;
    // How much of the screen a finger must cross for a touch to be no tap. 0 for never.
    float m_MoveThreshold = 0;
    // While it is set, the slot can't be touched.
    bool m_IsAnimating = false;

protected:
    void OnStart() override;
    void OnDestroy() override;

    // Not while the list moves, unless that allows it.
    bool CanTouchStart() const;
    bool CanTouchMove() const;
    bool CanTouchEnd() const;
    // The touch began here, has not moved, ends here, and no other finger holds the slot: a tap.
    void CheckEndTapAction(const TouchEvent& event);
    virtual void PlayTapSFX();
    virtual void ResetTouchStates();

    virtual void OnItemChanged(Ref<ScrollDataItem>, Ref<ScrollDataItem>) {}
    virtual void OnScrollDataItemChanged(Ref<ScrollDataItem>) {}

    // In the world, at the depth of the camera; or as far away as something else is.
    Vector3 FingerPoint(const TouchEvent& event, float depth = 0) const;

    // That of the controls when none is set.
    Ref<Camera> m_AssignedCamera;
    Ref<ScrollDataItem> m_ScrollDataItem;
    Ref<SceneObject> m_Item;
    Ref<BaseItemController> m_ScrollController;

    eTouchState m_TouchState = eTouchState::TOUCH_END;
    eTouchSubState m_TouchSubState = eTouchSubState::TOUCH_FAIL;
    // When the touch began: from the finger to the slot, where the slot stood on the screen, and where the finger was.
    Vector3 m_OffSet, m_ScreenPoint, m_LastTouchedPosition;
    Vector3 m_CurrentTouchedPosition;

private:
    eTouchPriority m_TouchPriority = eTouchPriority::INTERFACE6;
    bool m_HandleMultipleTouch = true;
    bool m_DetectButtons = false;
    Vector2 m_TouchBeginPosition;
    TouchableComponent m_Touch{this, true};
};
}
