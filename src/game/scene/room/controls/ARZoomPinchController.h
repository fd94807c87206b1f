#pragma once

#include "core/touch/SliderComponent.h"
#include "engine/physics/Collider.h"

namespace game
{
class ARUIController;

// Feels a finger anywhere on the screen, but for those on controls, while the layout stands on its table.
class ARZoomPinchController : public Component, public ITouchable
{
    ENGINE_CLASS(ARZoomPinchController, Component)

public:
    void Init(Ref<ARUIController> owner);
    void Activate() { m_Collider->SetEnabled(true); }
    void Deactivate() { m_Collider->SetEnabled(false); }

    bool OnTouchBegan(const TouchEvent&) override { return m_IsTouched = true; }
    void OnTouchMoved(const TouchEvent&) override {}
    void OnTouchEnded(const TouchEvent&) override { m_IsTouched = false; }

protected:
    void OnFrame() override;
    void OnDestroy() override { m_TouchComponent.UnregisterTouchComponent(); }

private:
    Ref<Collider> m_Collider;

    Ref<ARUIController> m_ARUIController;
    SliderComponent m_TouchComponent{this};
    bool m_IsTouched = false;
};
}
