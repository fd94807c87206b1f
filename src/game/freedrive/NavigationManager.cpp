/*
 * Finds routes and points along the track by sending probes ahead of a vehicle. A search destroys
 * the probes of the one before, remembers the vehicle and places a new probe where it stands.
 * After that the probes move themselves frame by frame, or UpdateAllProbes runs the search to its
 * end within the call. The probe that arrives calls a handler here, which takes the result from it
 * and destroys the whole set. All searches share m_ActiveProbes and m_CurrentVehicle, so one runs
 * at a time.
 */
#include "game/freedrive/NavigationManager.h"

#include "core/extensions/ListExtensions.h"
#include "game/freedrive/DistanceProbe.h"
#include "game/freedrive/NavigationProbe.h"
#include "game/freedrive/PointOfInterest.h"

#include <algorithm>

namespace game
{
ENGINE_FIELDS(NavigationManager, m_ProbeDebugVisualTemplate, m_AutoFillPointOfInterestList, m_PointOfInterest, m_SearchVelocity,
              m_IsOneFrameMode)

void NavigationManager::OnStart()
{
    Super::OnStart();
    if (!m_AutoFillPointOfInterestList)
        return;
    // The list is emptied first, so a place that was entered by hand and is tagged as well does
    // not appear twice.
    m_PointOfInterest.clear();
    // Each tagged object needs a PointOfInterest on it, because the lookups dereference the
    // entries without a check.
    for (const Ref<SceneObject>& object : World::Current().FindTagged(PointOfInterest::TAG))
        m_PointOfInterest.push_back(object->Get<PointOfInterest>());
}

// Goes through the list in order, so the first of two places with the same name wins.
Ref<PointOfInterest> NavigationManager::FindPointOfInterest(std::string_view name) const
{
    const auto found =
        std::ranges::find_if(m_PointOfInterest, [name](const Ref<PointOfInterest>& place) { return place->Owner()->Name() == name; });
    return found == m_PointOfInterest.end() ? Ref<PointOfInterest>() : *found;
}

// Filters a copy, so the list itself keeps its places. From A, B and C of the wanted type, with B
// to be ignored, it picks A or C; with nothing left it returns an empty Ref.
Ref<PointOfInterest> NavigationManager::GetRandomPointOfInterest(std::string_view nameToIgnore, ePointOfInterestType type) const
{
    std::vector<Ref<PointOfInterest>> places = m_PointOfInterest;
    std::erase_if(places, [&](const Ref<PointOfInterest>& place)
                  { return place->Owner()->Name() == nameToIgnore || place->PointOfInterestType() != type; });
    return places.empty() ? Ref<PointOfInterest>() : AnyOf(places);
}

// The route reaches the vehicle through OnBestRouteFound and not as a result. An unknown name
// returns before anything is cleared, so a search that is already running goes on.
void NavigationManager::SearchBestPath(std::string_view destinationName, std::string_view intersectionName, Ref<VehicleBase> vehicle)
{
    const Ref<PointOfInterest> place = FindPointOfInterest(destinationName), intersection = FindPointOfInterest(intersectionName);
    if (!place || !intersection)
        return;
    // This has to come before the vehicle changes: a probe left from the last search would
    // otherwise give its route to the new vehicle.
    ClearAllProbes();
    m_CurrentVehicle = vehicle;
    // The list has just been emptied, so the limit on probes cannot be met here and the result
    // needs no check.
    const Ref<NavigationProbe> probe = SpawnNavigationProbe();
    // The overload with one name passes it twice, which makes both places equal and leaves the
    // route free of any path it must include.
    probe->Seek(place, place == intersection ? nullptr : intersection->Path());
    probe->StartFrom(*vehicle);
    if (m_IsOneFrameMode)
        UpdateAllProbes();
}

// The answer comes by event. In one-frame mode it is raised before this method returns, so
// handlers have to be added beforehand.
void NavigationManager::FindPositionFromVehicle(Ref<VehicleBase> vehicle, float distance)
{
    ClearAllProbes();
    m_CurrentVehicle = vehicle;
    const Ref<DistanceProbe> probe = CreateProbe<DistanceProbe>(&NavigationManager::OnDistanceReached);
    probe->SetTargetDistance(distance);
    probe->SetDestinationPathIds(vehicle->DestinationPathIds());
    probe->StartFrom(*vehicle);
    if (m_IsOneFrameMode)
        UpdateAllProbes();
}

// The limit counts probes that have come to a dead end, too, since entries leave the list only
// when all are cleared. With 499 in it one more is made, with 500 none.
Ref<NavigationProbe> NavigationManager::SpawnNavigationProbe()
{
    if (m_ActiveProbes.size() >= MOST_PROBES)
        return {};
    const Ref<NavigationProbe> probe = CreateProbe<NavigationProbe>(&NavigationManager::OnBestRouteFound);
    // Branches are made by the same method as the first probe, so they fall under the same limit,
    // report to the same handler and can branch in turn.
    probe->m_Spawn = [this] { return SpawnNavigationProbe(); };
    return probe;
}

template <class T>
Ref<T> NavigationManager::CreateProbe(void (NavigationManager::*onArrived)(Ref<Probe>))
{
    const Ref<T> probe = World::Current().Create("Probe", Owner())->template AddComponent<T>();
    probe->SetSearchVelocity(m_SearchVelocity);
    // Keeps Probe::OnFrame from moving a probe that UpdateAllProbes moves already.
    probe->SetMovedByOthers(m_IsOneFrameMode);
    probe->m_OnArrived.Add(this, onArrived);
    if (!m_IsOneFrameMode && m_ProbeDebugVisualTemplate)
        Instantiate(m_ProbeDebugVisualTemplate, probe->Owner())->SetLocalPosition({});
    // From here on UpdateAllProbes and ClearAllProbes reach the probe.
    m_ActiveProbes.push_back(probe);
    return probe;
}

// Probes that are sent out meanwhile have their turn, too. The search ends when one has arrived, or all have come to an end.
void NavigationManager::UpdateAllProbes()
{
    // The flag is set anew in each pass. If three probes answer false, true and false, there is
    // another pass; if all answer false, the search is over.
    for (bool isAnyOnItsWay = true; isAnyOnItsWay && !m_ActiveProbes.empty();)
    {
        isAnyOnItsWay = false;
        // A step can add branches to the list or, on arrival, empty it. So the size is read again
        // each time and an index is used instead of an iterator, and the copied Ref does not
        // depend on the list's storage while the step runs.
        for (std::size_t i = 0; i < m_ActiveProbes.size(); ++i)
            isAnyOnItsWay |= Ref(m_ActiveProbes[i])->UpdateProbe(FIXED_UPDATE_DELTA_TIME);
    }
    // Without an arrival the probes that came to an end are still in the list and are destroyed
    // here.
    ClearAllProbes();
}

// The list is emptied before the first probe is destroyed, so code that runs meanwhile does not
// find half of it.
void NavigationManager::ClearAllProbes()
{
    for (const Ref<Probe>& probe : std::exchange(m_ActiveProbes, {}))
        if (probe)
            Destroy(probe->Owner());
}

// The first arrival decides: clearing removes its rivals before they can report. The ids are
// copied out first, because they belong to a probe that is about to be destroyed.
void NavigationManager::OnBestRouteFound(Ref<Probe> probe)
{
    m_DestinationPathIds = Cast<NavigationProbe>(probe)->VisitedTrackIds();
    m_CurrentVehicle->ClearDestinationPathIds();
    m_CurrentVehicle->SetDestinationPathIds(m_DestinationPathIds);
    ClearAllProbes();
}

void NavigationManager::OnDistanceReached(Ref<Probe> probe)
{
    // The position is read while the probe still exists. The event comes last, so that a handler
    // can begin a new search without having its probe cleared away here.
    const Vector3 place = probe->Owner()->Position();
    ClearAllProbes();
    m_OnPointOnTrackFound.Raise(place);
}
}
