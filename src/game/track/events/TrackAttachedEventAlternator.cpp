/*
 * Hands the active state along a list of markers, one step at a time.
 */
#include "game/track/events/TrackAttachedEventAlternator.h"

namespace game
{
ENGINE_FIELDS(TrackAttachedEventAlternator, m_TrackAttachedEvents, m_AlternatorMode)

void TrackAttachedEventAlternator::Trigger(Ref<VehicleBase> vehicle, bool triggerComponents)
{
    Super::Trigger(vehicle, triggerComponents);
    const std::size_t count = m_TrackAttachedEvents.size();
    // With three markers, REPEAT_LAST stays at index 2, NONE runs on to 3 and stops, and LOOP goes
    // back to 0. An empty list returns here too.
    if (m_CurrentIndex >= count || (m_AlternatorMode == eTrackAlternatorMode::REPEAT_LAST && m_CurrentIndex + 1 == count))
        return;
    m_TrackAttachedEvents[m_CurrentIndex]->SetEventActive(false);
    ++m_CurrentIndex;
    if (m_CurrentIndex == count && m_AlternatorMode == eTrackAlternatorMode::LOOP)
        m_CurrentIndex = 0;
    if (m_CurrentIndex < count)
        m_TrackAttachedEvents[m_CurrentIndex]->SetEventActive(true);
}
}
