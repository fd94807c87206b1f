#pragma once

#include "engine/Engine.h"

namespace game
{
class TrackAttachedEvent;
class VehicleBase;

// What a marker on a path does. Behaviours derive from it.
class TrackAttachedEventComponent : public Component
{
    ENGINE_CLASS(TrackAttachedEventComponent, Component)

public:
    // Add handlers with AddOnce.
    Event<Ref<TrackAttachedEventComponent>, Ref<VehicleBase>> m_OnComponentTriggered;

    virtual void Load() {}
    virtual void Reset() {}
    virtual void Trigger(Ref<VehicleBase> vehicle) { m_OnComponentTriggered.Raise(this, vehicle); }
    // What the marker has begun is over.
    virtual void OnEndTrackAttachedEventTriggered(Ref<TrackAttachedEvent>, Ref<VehicleBase>) {}

protected:
    void OnDestroy() override { m_OnComponentTriggered.Clear(); }
};
}
