/*
 * Collects zones so that they can be switched together. Creation calls the virtual Initialize, in
 * which derived classes hand over their zones and functions.
 */
#include "game/trains/zones/StuntComponent.h"

namespace game
{
ENGINE_FIELDS(StuntComponent)

void StuntComponent::OnCreate()
{
    Super::OnCreate();
    Initialize();
}

void StuntComponent::AddZones(const TriggerZones& zones, const TrackEvent::OnTrackEvent& onEnter)
{
    for (const Ref<TrackEvent>& zone : zones)
        if (zone)
        {
            // This replaces both callbacks of the zone, so one that is added twice with functions
            // calls only the last.
            if (onEnter)
                zone->Initialize(onEnter);
            m_Zones.push_back(zone);
        }
}

void StuntComponent::EnableTrackEvents()
{
    for (const Ref<TrackEvent>& zone : m_Zones)
        if (zone)
            zone->Enable();
}

void StuntComponent::DisableTrackEvents()
{
    for (const Ref<TrackEvent>& zone : m_Zones)
        if (zone)
            zone->Disable();
}
}
