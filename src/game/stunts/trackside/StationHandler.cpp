#include "game/stunts/trackside/StationHandler.h"

#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/stunts/trackside/BaseStation.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"

#include <algorithm>

namespace game
{
StationHandler::WagonForStation* StationHandler::Find(Ref<BaseStation> station)
{
    const auto found = std::ranges::find(m_WagonForStationList, station, &WagonForStation::Station);
    return found == m_WagonForStationList.end() ? nullptr : &*found;
}

Ref<BasicTrain> StationHandler::WagonOf(Ref<BaseStation> station) const
{
    const auto found = std::ranges::find(m_WagonForStationList, station, &WagonForStation::Station);
    return found == m_WagonForStationList.end() ? Ref<BasicTrain>() : found->Wagon;
}

void StationHandler::AddStation(Ref<BaseStation> station)
{
    if (!Find(station))
        m_WagonForStationList.push_back({station, {}});
}

void StationHandler::RemoveStation(Ref<BaseStation> station)
{
    std::erase_if(m_WagonForStationList, [&](const WagonForStation& entry) { return entry.Station == station; });
}

bool StationHandler::AddWagon(Ref<BaseStation> station, Ref<BasicTrain> wagon)
{
    AddStation(station);
    WagonForStation& entry = *Find(station);
    if (entry.Wagon)
        return false;
    entry.Wagon = wagon;
    station->OnWagonGiven();
    return true;
}

void StationHandler::RemoveWagon(Ref<BasicTrain> wagon, bool respawn)
{
    const auto found = std::ranges::find(m_WagonForStationList, wagon, &WagonForStation::Wagon);
    if (found != m_WagonForStationList.end())
    {
        found->Wagon = nullptr;
        if (found->Station)
            found->Station->ResetCraft(respawn);
    }
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!builderMode || !builderMode->GetTrainController())
        return;
    builderMode->GetTrainController()->RemoveTrain(wagon);
    builderMode->GetTrainController()->RemoveTrainOnGrid(wagon);
}

void StationHandler::DestroyWagons()
{
    for (const WagonForStation& entry : std::exchange(m_WagonForStationList, {}))
    {
        if (entry.Station)
            entry.Station->ResetStation();
        if (entry.Wagon)
            entry.Wagon->GetGridObject()->StartDeletionProcess(true, false);
    }
}
}
