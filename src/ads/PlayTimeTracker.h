#pragma once

#include "core/singletons/SingletonComponent.h"
#include "core/time/Timer.h"

namespace game
{
// Counts the minutes that the game has run, over all its starts.
class PlayTimeTracker : public SingletonComponent<PlayTimeTracker>
{
    ENGINE_CLASS(PlayTimeTracker, SingletonComponent<PlayTimeTracker>)

public:
    static constexpr const char* TOTAL_PLAY_TIME = "TotalPlayTime";

    void StartTimer();
    // The minute that has begun is lost.
    void StopTimer() { m_AdTimer.Stop(); }

protected:
    void OnFrame() override { m_AdTimer.Update(); }

private:
    void SaveTimer();

    // In real time, also while the game is paused.
    Timer m_AdTimer{60, true};
};
}
