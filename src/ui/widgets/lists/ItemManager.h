#pragma once

#include "core/notifications/SubjectObserver.h"
#include "ui/widgets/lists/ItemContainer.h"

namespace game
{
class ScrollTouchController;

// Hears the lists among its subjects, and makes calls of their news.
class ItemManager : public SubjectObserver
{
    ENGINE_CLASS(ItemManager, SubjectObserver)

public:
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    // A slot: touched, tapped, pulled, dropped, let go.
    virtual void OnItemTouchBegin(Ref<ItemContainer>) {}
    virtual void OnItemTouchTap(Ref<ItemContainer>) {}
    virtual void OnItemTouchDrop(Ref<ItemContainer>) {}
    virtual void OnItemTouchDrag(Ref<ItemContainer>) {}
    virtual void OnItemTouchCancel(Ref<ItemContainer>) {}
    // A button on an entry. Scrolling the list cancels one that is held.
    virtual void OnButtonDown(Ref<UIButton> button) { m_DownButton = button; }
    virtual void OnButtonUp(Ref<UIButton>) { m_DownButton = nullptr; }
    virtual void OnButtonFire(Ref<UIButton>) {}
    // The list under the finger. Cancel means that it neither scrolled nor was an entry touched.
    virtual void OnScrollTouchBegin(Ref<ScrollTouchController>) {}
    virtual void OnScrollTouchMove(Ref<ScrollTouchController> touch);
    virtual void OnScrollTouchEnd(Ref<ScrollTouchController>) {}
    virtual void OnScrollTouchCancel(Ref<ScrollTouchController>) {}
    // With the selected entry.
    virtual void OnScrollSelectItem(Ref<ScrollDataItem>) {}
    virtual void OnItemSnap(Ref<ScrollDataItem>) {}
    virtual void OnScrollStarted(Ref<ScrollDataItem>) {}
    virtual void OnScrollFinished() {}

private:
    void OnTouch(Ref<ScrollTouchController> touch);
    void OnSlot(Ref<ItemContainer> container);
    void OnButton(Ref<UIButton> button);

    Ref<UIButton> m_DownButton;
    // Of the slot that was touched last.
    ItemContainer::eTouchSubState m_LastItemContainerSubState = ItemContainer::eTouchSubState::TOUCH_FAIL;
};
}
