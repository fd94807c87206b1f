/*
 * Ties two groups of snow zones to the cars: the first sends a car the snow event and starts its
 * ice sound, the second sends the closing event and stops the sound.
 */
#include "game/stunts/rides/FrozenSpinRailComponent.h"

#include "game/stunts/rides/StuntSounds.h"

namespace game
{
ENGINE_FIELDS(FrozenSpinRailComponent, m_SnowStart, m_SnowEnd)

void FrozenSpinRailComponent::Initialize()
{
    Super::Initialize();
    CallOnEachCar(m_SnowStart, &FrozenSpinRailComponent::OnSnowStartTriggered);
    CallOnEachCar(m_SnowEnd, &FrozenSpinRailComponent::OnSnowEndTriggered);
}

void FrozenSpinRailComponent::OnSnowStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    Tell(train, Events::SNOW_TRIGGER);
    // Stop gets the same car, so each one ends its own sound.
    ICE_GRIND.Play(train->Owner(), train);
}

void FrozenSpinRailComponent::OnSnowEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    Tell(train, Events::SNOW_END_TRIGGER);
    ICE_GRIND.Stop(train);
}
}
