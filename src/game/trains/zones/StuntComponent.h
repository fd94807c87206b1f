#pragma once

#include "game/catalogue/tables/EventData.h"
#include "game/track/RideComponent.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainEventHandler.h"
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

    // Once for a whole train, when its first car drives in. The function takes the car, and the zone if it likes.
    template <class T, class... Wanted>
    void CallOnEnter(const TriggerZones& zones, void (T::*function)(Wanted...))
    {
        AddZones(zones,
                 [call = MakeCall(function)](Ref<BasicTrain> train, Ref<TrackEvent> zone)
                 {
                     if (train->IsDriver() && train->CurrentTrackPath())
                         call(train, zone);
                 });
    }
    // For each of its cars.
    template <class T, class... Wanted>
    void CallOnEachCar(const TriggerZones& zones, void (T::*function)(Wanted...))
    {
        AddZones(zones, MakeCall(function));
    }
    // Zones without a call only come and go with the others.
    void AddZones(const TriggerZones& zones, const TrackEvent::OnTrackEvent& onEnter = {});

    using Events = Global::EventData::TrackEvents;
    // With any values: `Tell(train, Events::SPEED_BOOST_TRIGGER, 2, eTrainVFXType::BOOST)`.
    template <class... Args>
    static void Tell(Ref<BasicTrain> train, const char* news, Args&&... values)
    {
        train->GetTrainEventHandler()->HandleEvent(news, std::forward<Args>(values)...);
    }

private:
    template <class T, class... Wanted>
    TrackEvent::OnTrackEvent MakeCall(void (T::*function)(Wanted...))
    {
        return [self = Ref<T>(static_cast<T*>(this)), function](Ref<BasicTrain> train, Ref<TrackEvent> zone)
        {
            if (!self)
                return;
            if constexpr (sizeof...(Wanted) == 1)
                ((*self).*function)(train);
            else
                ((*self).*function)(train, zone);
        };
    }

    TriggerZones m_Zones;
};
}
