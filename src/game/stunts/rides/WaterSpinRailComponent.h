/*
 * Spin rails with markers for water, whose noise takes the place of the grinding.
 */
#pragma once

#include "game/stunts/rides/SpinRailComponent.h"

namespace game
{
// A water slide for trains.
class WaterSpinRailComponent : public SpinRailComponent
{
    ENGINE_CLASS(WaterSpinRailComponent, SpinRailComponent)

public:
    void Initialize() override;
    // The base calls this at its start and end markers, where the events still go out.
    void SetPlayDefaultGridSoundLoop(Ref<BasicTrain>, bool) override {}
    virtual void OnWaterStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    virtual void OnWaterEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);

private:
    TriggerZones m_WaterStart, m_WaterEnd;
};
}
