#pragma once

#include "game/trains/looks/TrainVFXType.h"
#include "game/trains/zones/StuntComponent.h"

namespace game
{
class SpeedBoosterVisualContainer;

// A piece that makes every car faster that runs through it.
class SpeedBooster : public StuntComponent
{
    ENGINE_CLASS(SpeedBooster, StuntComponent)

public:
    void Initialize() override;
    void ScalePunchGhostVisuals() override;
    eGhostPart GhostPart() const override { return eGhostPart::BESIDE_RAILS; }
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    virtual void OnTrackEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent> event);

    void TurnVisualsTo(Ref<BasicTrain> train);

    Ref<TrackEvent> m_TrackEvent;
    // How many boosts a car gets.
    int m_BoostPower = 1;
    eTrainVFXType m_TrainVFX = eTrainVFXType::BOOST;
    // None before the looks are loaded.
    Ref<SpeedBoosterVisualContainer> m_VisualContainer;
};
}
