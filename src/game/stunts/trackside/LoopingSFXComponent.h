/*
 * Keeps the train that set off the start trigger, and from it decides each frame whether a sound
 * should loop.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "game/trains/zones/StuntComponent.h"

namespace game
{
// Sounds while a train drives through a piece.
class LoopingSFXComponent : public StuntComponent
{
    ENGINE_CLASS(LoopingSFXComponent, StuntComponent)

public:
    void Initialize() override;
    virtual void OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    virtual void OnEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    void DisableTrackEvents() override;

protected:
    void OnFrame() override;

private:
    TriggerZones m_StartTrigger, m_EndTrigger;
    // If false, the leading car of any train will do.
    bool m_OnlyTriggerInFirstPerson = true;
    Ref<AudioClip> m_BeginClip, m_LoopClip, m_EndClip;
    std::string m_LoopingTag = "LoopingTag";

    // The one that drives through.
    Ref<BasicTrain> m_Train;
    // The answer of the last frame, against which OnFrame spots a change.
    bool m_IsHeard = false;
};
}
