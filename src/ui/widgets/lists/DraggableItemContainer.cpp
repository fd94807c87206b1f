/*
 * Turns a touch on a list slot into a drag out of the list. OnTouchMoved measures the finger's way
 * across the list, and beyond the tolerance Clone has the manager put a copy in the slot's place.
 * From then on m_HasBeenCloned is true, and this object follows the finger and notifies its
 * observers at each step. A lifted finger, CancelDragging or the return from a pause ends the
 * drag, and a slot that the manager keeps is destroyed through it.
 */
#include "ui/widgets/lists/DraggableItemContainer.h"

#include "audio/PlaySound.h"
#include "core/extensions/VectorExtensions.h"
#include "ui/widgets/lists/DraggableItemContainerManager.h"
#include "ui/widgets/lists/DraggableScrollDataItem.h"
#include "ui/widgets/lists/ScrollItemController.h"

namespace game
{
ENGINE_FIELDS(DraggableItemContainer, m_DragDeltaTolerance, m_AutoDestroy, m_HandleTouchesOutOfBounds)

bool DraggableItemContainer::IsDraggable() const
{
    const Ref<DraggableScrollDataItem> item = Cast<DraggableScrollDataItem>(m_ScrollDataItem);
    return item && item->m_IsDraggable;
}

// An empty container also makes the slot count as not pulled out, so it takes touches again.
void DraggableItemContainer::SetTrayPair(Ref<SceneObject> container)
{
    m_OriginalContainer = container;
    m_HasBeenCloned = bool(container);
}

bool DraggableItemContainer::OnTouchBegan(const TouchEvent& event)
{
    // Its copy in the list is for the next finger.
    if (m_HasBeenCloned)
        return false;
    if (!m_HandleTouchesOutOfBounds)
    {
        const BaseItemController& list = *m_ScrollController;
        const float finger = list.Along(FingerPoint(event));
        // The begin point has the larger coordinate. With begin at 5 and end at -5, a finger at 6
        // or -6 is refused, one at 5 is not.
        if (finger > list.Along(list.BeginClippingPoint()->Position()) || finger < list.Along(list.EndClippingPoint()->Position()))
            return false;
    }
    return Super::OnTouchBegan(event);
}

void DraggableItemContainer::OnTouchMoved(const TouchEvent& event)
{
    if (!IsDraggable())
        return Super::OnTouchMoved(event);
    const bool isListMoving =
        m_ScrollController && (m_ScrollController->IsItemControllerMoved() || m_ScrollController->IsScrollingMomentum());
    if (m_IsAnimating || isListMoving || m_TouchSubState == eTouchSubState::TOUCH_TAP)
        return;
    // Must be read before the position below is overwritten. In a vertical list with a tolerance
    // of 30, a first way of (40, 100) is beyond it but along the list, so nothing happens yet; if
    // the next one is (45, 120) and the list still stands, the slot is pulled out.
    const bool wasBeyondTolerance = IsBeyondTolerance();
    m_CurrentTouchedPosition = FingerPoint(event);
    if (m_HasBeenCloned)
    {
        // Depth and offset date from the start of the touch, so the slot keeps its distance from
        // the finger. Its own z stays, and with it the shift that the manager gave it.
        const Vector3 place = FingerPoint(event, m_ScreenPoint.z) + m_OffSet;
        Owner()->SetPosition({place.x, place.y, Owner()->Position().z});
        NotifyObservers();
    }
    // In a long frame a finger that pushes the list comes far at once, and the list hears of it only after this.
    else if (IsBeyondTolerance() && (wasBeyondTolerance || !IsAlongList()) && m_ItemContainersManager)
    {
        // Handlers run while the slot is still in its list. The states are set before Clone,
        // because that notifies observers, who must read a drag.
        m_OnItemDraggedOut.Raise(this);
        m_TouchSubState = eTouchSubState::TOUCH_DRAG;
        m_TouchState = eTouchState::TOUCH_MOVE;
        Clone();
    }
}

bool DraggableItemContainer::IsBeyondTolerance() const
{
    const Vector3 way = m_CurrentTouchedPosition - m_LastTouchedPosition;
    return m_IsVertical ? std::abs(way.x) > m_DragDeltaTolerance.x : std::abs(way.y) > m_DragDeltaTolerance.y;
}

bool DraggableItemContainer::IsAlongList() const
{
    const Vector3 way = m_CurrentTouchedPosition - m_LastTouchedPosition;
    // In a vertical list a way of (10, 40) gives false != true, so it is along. Equal ways count
    // as along there, and as across in other lists.
    return (std::abs(way.x) > std::abs(way.y)) != m_IsVertical;
}

void DraggableItemContainer::OnTouchEnded(const TouchEvent& event)
{
    if (!IsDraggable())
        return Super::OnTouchEnded(event);
    if (m_IsAnimating)
        return ResetTouchStates();
    m_CurrentTouchedPosition = FingerPoint(event);
    if (m_ScrollController && !m_ScrollController->IsItemControllerMoved())
    {
        CheckEndTapAction(event);
        if (IsDragging())
            PlaySound(m_SFXTouchEnded);
    }
    // This comes before the notification, so observers find IsReadyForDestruction set. The states
    // are reset last, since observers read them.
    if (m_HasBeenCloned)
        EndDragOut();
    m_TouchState = eTouchState::TOUCH_END;
    if (event.m_Phase == eTouchPhase::CANCELED)
        m_TouchSubState = eTouchSubState::TOUCH_FAIL;
    NotifyObservers();
    ResetTouchStates();
}

void DraggableItemContainer::CancelDragging()
{
    GetTouchHandler().CancelAllTouches();
    // Unlike EndDragOut, this destroys the slot even when m_AutoDestroy is off.
    if (m_HasBeenCloned && m_ItemContainersManager)
        DestroyDraggableContainer();
}

// It stays until the end of the frame, so its list still hears of it.
void DraggableItemContainer::EndDragOut()
{
    m_IsReadyForDestruction = true;
    if (m_AutoDestroy && m_ItemContainersManager)
        DestroyDraggableContainer();
}

void DraggableItemContainer::DestroyDraggableContainer()
{
    if (m_ItemContainersManager->IsManaged(Owner()))
        m_ItemContainersManager->DestroyDraggableItemContainer(Owner());
    else
        Destroy(Owner());
}

void DraggableItemContainer::Clone()
{
    // Despite its name, the field now holds the copy; this object is the original.
    m_OriginalContainer = m_ItemContainersManager->Clone(Owner());
    OnContainerCloned(m_OriginalContainer);
}

void DraggableItemContainer::OnContainerCloned(Ref<SceneObject> clone)
{
    m_HasBeenCloned = true;
    PlaySound(m_SFXTouchBegin);
    NotifyObservers();
    m_ContainerCloned.Raise(clone);
}

// The finger may be gone when the app comes back.
void DraggableItemContainer::OnAppPause(bool isPaused)
{
    // Acts on the return, not on the pause itself.
    if (isPaused || !m_HasBeenCloned || m_IsAnimating || !IsDraggable())
        return;
    EndDragOut();
    if (m_AutoDestroy && m_ItemContainersManager && m_ItemContainersManager->ScrollController())
        m_ItemContainersManager->ScrollController()->ResetScrollController();
}

// A camera without a size would leave it nowhere.
void DraggableItemContainer::OnFrame()
{
    const Vector3 position = Owner()->Position();
    if (!IsNaN(position))
        m_LastValidPosition = position;
    else if (m_LastValidPosition)
        Owner()->SetPosition(*m_LastValidPosition);
}
}
