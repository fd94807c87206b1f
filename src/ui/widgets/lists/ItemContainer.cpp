/*
 * Follows a touch on a slot from its beginning to its end, and passes on news of the buttons on
 * its entry. OnTouchBegan records where finger and slot are, OnTouchMoved makes it a move beyond
 * the threshold, and OnTouchEnded decides whether it was a tap. Observers read the states from the
 * slot while they are notified, so these are set before NotifyObservers and reset after it. The
 * CanTouch checks hold input back while the slot is animating or its list moves.
 */
#include "ui/widgets/lists/ItemContainer.h"

#include "audio/PlaySound.h"
#include "core/touch/TouchManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Screen.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/lists/BaseItemController.h"
#include "ui/widgets/lists/ScrollDataItem.h"

namespace game
{
ENGINE_FIELDS(ItemContainer, m_ItemId, m_SFXTouchBegin, m_SFXTouchEnded, m_SFXTap, m_IsVertical, m_MoveThreshold, m_AssignedCamera,
              m_ScrollDataItem, m_Item, m_TouchPriority, m_HandleMultipleTouch, m_DetectButtons)

void ItemContainer::OnStart()
{
    Super::OnStart();
    if (!m_AssignedCamera)
        m_AssignedCamera = CameraManager::Instance()->GUICamera();
    m_Touch.RegisterTouchComponent(m_TouchPriority);
    // These settings act on touches through the touch handler, so the setters are called with the
    // fields' own values to carry them there.
    SetDetectButtons(m_DetectButtons);
    SetHandleMultipleTouch(m_HandleMultipleTouch);
}

void ItemContainer::OnDestroy()
{
    Super::OnDestroy();
    m_Touch.UnregisterTouchComponent();
}

// Settings

void ItemContainer::SetScrollController(Ref<BaseItemController> controller)
{
    // The old list stops observing before the pointer changes; otherwise it would go on hearing of
    // a slot that is no longer its own.
    if (m_ScrollController)
        UnregisterObserver(m_ScrollController);
    m_ScrollController = controller;
    if (controller)
        RegisterObserver(controller);
}

void ItemContainer::SetTouchPriority(eTouchPriority priority) { GetTouchHandler().m_Priority = m_TouchPriority = priority; }

void ItemContainer::SetHandleMultipleTouch(bool handleMultipleTouch)
{
    GetTouchHandler().m_HandleMultipleTouch = m_HandleMultipleTouch = handleMultipleTouch;
}

// A slot that kept the touch for itself would hide the buttons on it.
void ItemContainer::SetDetectButtons(bool detectButtons)
{
    m_DetectButtons = detectButtons;
    GetTouchHandler().m_swallowsTouches = !detectButtons;
}

// What it shows

void ItemContainer::SetScrollDataItem(Ref<ScrollDataItem> dataItem)
{
    if (dataItem != m_ScrollDataItem)
    {
        if (dataItem)
            OnScrollDataItemChanged(dataItem);
        // Called while the field still holds the old entry, so that the hook gets both. Either may
        // be empty.
        OnItemChanged(m_ScrollDataItem, dataItem);
        m_ScrollDataItem = dataItem;
    }
    // The buttons are gathered anew even for the same entry, as its picture may have changed.
    // Those of the old one must be let go first, or they would still notify this slot.
    for (const Ref<Subject>& button : m_SubjectsList)
        if (button)
            button->UnregisterObserver(this);
    m_SubjectsList.clear();
    if (m_ScrollDataItem && m_ScrollDataItem->m_ToBeDisplayed)
        for (const Ref<UIButton>& button : m_ScrollDataItem->m_ToBeDisplayed->GetAllBelow<UIButton>(true))
            m_SubjectsList.push_back(button);
    RegisterSubjectsList();
}

void ItemContainer::AssignItemAsScrollDataItemChild()
{
    if (m_ScrollDataItem && m_Item)
        m_Item->AttachKeepingWorld(m_ScrollDataItem->Owner());
}

// Touches

bool ItemContainer::CanTouchStart() const { return m_TouchState != eTouchState::TOUCH_MOVE && CanTouchMove(); }

bool ItemContainer::CanTouchMove() const
{
    return !m_IsAnimating &&
           (!m_ScrollController || !m_ScrollController->IsItemControllerMoved() || m_ScrollController->AllowInputOnControllerMove());
}

// Stricter than CanTouchMove: a moving list rules out a tap even if it allows input meanwhile.
bool ItemContainer::CanTouchEnd() const { return !m_IsAnimating && (!m_ScrollController || !m_ScrollController->IsItemControllerMoved()); }

Vector3 ItemContainer::FingerPoint(const TouchEvent& event, float depth) const
{
    return m_AssignedCamera->ScreenToWorld({event.m_Position.x, event.m_Position.y, depth});
}

bool ItemContainer::OnTouchBegan(const TouchEvent& event)
{
    // While one touch has begun or moves, another finger is refused. ResetTouchStates opens the
    // slot again.
    if (!CanTouchStart() || m_TouchState == eTouchState::TOUCH_START)
        return false;
    m_TouchState = eTouchState::TOUCH_START;
    m_ScreenPoint = m_AssignedCamera->WorldToScreen(Owner()->Position());
    // Measured at the slot's own depth. A later finger point at that depth plus this offset gives
    // the slot's place, so a drag starts without a jump.
    m_OffSet = Owner()->Position() - FingerPoint(event, m_ScreenPoint.z);
    m_CurrentTouchedPosition = m_LastTouchedPosition = FingerPoint(event);
    m_TouchBeginPosition = event.m_Position;
    NotifyObservers();
    return true;
}

void ItemContainer::OnTouchMoved(const TouchEvent& event)
{
    const Vector2 way = (m_TouchBeginPosition - event.m_Position) / Vector2{float(Screen::Width()), float(Screen::HEIGHT)};
    // The mean of both shares of the screen. On 1000 by 2000, a way of 100 across and 200 down
    // gives (0.1 + 0.1) / 2 = 0.1, a move at a threshold of 0.05. At a threshold of 0 the share is
    // 0 and the check below returns.
    const float share = m_MoveThreshold > 0 ? (std::abs(way.x) + std::abs(way.y)) / 2 : 0;
    if (!CanTouchMove() || share <= m_MoveThreshold)
        return;
    m_TouchState = eTouchState::TOUCH_MOVE;
    m_CurrentTouchedPosition = FingerPoint(event);
}

void ItemContainer::OnTouchEnded(const TouchEvent& event)
{
    m_CurrentTouchedPosition = FingerPoint(event);
    if (CanTouchEnd())
        CheckEndTapAction(event);
    // Set after the tap check, which needs to find TOUCH_START.
    m_TouchState = eTouchState::TOUCH_END;
    if (event.m_Phase == eTouchPhase::CANCELED)
        m_TouchSubState = eTouchSubState::TOUCH_FAIL;
    NotifyObservers();
    ResetTouchStates();
}

void ItemContainer::CheckEndTapAction(const TouchEvent& event)
{
    // Here the sub state TOUCH_FAIL means that nothing has been decided yet; a drag has already
    // replaced it.
    if (TouchManager::IsInstanceNull() || m_TouchState != eTouchState::TOUCH_START || m_TouchSubState != eTouchSubState::TOUCH_FAIL ||
        event.m_IsWheel)
        return;
    const auto isOver = [&](int finger) { return TouchManager::Instance()->IsFingerOver(finger, Owner()); };
    // Another finger prevents the tap while it is over the slot. One that was claimed here but has
    // slid off doesn't.
    for (const auto& [finger, begin] : GetTouchHandler().m_claimedTouches)
        if (finger != event.m_Finger && isOver(finger))
            return;
    if (!GetTouchHandler().m_claimedTouches.contains(event.m_Finger) || !isOver(event.m_Finger))
        return;
    PlayTapSFX();
    m_TouchSubState = eTouchSubState::TOUCH_TAP;
}

void ItemContainer::PlayTapSFX() { PlaySound(m_SFXTap); }

void ItemContainer::ResetTouchStates()
{
    m_TouchState = eTouchState::TOUCH_FAIL;
    m_TouchSubState = eTouchSubState::TOUCH_FAIL;
}

// Buttons on the entry

void ItemContainer::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    const Ref<UIButton> button = Cast<UIButton>(subject);
    const auto state = arguments.Get<eButtonState>();
    if (!m_DetectButtons || !button || !state)
        return;
    // Each press state has to pass the check for its stage of a touch, and a cancel passes in any
    // case. So on a moving list that allows input, a button may go down and up but not fire.
    const bool isAllowed = state == eButtonState::BUTTON_DOWN   ? CanTouchStart()
                           : state == eButtonState::BUTTON_UP   ? CanTouchMove()
                           : state == eButtonState::BUTTON_FIRE ? CanTouchEnd()
                                                                : state == eButtonState::BUTTON_CANCEL;
    // A refused press is cancelled, so the button doesn't stay down. Idle news is dropped, and a
    // cancel is passed on without causing another.
    if (isAllowed)
        NotifyObservers(button);
    else if (state != eButtonState::BUTTON_IDLE && state != eButtonState::BUTTON_CANCEL)
        button->CancelButton();
}
}
