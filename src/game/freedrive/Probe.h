#pragma once

#include "game/track/VehicleBase.h"

namespace game
{
// Runs ahead along the track for somebody who wants to know the way.
class Probe : public VehicleBase
{
    ENGINE_CLASS(Probe, VehicleBase)

public:
    // Stands where the vehicle does, and heads the same way.
    void StartFrom(const VehicleBase& vehicle);
    // One step of so many seconds. False when it leads nowhere any more.
    virtual bool UpdateProbe(float) { return false; }
    void SetSearchVelocity(float velocity) { m_SearchVelocity = velocity; }
    // Somebody else makes its steps.
    void SetMovedByOthers(bool isMoved) { m_IsMovedByOthers = isMoved; }
    // It has found what it was sent for.
    Event<Ref<Probe>> m_OnArrived;

protected:
    void OnFrame() override;

    float m_SearchVelocity = 200;
    bool m_IsMovedByOthers = false;
};
}
