#pragma once

#include "game/trains/zones/StuntComponent.h"

namespace game
{
// Rails on which trains slide sideways, with sparks.
class GrindComponent : public StuntComponent
{
    ENGINE_CLASS(GrindComponent, StuntComponent)

public:
    void Initialize() override;
    void OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    void OnEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    // The car stands upright again, before it is all over.
    void OnGrindEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);

private:
    TriggerZones m_StartTrigger, m_EndTrigger, m_GrindAnimEndTrigger;
};
}
