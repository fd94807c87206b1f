#pragma once

#include "engine/Engine.h"

namespace game
{
class BaseStation;
class BasicTrain;
class Wagon;

// Remembers which wagon each station of a layout has given away. It gives another one only when that has gone.
class StationHandler : public Component
{
    ENGINE_CLASS(StationHandler, Component)

public:
    struct WagonForStation
    {
        Ref<BaseStation> Station;
        // None while the station still has it.
        Ref<BasicTrain> Wagon;
    };
    // Every station of the layout once.
    const std::vector<WagonForStation>& WagonForStationList() const { return m_WagonForStationList; }

    void AddStation(Ref<BaseStation> station);
    void RemoveStation(Ref<BaseStation> station);
    // False when the station has given another one already.
    bool AddWagon(Ref<BaseStation> station, Ref<BasicTrain> wagon);
    bool WagonExistsForStation(Ref<BaseStation> station) const { return bool(WagonOf(station)); }
    Ref<BasicTrain> WagonOf(Ref<BaseStation> station) const;
    // It is gone, and its station offers the next. `respawn`: gets it ready, too.
    void RemoveWagon(Ref<BasicTrain> wagon, bool respawn);
    // All that stations have given or would give, and then forgets the stations.
    void DestroyWagons();

private:
    void OnWagonGone(Ref<Wagon> wagon);
    WagonForStation* Find(Ref<BaseStation> station);

    std::vector<WagonForStation> m_WagonForStationList;
};
}
