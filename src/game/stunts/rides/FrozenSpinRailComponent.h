#pragma once

#include "game/stunts/rides/SpinRailComponent.h"

namespace game
{
// Spinning rails in the snow, which sprays from under the wheels.
class FrozenSpinRailComponent : public SpinRailComponent
{
    ENGINE_CLASS(FrozenSpinRailComponent, SpinRailComponent)

public:
    void Initialize() override;
    void SetPlayDefaultGridSoundLoop(Ref<BasicTrain>, bool) override {}
    virtual void OnSnowStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    virtual void OnSnowEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);

private:
    TriggerZones m_SnowStart, m_SnowEnd;
};
}
