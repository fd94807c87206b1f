/*
 * Sorts the news of a list into calls of handlers that subclasses can override. OnNotify goes by
 * the type of the argument: a touch of the list, a slot, a button or a plain state. OnTouch,
 * OnSlot and OnButton then go by the state of the object they are given. OnSlot leaves the slot's
 * last sub state in m_LastItemContainerSubState, where OnTouch reads it to tell a cancelled touch
 * from a tap or a drag.
 */
#include "ui/widgets/lists/ItemManager.h"

#include "ui/widgets/buttons/UIButton.h"
#include "ui/widgets/lists/BaseItemController.h"
#include "ui/widgets/lists/ScrollDataItem.h"
#include "ui/widgets/lists/ScrollTouchController.h"

namespace game
{
ENGINE_FIELDS(ItemManager)

void ItemManager::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    // News from a subject that isn't a list is ignored.
    const Ref<BaseItemController> list = Cast<BaseItemController>(subject);
    if (!list)
        return;
    if (const auto touch = arguments.Get<Ref<ScrollTouchController>>())
        return OnTouch(*touch);
    if (const auto container = arguments.Get<Ref<ItemContainer>>())
        return OnSlot(*container);
    if (const auto button = arguments.Get<Ref<UIButton>>())
        return OnButton(*button);
    // This news names no entry, so the list is asked for the selected one.
    if (const auto state = arguments.Get<BaseItemController::eNotifyState>())
        switch (*state)
        {
        case BaseItemController::eNotifyState::ITEM_SELECTED:
            return OnScrollSelectItem(list->GetSelectedComponent());
        case BaseItemController::eNotifyState::ITEM_SNAPPED:
            return OnItemSnap(list->GetSelectedComponent());
        case BaseItemController::eNotifyState::SCROLL_STARTED:
            return OnScrollStarted(list->GetSelectedComponent());
        case BaseItemController::eNotifyState::SCROLL_FINISHED:
            return OnScrollFinished();
        }
}

void ItemManager::OnTouch(Ref<ScrollTouchController> touch)
{
    // An end without scrolling is a cancel if the slot's sub state is still TOUCH_FAIL. After a
    // tap or a drag it calls nothing here, since the slot has its own handlers.
    const bool isScrolling = touch->TouchSubState() == ScrollTouchController::eTouchSubState::TOUCH_SCROLL;
    if (touch->TouchState() == eTouchState::TOUCH_START)
    {
        // Without this, a tap from the touch before would hide a cancel of this one.
        m_LastItemContainerSubState = ItemContainer::eTouchSubState::TOUCH_FAIL;
        OnScrollTouchBegin(touch);
    }
    else if (touch->TouchState() == eTouchState::TOUCH_MOVE && isScrolling)
        OnScrollTouchMove(touch);
    else if (touch->TouchState() == eTouchState::TOUCH_END && isScrolling)
        OnScrollTouchEnd(touch);
    else if (touch->TouchState() == eTouchState::TOUCH_END && m_LastItemContainerSubState == ItemContainer::eTouchSubState::TOUCH_FAIL)
        OnScrollTouchCancel(touch);
}

void ItemManager::OnSlot(Ref<ItemContainer> container)
{
    using enum ItemContainer::eTouchSubState;
    // Kept for each piece of slot news, even where no handler follows, as with a move that is no
    // drag. A cancelled drag ends with TOUCH_FAIL and so reaches OnItemTouchCancel, not
    // OnItemTouchDrop.
    m_LastItemContainerSubState = container->TouchSubState();
    if (container->TouchState() == eTouchState::TOUCH_START)
        OnItemTouchBegin(container);
    else if (container->TouchState() == eTouchState::TOUCH_MOVE && m_LastItemContainerSubState == TOUCH_DRAG)
        OnItemTouchDrag(container);
    else if (container->TouchState() == eTouchState::TOUCH_END && m_LastItemContainerSubState == TOUCH_TAP)
        OnItemTouchTap(container);
    else if (container->TouchState() == eTouchState::TOUCH_END && m_LastItemContainerSubState == TOUCH_DRAG)
        OnItemTouchDrop(container);
    else if (container->TouchState() == eTouchState::TOUCH_END)
        OnItemTouchCancel(container);
}

void ItemManager::OnButton(Ref<UIButton> button)
{
    // A cancel counts as a release, so a button that was told as down is also told as up.
    if (button->State() == eButtonState::BUTTON_DOWN)
        OnButtonDown(button);
    else if (button->State() == eButtonState::BUTTON_UP || button->State() == eButtonState::BUTTON_CANCEL)
        OnButtonUp(button);
    else if (button->State() == eButtonState::BUTTON_FIRE)
        OnButtonFire(button);
}

void ItemManager::OnScrollTouchMove(Ref<ScrollTouchController>)
{
    // The field is emptied before the cancel, so news that comes back from it finds no held
    // button, and further moves don't cancel it again.
    if (const Ref<UIButton> button = std::exchange(m_DownButton, {}))
        button->CancelButton();
}
}
