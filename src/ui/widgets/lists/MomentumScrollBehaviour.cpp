/*
 * Keeps the list moving after a flick and slows it down until it stops. OnScrollTouchEnd turns the
 * speed of the finger into m_CurrentVelocity; the base class then moves the list frame by frame
 * and calls CheckScrollEnd, which goes to Deccelerate while m_IsScrollingMomentum is set. When the
 * speed is used up, Settle takes over.
 */
#include "ui/widgets/lists/MomentumScrollBehaviour.h"

#include "ui/widgets/lists/ItemContainer.h"
#include "ui/widgets/lists/ScrollItemController.h"
#include "ui/widgets/lists/ScrollTouchController.h"

namespace game
{
MomentumScrollBehaviour::MomentumScrollBehaviour(Ref<ScrollItemController> list)
    : ScrollBehaviour(list), m_Decceleration(list->Decceleration()), m_IgnoreTapOnScrollingMomentum(list->IgnoreTapOnScrollingMomentum())
{
}

// m_WasCoasting is left alone: OnScrollTouchStart sets it just before the base class calls this,
// and OnItemContainerTouchEnd still has to read it.
void MomentumScrollBehaviour::ResetScrollState()
{
    ScrollBehaviour::ResetScrollState();
    m_IsScrollingMomentum = false;
    m_IsScrolling360 = false;
    m_RemainingDistanceToAutoScroll = 0;
}

// The area over the list hears of a touch before the slot below it, and stops the list.
bool MomentumScrollBehaviour::OnScrollTouchStart(Ref<ScrollTouchController> touch)
{
    // Read first, as the base call resets m_IsScrollingMomentum.
    m_WasCoasting = m_IsScrollingMomentum;
    return ScrollBehaviour::OnScrollTouchStart(touch);
}

void MomentumScrollBehaviour::OnScrollTouchEnd(Ref<ScrollTouchController> touch)
{
    // Cleared for the next touch, which would otherwise count as a push even if it never moved.
    const bool isPushed = std::exchange(m_IsWithinDragAngle, false);
    // A tap on a slot may have sent the list there just now. That holds, also when the finger has slipped.
    if (IsScrolling())
        return m_ScrollItemController->NotifyObservers(touch);
    if (!isPushed)
        Settle(false);
    else if (const float velocity = ReleaseVelocity(touch->DragPositionOffSet()).value_or(0); velocity != 0)
        ScrollAtMomemtumVelocity(velocity);
    m_ScrollItemController->NotifyObservers(touch);
}

void MomentumScrollBehaviour::OnItemContainerTouchEnd(Ref<ItemContainer> container)
{
    m_IsItemContainerDragged = false;
    // The exchange stands on the left, so that the flag is cleared in any case.
    const bool isStopping = std::exchange(m_WasCoasting, false) || m_IsScrollingMomentum;
    // The list coasts and has moved since the last reset: it goes on, and the slot is not
    // reported.
    if (m_IsScrollingMomentum && m_IsScrollControllerMoved)
        return;
    m_IsScrollingMomentum = false;
    if (isStopping && m_IgnoreTapOnScrollingMomentum && container->TouchSubState() != ItemContainer::eTouchSubState::TOUCH_DRAG)
        return;
    m_ScrollItemController->NotifyObservers(container);
}

void MomentumScrollBehaviour::ScrollTo(float velocity, int dataIndex, bool scrollToClosest, bool ignoreCurrentIndex)
{
    // Otherwise CheckScrollEnd would go on decelerating and not look for the goal.
    if (IsScrollable())
        m_IsScrollingMomentum = false;
    ScrollBehaviour::ScrollTo(velocity, dataIndex, scrollToClosest, ignoreCurrentIndex);
}

void MomentumScrollBehaviour::ScrollAtMomemtumVelocity(float velocity)
{
    m_IsScrollingMomentum = true;
    m_IsScrolling = true;
    m_CurrentVelocity = std::abs(velocity);
    m_IsScrollingUpwards = velocity > 0;
}

void MomentumScrollBehaviour::Scroll360()
{
    if (!IsScrollable())
        return;
    // A distance of 200 and a deceleration of 100 give a speed of √40000 = 200.
    m_RemainingDistanceToAutoScroll = m_ScrollItemController->CalculateScrollerDistance();
    m_IsScrolling360 = true;
    // Upwards, or to the right. It ends where the deceleration makes it stop: v² = 2·s·a.
    const float velocity = std::sqrt(2 * m_RemainingDistanceToAutoScroll * m_Decceleration);
    ScrollAtMomemtumVelocity(m_ScrollItemController->IsVertical() ? velocity : -velocity);
}

// Coasting into an end of the list has already reset m_IsScrollingMomentum, so the base method
// runs, finds m_IsScrolling off and finishes the scroll.
void MomentumScrollBehaviour::CheckScrollEnd()
{
    if (m_IsScrollingMomentum)
        Deccelerate();
    else
        ScrollBehaviour::CheckScrollEnd();
}

void MomentumScrollBehaviour::Deccelerate()
{
    m_ScrollItemController->FindSelectedComponent();
    m_RemainingDistanceToAutoScroll = std::max(m_RemainingDistanceToAutoScroll - m_CurrentVelocity * FrameTime(), 0.0f);
    // The speed is taken from the distance that is left, so uneven frames do not add up to an
    // error. With 200 left at speed 200 and deceleration 100, a frame of 0.19 s leaves 162: √32400
    // = 180, less 19 is 161.
    if (m_IsScrolling360)
        m_CurrentVelocity = std::sqrt(2 * m_RemainingDistanceToAutoScroll * m_Decceleration);
    m_CurrentVelocity -= m_Decceleration * FrameTime();
    if (m_CurrentVelocity > 0)
        return;
    // All this comes before Settle, which may set m_IsScrolling again to reach the selected entry.
    m_CurrentVelocity = 0;
    m_IsScrollingMomentum = false;
    m_IsScrolling = false;
    m_IsScrolling360 = false;
    Settle(false);
}
}
