/*
 * Runs a marker through a round. Init puts the switch in its starting state and listens to the end
 * marker, Trigger passes a vehicle on to components, other markers and listeners, and Reset stops
 * listening. After Reset only Init connects the end marker again, so each round needs its own
 * call.
 */
#include "game/track/events/TrackAttachedEvent.h"

#include "game/track/events/TrackAttachedEventComponent.h"

namespace game
{
ENGINE_FIELDS(TrackAttachedEvent, m_EventId, m_IsEventActiveOnRaceStart, m_TrackAttachedEventComponents, m_EndTrackAttachedEvent,
              m_TrackAttachedEventToDisableOnTrigger, m_TrackAttachedEventToEnableOnTrigger)

void TrackAttachedEvent::Init()
{
    m_IsEventActive = m_IsEventActiveOnRaceStart;
    if (m_EndTrackAttachedEvent)
        m_EndTrackAttachedEvent->m_OnTriggered.AddOnce(this, &TrackAttachedEvent::OnEndEventTriggered);
}

void TrackAttachedEvent::Load()
{
    for (const Ref<TrackAttachedEventComponent>& component : m_TrackAttachedEventComponents)
        component->Load();
}

void TrackAttachedEvent::Reset()
{
    m_IsEventActive = m_IsEventActiveOnRaceStart;
    if (m_EndTrackAttachedEvent)
        m_EndTrackAttachedEvent->m_OnTriggered.Remove(this, &TrackAttachedEvent::OnEndEventTriggered);
    for (const Ref<TrackAttachedEventComponent>& component : m_TrackAttachedEventComponents)
        component->Reset();
}

void TrackAttachedEvent::OnDestroy()
{
    m_OnTriggered.Clear();
    Super::OnDestroy();
}

void TrackAttachedEvent::Trigger(Ref<VehicleBase> vehicle, bool triggerComponents)
{
    if (!m_IsEventActive)
        return;
    if (triggerComponents)
        for (const Ref<TrackAttachedEventComponent>& component : m_TrackAttachedEventComponents)
            component->Trigger(vehicle);
    // Enabling comes second, so a marker in both lists ends up on. One that disables itself still
    // tells its listeners this time, as its switch was read above.
    for (const Ref<TrackAttachedEvent>& other : m_TrackAttachedEventToDisableOnTrigger)
        other->m_IsEventActive = false;
    for (const Ref<TrackAttachedEvent>& other : m_TrackAttachedEventToEnableOnTrigger)
        other->m_IsEventActive = true;
    m_OnTriggered.Raise(this, vehicle);
}

void TrackAttachedEvent::OnEndEventTriggered(Ref<TrackAttachedEvent> endEvent, Ref<VehicleBase> vehicle)
{
    // While this marker is off, its components don't hear of the end.
    if (m_IsEventActive)
        for (const Ref<TrackAttachedEventComponent>& component : m_TrackAttachedEventComponents)
            component->OnEndTrackAttachedEventTriggered(endEvent, vehicle);
}
}
