#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
class DistanceProbe;
class NavigationProbe;
class PointOfInterest;
class Probe;
class VehicleBase;
enum class ePointOfInterestType;

// Finds ways along the track: probes run ahead until one arrives. It takes one frame, or as many as are needed to watch them.
class NavigationManager : public SingletonComponent<NavigationManager>
{
    ENGINE_CLASS(NavigationManager, SingletonComponent<NavigationManager>)

public:
    // Seconds of a probe's step in a search that takes one frame.
    static constexpr float FIXED_UPDATE_DELTA_TIME = 0.02f;

    // The answer to FindPositionFromVehicle().
    Event<Vector3> m_OnPointOnTrackFound;

    // The vehicle will take the shortest way to a place; nothing happens when there is none. The way can be made to lead over another
    // place.
    void SearchBestPath(std::string_view placeName, Ref<VehicleBase> vehicle) { SearchBestPath(placeName, placeName, vehicle); }
    void SearchBestPath(std::string_view destinationName, std::string_view intersectionName, Ref<VehicleBase> vehicle);
    // The point so far ahead of it.
    void FindPositionFromVehicle(Ref<VehicleBase> vehicle, float distance);
    // By the name of its object; none when there is no such place.
    Ref<PointOfInterest> FindPointOfInterest(std::string_view name) const;
    // Any other than that one.
    Ref<PointOfInterest> GetRandomPointOfInterest(std::string_view nameToIgnore, ePointOfInterestType type) const;
    // The way that was found last.
    const std::vector<std::string>& DestinationPathIds() const { return m_DestinationPathIds; }

protected:
    void OnStart() override;

private:
    // Every junction adds some. A layout that needs more has no way worth taking.
    static constexpr std::size_t MOST_PROBES = 500;

    // None when there are too many already.
    Ref<NavigationProbe> SpawnNavigationProbe();
    void OnBestRouteFound(Ref<Probe> probe);
    void OnDistanceReached(Ref<Probe> probe);
    template <class T>
    Ref<T> CreateProbe(void (NavigationManager::*onArrived)(Ref<Probe>));
    void UpdateAllProbes();
    void ClearAllProbes();

    Ref<SceneObject> m_ProbeDebugVisualTemplate;
    bool m_AutoFillPointOfInterestList = true;
    std::vector<Ref<PointOfInterest>> m_PointOfInterest;
    float m_SearchVelocity = 10;
    bool m_IsOneFrameMode = false;

    Ref<VehicleBase> m_CurrentVehicle;
    std::vector<Ref<Probe>> m_ActiveProbes;
    std::vector<std::string> m_DestinationPathIds;
};
}
