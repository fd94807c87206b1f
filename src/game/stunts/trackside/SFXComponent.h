#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

namespace game
{
class BasicTrain;
class TrackEvent;

// Whether a car is the one that leads its train; and, if asked for, the one behind which the child rides.
bool IsHeardDriver(Ref<BasicTrain> train, bool onlyInFirstPerson);

// Makes one of some sounds whenever a train drives by.
class SFXComponent : public Component
{
    ENGINE_CLASS(SFXComponent, Component)

public:
    virtual void OnTrainEntered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);

protected:
    void OnCreate() override;

private:
    void TriggerSFX();

    bool m_OnlyTriggerInFirstPerson = true;
    Ref<TrackEvent> m_Trigger;
    std::vector<Ref<AudioClip>> m_OnTriggerClips;
};
}
