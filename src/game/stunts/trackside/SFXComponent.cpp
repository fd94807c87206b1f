/*
 * Plays one clip at random when the leading car of a train enters the trigger. IsHeardDriver
 * decides which car counts, and serves the looping sounds as well.
 */
#include "game/stunts/trackside/SFXComponent.h"

#include "audio/AudioManager.h"
#include "game/catalogue/PlayState.h"
#include "game/trains/driving/Engine.h"

namespace game
{
ENGINE_FIELDS(SFXComponent, m_OnlyTriggerInFirstPerson, m_Trigger, m_OnTriggerClips)

bool IsHeardDriver(Ref<BasicTrain> train, bool onlyInFirstPerson)
{
    // A train of five cars sets off the trigger five times but is heard once.
    if (!train || !train->IsDriver())
        return false;
    if (!onlyInFirstPerson)
        return true;
    const PlayState& play = PlayState::Now();
    const Ref<Engine> engine = Cast<Engine>(train);
    // A leading car that is not an Engine is never heard in this case, nor is the driven engine
    // while the camera is flying.
    return engine && play.m_Mode == eGameMode::NAVIGATION_MODE && !play.m_IsCameraFlying && engine->EngineId() == play.m_DrivenEngine;
}

void SFXComponent::Initialize() { CallOnEachCar({m_Trigger}, &SFXComponent::OnTrainEntered); }

void SFXComponent::OnTrainEntered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    if (IsHeardDriver(train, m_OnlyTriggerInFirstPerson))
        TriggerSFX();
}

void SFXComponent::TriggerSFX() { AudioManager::Instance()->PlayRandomSFX(m_OnTriggerClips); }
}
