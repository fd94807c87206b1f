#pragma once

#include "game/trains/zones/StuntComponent.h"

namespace game
{
// A tower that trains climb slowly and rush down on the other side.
class SkyscraperComponent : public StuntComponent
{
    ENGINE_CLASS(SkyscraperComponent, StuntComponent)

public:
    void Initialize() override;
    void OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    void OnEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);
    void OnSpeedEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent);

private:
    // The last say how fast it goes on.
    TriggerZones m_StartTrigger, m_EndTrigger, m_SpeedTrigger;
};
}
