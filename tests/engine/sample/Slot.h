/*
 * Declares a slot that holds one toy and tracks a touch through three states, from start to move
 * to end. The handlers expect that order, and a touch that stays short never reaches the moving
 * state.
 */
#pragma once

#include "engine/Engine.h"

namespace game
{
class Sound;
class SlotTray;

enum class eSlotTouch
{
    TOUCH_END,
    TOUCH_START,
    TOUCH_MOVE,
};

// One toy on offer in the tray. Pulled far enough, it comes loose and follows the finger.
class Slot : public Component
{
    ENGINE_CLASS(Slot, Component)

public:
    void SetTray(Ref<SlotTray> tray) { m_Tray = tray; }
    Ref<SlotTray> GetTray() const { return m_Tray; }
    const std::string& ItemId() const { return m_ItemId; }
    Ref<SceneObject> Picture() const { return m_Picture; }
    eSlotTouch TouchState() const { return m_TouchState; }

    void OnTouchStarted(Vector3 position);
    void OnTouchMoved(Vector3 position);
    void OnTouchEnded(Vector3 position);

protected:
    void OnCreate() override;

private:
    std::string m_ItemId;
    // Measured from where the touch began, not from the previous move.
    float m_DragDeltaTolerance = 0.4f;
    Ref<SceneObject> m_Picture;
    // May be left empty; the slot then comes loose silently.
    Ref<Sound> m_PopSound;
    Ref<SlotTray> m_Tray;

    eSlotTouch m_TouchState = eSlotTouch::TOUCH_END;
    Vector3 m_TouchStart;
    // Taken once at creation, so enlarging always starts from the original size.
    Vector3 m_PictureScale;
};
}
