#include "game/stunts/trackside/LoopingSFXComponent.h"

#include "audio/AudioManager.h"
#include "game/stunts/trackside/SFXComponent.h"

namespace game
{
ENGINE_FIELDS(LoopingSFXComponent, m_StartTrigger, m_EndTrigger, m_OnlyTriggerInFirstPerson, m_BeginClip, m_LoopClip, m_EndClip,
              m_LoopingTag)

void LoopingSFXComponent::Initialize()
{
    CallOnEachCar(m_StartTrigger, &LoopingSFXComponent::OnStartTriggered);
    CallOnEachCar(m_EndTrigger, &LoopingSFXComponent::OnEndTriggered);
}

void LoopingSFXComponent::OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    if (IsHeardDriver(train, m_OnlyTriggerInFirstPerson))
        AudioManager::Instance()->Play3DLoopingSFXUnderTransform(this, Owner(), {m_BeginClip, m_LoopClip, m_EndClip}, m_LoopingTag);
}

void LoopingSFXComponent::OnEndTriggered(Ref<BasicTrain>, Ref<TrackEvent>)
{
    AudioManager::Instance()->StopLooping3DSFX(m_LoopingTag, this);
}
}
