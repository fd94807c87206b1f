/*
 * Ties three sets of track markers to the cars that cross them. The start and end markers only
 * send the car an event, while a speed marker hands over the numbers its own track event carries.
 */
#include "game/stunts/rides/SkyscraperComponent.h"

#include "game/trains/zones/SpeedTrackEvent.h"

namespace game
{
ENGINE_FIELDS(SkyscraperComponent, m_StartTrigger, m_EndTrigger, m_SpeedTrigger)

void SkyscraperComponent::Initialize()
{
    CallOnEachCar(m_StartTrigger, &SkyscraperComponent::OnStartTriggered);
    CallOnEachCar(m_EndTrigger, &SkyscraperComponent::OnEndTriggered);
    CallOnEachCar(m_SpeedTrigger, &SkyscraperComponent::OnSpeedEventTriggered);
}

void SkyscraperComponent::OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent>) { Tell(train, Events::SKYSCRAPER_TRIGGER); }

void SkyscraperComponent::OnEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent>) { Tell(train, Events::SKYSCRAPER_END_TRIGGER); }

void SkyscraperComponent::OnSpeedEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent)
{
    // A marker of another kind has no factor or smoothing time to give, so the car passes it with
    // its speed untouched.
    if (const auto speed = Cast<SpeedTrackEvent>(trackEvent))
        train->OnSpeedEventTriggered(speed->TargetSpeedFactor(), speed->SmoothTime());
}
}
