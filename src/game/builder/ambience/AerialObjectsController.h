#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"

namespace game
{
class AerialObject;
class Board;

// Sends something over the board from time to time, once enough of it comes from one world: balloons over the countryside, an owl
// over the snow.
class AerialObjectsController : public Component
{
    ENGINE_CLASS(AerialObjectsController, Component)

public:
    void Initialize(Ref<Board> board);
    void StartSpawnTimer(float waitTime);
    bool IsActive() const { return m_SpawnAerialObjectTimer.IsStarted() && !m_SpawnAerialObjectTimer.IsPaused(); }
    void StopAllAerialObjects();
    int GetNumberOfPlayingAerialObjects() const;

protected:
    void OnFrame() override { m_SpawnAerialObjectTimer.Update(); }

private:
    // Seconds until the first may come, and between two.
    static constexpr float FIRST_TIME_WAIT_TIME = 7, DEFAULT_WAIT_TIME = 45;
    // A world needs more pieces than this.
    static constexpr int MINIMUM_OBJECTS_ON_TRACK = 6;
    static constexpr int MAX_CONCURENT_FLYING_OBJECTS = 3;

    void OnSpawnTimerDone();
    bool TryToSpawn();
    void PlayNewSequence(const std::string& packId, const char* path);

    Ref<Board> m_Board;
    // They are used again.
    std::vector<Ref<AerialObject>> m_AerialObjects;
    Timer m_SpawnAerialObjectTimer;
};
}
