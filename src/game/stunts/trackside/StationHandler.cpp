/*
 * Keeps one entry for each station, with the wagon it has given away, if any. AddWagon fills the
 * entry, tells the station and listens for the wagon's end. That comes back through OnWagonGone to
 * RemoveWagon, which empties the entry and has the station reset.
 */
#include "game/stunts/trackside/StationHandler.h"

#include "game/stunts/trackside/WagonGiver.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/Wagon.h"
#include "ui/flow/FlowManager.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(StationHandler)

StationHandler::WagonForStation* StationHandler::Find(Ref<WagonGiver> station)
{
    const auto found = std::ranges::find(m_WagonForStationList, station, &WagonForStation::Station);
    return found == m_WagonForStationList.end() ? nullptr : &*found;
}

Ref<BasicTrain> StationHandler::WagonOf(Ref<WagonGiver> station) const
{
    const auto found = std::ranges::find(m_WagonForStationList, station, &WagonForStation::Station);
    return found == m_WagonForStationList.end() ? Ref<BasicTrain>() : found->Wagon;
}

void StationHandler::AddStation(Ref<WagonGiver> station)
{
    if (!Find(station))
        m_WagonForStationList.push_back({station, {}});
}

void StationHandler::RemoveStation(Ref<WagonGiver> station)
{
    // The wagon itself is not touched. When it goes later, RemoveWagon finds no entry and does
    // nothing.
    std::erase_if(m_WagonForStationList, [&](const WagonForStation& entry) { return entry.Station == station; });
}

bool StationHandler::AddWagon(Ref<WagonGiver> station, Ref<BasicTrain> wagon)
{
    // Enters a station that is not known yet, so Find can't return null on the next line.
    AddStation(station);
    WagonForStation& entry = *Find(station);
    if (entry.Wagon)
        return false;
    entry.Wagon = wagon;
    if (const Ref<Wagon> taken = Cast<Wagon>(wagon))
        taken->m_OnGone.AddOnce(this, &StationHandler::OnWagonGone);
    station->OnWagonGiven();
    return true;
}

void StationHandler::RemoveWagon(Ref<BasicTrain> wagon, bool respawn)
{
    const auto found = std::ranges::find(m_WagonForStationList, wagon, &WagonForStation::Wagon);
    if (found != m_WagonForStationList.end())
    {
        // Cleared before the station is told, so that one which asks for its wagon during
        // ResetCraft finds the entry free.
        found->Wagon = nullptr;
        if (found->Station)
            found->Station->ResetCraft(respawn);
    }
}

// Its station makes a new one, unless the whole screen goes.
void StationHandler::OnWagonGone(Ref<Wagon> wagon)
{
    RemoveWagon(wagon, FlowManager::IsInstanceNull() || !FlowManager::Instance()->IsBusy());
}

void StationHandler::DestroyWagons()
{
    // The list is emptied before the loop runs. A wagon that reports its end while it is being
    // deleted then finds no entry in RemoveWagon, and its station is not asked for another one.
    for (const WagonForStation& entry : std::exchange(m_WagonForStationList, {}))
    {
        if (entry.Station)
            entry.Station->ResetStation();
        if (entry.Wagon)
            entry.Wagon->GetGridObject()->StartDeletionProcess(true, false);
    }
}
}
