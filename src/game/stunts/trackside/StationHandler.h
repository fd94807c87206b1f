#pragma once

#include "engine/Engine.h"

namespace game
{
class WagonGiver;
class BasicTrain;
class Wagon;

// Remembers which wagon each station of a layout has given away. It gives another one only when that has gone.
class StationHandler : public Component
{
    ENGINE_CLASS(StationHandler, Component)

public:
    struct WagonForStation
    {
        Ref<WagonGiver> Station;
        // None while the station still has it.
        Ref<BasicTrain> Wagon;
    };
    // Every station of the layout once.
    const std::vector<WagonForStation>& WagonForStationList() const { return m_WagonForStationList; }

    void AddStation(Ref<WagonGiver> station);
    void RemoveStation(Ref<WagonGiver> station);
    // False when the station has given another one already.
    bool AddWagon(Ref<WagonGiver> station, Ref<BasicTrain> wagon);
    bool WagonExistsForStation(Ref<WagonGiver> station) const { return bool(WagonOf(station)); }
    Ref<BasicTrain> WagonOf(Ref<WagonGiver> station) const;
    // It is gone, and its station offers the next. `respawn`: gets it ready, too.
    void RemoveWagon(Ref<BasicTrain> wagon, bool respawn);
    // All that stations have given or would give, and then forgets the stations.
    void DestroyWagons();

private:
    void OnWagonGone(Ref<Wagon> wagon);
    WagonForStation* Find(Ref<WagonGiver> station);

    std::vector<WagonForStation> m_WagonForStationList;
};
}
