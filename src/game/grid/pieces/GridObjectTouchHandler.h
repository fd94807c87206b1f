/*
 * Stands between the touch system and a piece. Initialize sets the target before it registers for
 * touches, and OnDestroy unregisters. Beginnings and moves get through only in build mode, while
 * an end is passed on in any mode.
 */
#pragma once

#include "core/touch/TouchableComponent.h"
#include "engine/physics/Collider.h"

namespace game
{
// Leads fingers to something on the board, as long as the child is building.
class GridObjectTouchHandler : public Component, public ITouchable
{
    ENGINE_CLASS(GridObjectTouchHandler, Component)

public:
    virtual void Initialize(Ref<ITouchable> gridObject);
    virtual void UnregisterTouchComponent();
    virtual void ActivateCollider(bool isActive);

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnDestroy() override;

private:
    Ref<BoxCollider> m_Collider;
    Ref<ITouchable> m_GridObject;
    TouchableComponent m_TouchComponent{this, true};
};
}
