#pragma once

#include "core/time/Timer.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
class GridObjectVehicle;
class TrainVFXController;

// What is left of a car that has crashed, or fell with its track. It lies there for a while and is gone in a puff, unless the child takes
// it.
class TrainWreck
{
public:
    // Seconds that it lies there.
    static constexpr float DESPAWN_DELAY = 5;

    void DisappearSoon(Ref<GridObjectVehicle> car, Ref<TrainVFXController> effects);
    void OnFrame();
    // It lies there, or goes in its puff.
    bool Exists() const { return m_DespawnTimer.IsStarted() || m_DespawnTimer.IsDone(); }

private:
    Ref<GridObjectVehicle> m_Car;
    Timer m_DespawnTimer{DESPAWN_DELAY}, m_PuffTimer;
};
}
