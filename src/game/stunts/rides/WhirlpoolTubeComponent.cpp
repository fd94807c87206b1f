/*
 * Tells each car where the tube begins and ends, and gives engines a splash at both ends with an
 * underwater noise in between. A clip set on the tube goes before the shared one of the same
 * purpose.
 */
#include "game/stunts/rides/WhirlpoolTubeComponent.h"

#include "audio/AudioManager.h"
#include "game/stunts/rides/StuntSounds.h"
#include "game/trains/driving/Engine.h"

namespace game
{
ENGINE_FIELDS(WhirlpoolTubeComponent, m_BeginClip, m_LoopClip, m_EndClip, m_WaterPortalIn, m_WaterPortalOut, m_StartTrigger, m_EndTrigger)

void WhirlpoolTubeComponent::Initialize()
{
    CallOnEachCar(m_StartTrigger, &WhirlpoolTubeComponent::OnStartTriggered);
    CallOnEachCar(m_EndTrigger, &WhirlpoolTubeComponent::OnEndTriggered);
}

void WhirlpoolTubeComponent::OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    // Sent ahead of the test for an engine, so that wagons get the event as well.
    Tell(train, Events::WHIRLPOOL_TUBE_START_TRIGGER);
    // Wagons are as wet, but silent.
    if (!Cast<Engine>(train))
        return;
    PlayPortal(train, m_WaterPortalIn, "QVBX_Nav_WaterPortalIN");
    // With even one of the three missing, the shared clips are used for the whole loop. Either way
    // the tag is that of UNDER_WATER and the owner is the train, which is what OnEndTriggered
    // stops it by.
    if (m_BeginClip && m_LoopClip && m_EndClip)
        AudioManager::Instance()->Play3DLoopingSFXUnderTransform(train, train->Owner(), {m_BeginClip, m_LoopClip, m_EndClip},
                                                                 UNDER_WATER.m_Tag, UNDER_WATER.m_Settings);
    else
        UNDER_WATER.Play(train->Owner(), train);
}

void WhirlpoolTubeComponent::OnEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    Tell(train, Events::WHIRLPOOL_TUBE_END_TRIGGER);
    // A wagon has started no loop, so it has none to stop.
    if (!Cast<Engine>(train))
        return;
    PlayPortal(train, m_WaterPortalOut, "QVBX_Nav_WaterPortalOUT");
    UNDER_WATER.Stop(train);
}

void WhirlpoolTubeComponent::PlayPortal(Ref<BasicTrain> train, Ref<AudioClip> own, std::string_view name)
{
    const Ref<AudioClip> clip = own ? own : AudioClips::GetSFXClip(name);
    AudioManager::Instance()->Play3DSFXUnderTransform(train, train->Owner(), clip);
}
}
