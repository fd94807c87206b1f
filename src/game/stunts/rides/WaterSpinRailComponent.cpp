/*
 * Adds a second pair of markers to the spin, which tell a car where the water begins and ends and
 * carry the water noise between them.
 */
#include "game/stunts/rides/WaterSpinRailComponent.h"

#include "game/stunts/rides/StuntSounds.h"

namespace game
{
ENGINE_FIELDS(WaterSpinRailComponent, m_WaterStart, m_WaterEnd)

void WaterSpinRailComponent::Initialize()
{
    // Without this, the spin's own start and end markers would not be bound.
    Super::Initialize();
    CallOnEachCar(m_WaterStart, &WaterSpinRailComponent::OnWaterStartTriggered);
    CallOnEachCar(m_WaterEnd, &WaterSpinRailComponent::OnWaterEndTriggered);
}

void WaterSpinRailComponent::OnWaterStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    Tell(train, Events::WATER_TRIGGER);
    WATER_GRIND.Play(train->Owner(), train);
}

void WaterSpinRailComponent::OnWaterEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    Tell(train, Events::WATER_END_TRIGGER);
    WATER_GRIND.Stop(train);
}
}
