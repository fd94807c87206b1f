#pragma once

#include "game/track/RideComponent.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/zones/TrackEvent.h"

namespace game
{
// Zones along the track that mean the same thing.
using TriggerZones = std::vector<Ref<TrackEvent>>;

// A part of a piece that reacts to cars in zones along its track, as long as it stands on the board. It never moves a car: it tells the
// car what begins and ends, and the car and the camera do the rest.
class StuntComponent : public RideComponent
{
    ENGINE_CLASS(StuntComponent, RideComponent)

public:
    void EnableTrackEvents() override;
    void DisableTrackEvents() override;

    // Says which zones call what.
    virtual void Initialize() {}

protected:
    void OnCreate() override;

    template <class T>
    void CallOnEnter(const TriggerZones& zones, void (T::*function)(Ref<BasicTrain>, Ref<TrackEvent>))
    {
        const Ref<T> self = static_cast<T*>(this);
        AddZones(zones,
                 [self, function](Ref<BasicTrain> train, Ref<TrackEvent> trackEvent)
                 {
                     if (self)
                         ((*self).*function)(train, trackEvent);
                 });
    }
    // Zones without a call only come and go with the others.
    void AddZones(const TriggerZones& zones, const TrackEvent::OnTrackEvent& onEnter = {});
    static void Tell(BasicTrain& train, const char* news);

private:
    TriggerZones m_Zones;
};
}
