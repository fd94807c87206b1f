#pragma once

#include "core/touch/SliderComponent.h"
#include "engine/render/Camera.h"

namespace game
{
// Which coordinates of the world follow the finger.
enum class eDragAxis
{
    X_AXIS,
    Y_AXIS,
    Z_AXIS,
    XY_AXIS,
    XZ_AXIS,
    YZ_AXIS,
    ALL_AXIS,
};

// Moves its owner's object with the finger, and tells the owner.
class DraggableComponent : public SliderComponent
{
public:
    // Without a camera the finger is seen by the main one.
    template <TouchOwner<ITouchable> T>
    explicit DraggableComponent(T* owner, Ref<Camera> camera = {}) : SliderComponent(owner), m_AssignedCamera(camera)
    {
    }

    eDragAxis m_Axis = eDragAxis::ALL_AXIS;

    bool FingerBegin(const TouchEvent& event) override;
    void FingerMove(const TouchEvent& event) override;

private:
    // In the world, as far away as the object was when the finger came down.
    Vector3 FingerPoint(const TouchEvent& event) const;

    Ref<Camera> m_AssignedCamera;
    float m_Depth = 0;
    Vector3 m_ObjectAtBegin, m_FingerAtBegin;
};
}
