#pragma once

#include "engine/audio/AudioClip.h"
#include "game/trains/zones/StuntComponent.h"

namespace game
{
// Whether a car is the one that leads its train; and, if asked for, the one behind which the child rides.
bool IsHeardDriver(Ref<BasicTrain> train, bool onlyInFirstPerson);

// Makes one of some sounds whenever a train drives by.
class SFXComponent : public StuntComponent
{
    ENGINE_CLASS(SFXComponent, StuntComponent)

public:
    void Initialize() override;
    virtual void OnTrainEntered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);

private:
    void TriggerSFX();

    bool m_OnlyTriggerInFirstPerson = true;
    Ref<TrackEvent> m_Trigger;
    std::vector<Ref<AudioClip>> m_OnTriggerClips;
};
}
