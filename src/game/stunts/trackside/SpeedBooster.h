#pragma once

#include "game/grid/pieces/GridObjectComponent.h"
#include "game/trains/looks/TrainVFXType.h"
#include "game/trains/zones/TrackEvent.h"

namespace game
{
class SpeedBoosterVisualContainer;

// A piece that makes every car faster that runs through it.
class SpeedBooster : public GridObjectComponent
{
    ENGINE_CLASS(SpeedBooster, GridObjectComponent)

public:
    void OnGridObjectPlaced(Ref<GridHandler> gridHandler) override;
    void OnGridObjectRemoved(Ref<GridHandler> gridHandler) override;
    void ScalePunchGhostVisuals() override;
    eGhostPart GhostPart() const override { return eGhostPart::BESIDE_RAILS; }
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    virtual void OnTrackEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent> event);
    virtual void ActivateBooster();
    virtual void DeactivateBooster();

    void TurnVisualsTo(Ref<BasicTrain> train);

    Ref<TrackEvent> m_TrackEvent;
    // How many boosts a car gets.
    int m_BoostPower = 1;
    eTrainVFXType m_TrainVFX = eTrainVFXType::BOOST;
    // None before the looks are loaded.
    Ref<SpeedBoosterVisualContainer> m_VisualContainer;
};
}
