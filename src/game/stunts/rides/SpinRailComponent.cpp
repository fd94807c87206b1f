/*
 * Turns the start and end markers of the rails into events for the car that crosses them, and
 * switches its grinding noise on and off at the same two places. A running noise is found again by
 * its tag and its car, so the end marker needs to know nothing about the clips that were chosen at
 * the start.
 */
#include "game/stunts/rides/SpinRailComponent.h"

#include "audio/AudioManager.h"
#include "game/stunts/rides/StuntSounds.h"

namespace game
{
ENGINE_FIELDS(SpinRailComponent, m_CameraFollowTrainUpward, m_BeginClip, m_LoopClip, m_EndClip, m_StartTrigger, m_EndTrigger)

void SpinRailComponent::Initialize()
{
    CallOnEachCar(m_StartTrigger, &SpinRailComponent::OnStartTriggered);
    CallOnEachCar(m_EndTrigger, &SpinRailComponent::OnEndTriggered);
}

void SpinRailComponent::OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    Tell(train, m_CameraFollowTrainUpward ? Events::SPIN_UPWARD_TRIGGER : Events::SPIN_TRIGGER);
    SetPlayDefaultGridSoundLoop(train, true);
}

void SpinRailComponent::OnEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    Tell(train, m_CameraFollowTrainUpward ? Events::SPIN_UPWARD_END_TRIGGER : Events::SPIN_END_TRIGGER);
    SetPlayDefaultGridSoundLoop(train, false);
}

void SpinRailComponent::SetPlayDefaultGridSoundLoop(Ref<BasicTrain> train, bool isPlaying)
{
    // Both ways of playing below use the tag of RAIL_GRIND with the train as owner, so this one
    // call ends either.
    if (!isPlaying)
        RAIL_GRIND.Stop(train);
    else if (m_BeginClip && m_LoopClip && m_EndClip)
        AudioManager::Instance()->Play3DLoopingSFXUnderTransform(train, train->Owner(), {m_BeginClip, m_LoopClip, m_EndClip},
                                                                 RAIL_GRIND.m_Tag);
    else
        RAIL_GRIND.Play(train->Owner(), train);
}
}
