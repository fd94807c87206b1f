#pragma once

#include "engine/audio/AudioClip.h"
#include "game/trains/zones/StuntComponent.h"

namespace game
{
// Rails on which trains go round and round, upside down too. Each car is told where that begins and ends; it does the rest.
class SpinRailComponent : public StuntComponent
{
    ENGINE_CLASS(SpinRailComponent, StuntComponent)

public:
    bool RefusesWagons() const override { return true; }
    void Initialize() override;
    virtual void OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    virtual void OnEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    // The noise of rails. Some have another one.
    virtual void SetPlayDefaultGridSoundLoop(Ref<BasicTrain> train, bool isPlaying);

private:
    // The way leads upwards, and the camera follows.
    bool m_CameraFollowTrainUpward = false;
    // Used when it has all three.
    Ref<AudioClip> m_BeginClip, m_LoopClip, m_EndClip;
    TriggerZones m_StartTrigger, m_EndTrigger;
};
}
