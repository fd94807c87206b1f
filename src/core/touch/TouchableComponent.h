#pragma once

#include "core/touch/BaseTouchComponent.h"
#include "core/touch/ITouchable.h"

namespace game
{
// Leads the fingers to its owner as they are. But once one has been lifted, it doesn't tell of others that are cancelled, nor the other way
// around, until one begins or moves again.
class TouchableComponent : public BaseTouchComponent
{
public:
    template <TouchOwner<ITouchable> T>
    TouchableComponent(T* owner, bool swallowsTouches) : BaseTouchComponent(owner, swallowsTouches), m_DraggableObj(owner)
    {
    }

    bool FingerBegin(const TouchEvent& event) override;
    void FingerMove(const TouchEvent& event) override;
    void FingerEnd(const TouchEvent& event) override;
    void FingerCancel(const TouchEvent& event) override;

private:
    Ref<ITouchable> m_DraggableObj;
    eTouchPhase m_State = eTouchPhase::CANCELED;
};
}
