#pragma once

#include "game/track/events/TrackAttachedAnchor.h"

namespace game
{
class TrackAttachedEventComponent;
class VehicleBase;

// A marker on a path. What happens when a vehicle passes it is up to its components. It can switch other markers on and off, and
// belong together with another one that ends what it has begun.
class TrackAttachedEvent : public TrackAttachedAnchor
{
    ENGINE_CLASS(TrackAttachedEvent, TrackAttachedAnchor)

public:
    // Add handlers with AddOnce.
    Event<Ref<TrackAttachedEvent>, Ref<VehicleBase>> m_OnTriggered;

    const std::string& EventId() const { return m_EventId; }
    bool IsEventActive() const { return m_IsEventActive; }
    void SetEventActive(bool isActive) { m_IsEventActive = isActive; }
    // The first of this kind that belongs to it; none when it has none.
    template <class T>
    Ref<T> GetTrackAttachedEventComponent() const
    {
        for (const Ref<TrackAttachedEventComponent>& component : m_TrackAttachedEventComponents)
            if (const Ref<T> found = Cast<T>(component))
                return found;
        return {};
    }

    virtual bool CanTriggerEvent(Ref<VehicleBase>) const { return m_IsEventActive; }
    // Nothing while it is switched off.
    virtual void Trigger(Ref<VehicleBase> vehicle, bool triggerComponents);

    // Begins a round, as by itself at the beginning of its life. Before, it is switched off.
    virtual void Init();
    // Tells the components that what they need may be loaded.
    virtual void Load();
    // Ends a round: it is on or off as at the beginning, and hears nothing of its end until the next.
    void Reset();

protected:
    void OnStart() override { Init(); }
    void OnDestroy() override;

private:
    void OnEndEventTriggered(Ref<TrackAttachedEvent> endEvent, Ref<VehicleBase> vehicle);

    std::string m_EventId;
    bool m_IsEventActiveOnRaceStart = true;
    std::vector<Ref<TrackAttachedEventComponent>> m_TrackAttachedEventComponents;
    Ref<TrackAttachedEvent> m_EndTrackAttachedEvent;
    std::vector<Ref<TrackAttachedEvent>> m_TrackAttachedEventToDisableOnTrigger, m_TrackAttachedEventToEnableOnTrigger;

    bool m_IsEventActive = false;
};
}
