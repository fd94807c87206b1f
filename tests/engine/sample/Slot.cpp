/*
 * Turns touches into dragging a toy out of the tray. A touch pulls the slot loose only beyond the
 * tolerance, and only a loose slot is dropped at the end.
 */
#include "tests/engine/sample/Slot.h"

#include "tests/engine/sample/SlotTray.h"
#include "tests/engine/sample/Sound.h"

namespace game
{
ENGINE_FIELDS(Slot, m_ItemId, m_DragDeltaTolerance, m_Picture, m_PopSound, m_Tray)

void Slot::OnCreate() { m_PictureScale = m_Picture->LocalScale(); }

void Slot::OnTouchStarted(Vector3 position)
{
    m_TouchState = eSlotTouch::TOUCH_START;
    m_TouchStart = position;
}

void Slot::OnTouchMoved(Vector3 position)
{
    // With a tolerance of 0.4, a move of 0.3 does nothing and one of 0.5 pulls it loose.
    if (m_TouchState == eSlotTouch::TOUCH_START && (position - m_TouchStart).Length() > m_DragDeltaTolerance)
    {
        m_TouchState = eSlotTouch::TOUCH_MOVE;
        m_Tray->Refill(this);
        Owner()->AttachKeepingWorld({});
        m_Picture->SetLocalScale(m_PictureScale * 1.2f);
        if (m_PopSound)
            m_PopSound->Play();
    }
    // Not an else, so the move that frees the slot also brings it to the finger.
    if (m_TouchState == eSlotTouch::TOUCH_MOVE)
        Owner()->SetPosition(position);
}

void Slot::OnTouchEnded(Vector3 position)
{
    if (m_TouchState == eSlotTouch::TOUCH_MOVE)
    {
        Destroy(Owner());
        m_Tray->Dropped.Raise(this, position);
    }
    m_TouchState = eSlotTouch::TOUCH_END;
}
}
