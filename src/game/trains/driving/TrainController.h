#pragma once

#include "core/extensions/Holds.h"
#include "core/notifications/Subject.h"
#include "game/catalogue/tables/TrainData.h"

namespace game
{
class BasicTrain;
class Engine;
class GridObjectComponent;
class RailsComponent;
class SpeedController;
class TrackPath;

// Knows all cars of one layout and drives them, as fast as the lever says.
class TrainController : public Subject
{
    ENGINE_CLASS(TrainController, Subject)

public:
    // What the lever sets for "go", in tiles a second.
    static constexpr float GO_SPEED = Global::TrainData::Speed::BASE_SPEED_VALUE;

    // News, each with one value: a std::vector<eEngineId> for the lists, an asset name, the new speed.
    static constexpr const char* TRAINS_ON_TRACK_UPDATED_KEY = "TrainsOnTrackUpdated";
    static constexpr const char* TRAINS_ON_GRID_UPDATED_KEY = "TrainOnGridUpdated";
    static constexpr const char* TRAIN_REMOVED = "TrainRemoved";
    static constexpr const char* TRAIN_SPEED_CHANGED_KEY = "TrainsSpeedChanged";

    // A car has come onto the track, or has crashed.
    Event<Ref<BasicTrain>> m_OnTrainPlaced, m_OnTrainCrashed;

    // Stops and forgets all trains. Once for each layout.
    void Initialize();
    // The view of the layout closes: wagons and crashed engines go, engines in a stunt or turn return to the track, and all stand.
    void CleanUp();

    // 0 means stopped.
    float CurrentSpeed() const { return m_CurrentSpeed; }
    // The lever and whoever else shows the speed hear of it.
    void SetTargetSpeedWithUIUpdate(float speed);
    void SetTargetSpeed(float speed);
    // Trains roll out, and go on as before when nobody holds them any more.
    void Hold(std::string_view reason, Ref<const Object> holder);
    void Release(std::string_view reason);
    // Holds everything where it is, whatever the speed: during camera flights, and while the layout is being placed in the room.
    void StopTrainMovement(std::string_view reason, Ref<const Object> holder) { m_Freezes.Hold(reason, holder); }
    void ResumeTrainMovement(std::string_view reason) { m_Freezes.Release(reason); }
    bool Frozen() const { return m_Freezes.IsHeld(); }
    void ManageTrainsMovingSFX();

    // Cars that stand on track.
    const std::vector<Ref<BasicTrain>>& TrainsOnTrack() const { return m_TrainsOnTrack; }
    void AddTrain(Ref<BasicTrain> train);
    void RemoveTrain(Ref<BasicTrain> train);
    // All cars on the board.
    const std::vector<Ref<BasicTrain>>& TrainsOnGrid() const { return m_TrainsOnGrid; }
    void AddTrainOnGrid(Ref<BasicTrain> train, bool consideredAsPreplaced = false);
    void RemoveTrainOnGrid(Ref<BasicTrain> train);
    void RemoveEngineFromGrid(eEngineId id);
    void NotifyObserversOnTrainListUpdate(bool onTrackOnly);
    void NotifyObserversTrainRemove(const std::string& trainId);

    std::vector<eEngineId> EnginesOnTrackIds() const;
    std::vector<eEngineId> EnginesOnGridIds() const;
    int NumbreEnginOnGrid() const;
    int NumbreWagonOnGrid() const;
    // The car whose own object this is.
    Ref<BasicTrain> GetTrain(Ref<SceneObject> object) const;
    Ref<Engine> GetEngineById(eEngineId id) const;
    Ref<Engine> GetTrainOnTrack(eEngineId id) const;
    // Whether some car stands on it.
    bool IsTrainOnTrack(Ref<TrackPath> path) const;

    void RefreshTrainsCurrentTracks();

    // Traffic

    // From a car up to the next one before it that is turning around.
    float DistanceToTurning(const BasicTrain& car) const;
    // Coupled cars are a little further apart, also in bends.
    static constexpr float INSIDE = 0.45f;
    // One that turns hops, and comes down where it was.
    static float DistanceOnTrack(const BasicTrain& car, const BasicTrain& other);
    // Another train stands where this car is.
    bool IsPlaceTaken(BasicTrain& car, float distance = MINIMUM_DISTANCE_BETWEEN_TRAINS) const;
    // Behind whoever stands where this engine has come back to: both may have gone into the same stunt.
    void FindRoom(BasicTrain& engine) const;
    // Free track around a convoy, in tiles. Cars of the convoy itself are in nobody's way, nor is a given one.
    float FreeTrackLength(BasicTrain& train, Ref<BasicTrain> ignored = {}) const;
    // Behind the train, for one that this station gives it.
    bool HasRoomForWagon(BasicTrain& train, const GridObjectComponent& station) const;

    // Before the cars' own late hooks, and before the cameras.
    static constexpr int LATE_ORDER = -20;

protected:
    void OnLateFrame() override;

private:
    static constexpr float MINIMUM_DISTANCE_BETWEEN_TRAINS = 0.2f;

    void OnRailsRemoved(Ref<RailsComponent> rails);
    void DropTrackless();

    Ref<SpeedController> m_SpeedController;
    std::vector<Ref<BasicTrain>> m_TrainsOnTrack, m_TrainsOnGrid;
    // Their track has just gone.
    std::vector<Ref<BasicTrain>> m_Trackless;
    float m_CurrentSpeed = 0, m_SpeedBeforeHold = 0;
    Holds<> m_Holds, m_Freezes;
};
}
