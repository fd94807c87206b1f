/*
 * Loops a sound at this piece while a train moves between two triggers. The triggers only set or
 * clear m_Train; OnFrame works out from it whether there should be sound, and is the one place
 * that starts or stops the loop.
 */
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
        m_Train = train;
}

// Whichever car gets here first ends the sound, even if it belongs to another train.
void LoopingSFXComponent::OnEndTriggered(Ref<BasicTrain>, Ref<TrackEvent>) { m_Train = nullptr; }

void LoopingSFXComponent::DisableTrackEvents()
{
    Super::DisableTrackEvents();
    m_Train = nullptr;
}

// Silent while the train stands, and for good once it has turned back, crashed or been taken away.
void LoopingSFXComponent::OnFrame()
{
    if (m_Train && !m_Train->CurrentTrackPath())
        m_Train = nullptr;
    const bool isHeard = m_Train && m_Train->HasTrainPhysicallyMoved();
    // Acts only on a change, so that the loop is not started anew each frame.
    if (std::exchange(m_IsHeard, isHeard) == isHeard)
        return;
    // Stopping uses the same tag and component as starting, so the two calls must agree.
    if (isHeard)
        AudioManager::Instance()->Play3DLoopingSFXUnderTransform(this, Owner(), {m_BeginClip, m_LoopClip, m_EndClip}, m_LoopingTag);
    else
        AudioManager::Instance()->StopLooping3DSFX(m_LoopingTag, this);
}
}
