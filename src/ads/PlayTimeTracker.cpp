/*
 * Adds one to the saved total whenever the sixty-second timer ends, then starts the timer again.
 */
#include "ads/PlayTimeTracker.h"

#include "persistence/saving/SaveManager.h"

namespace game
{
ENGINE_FIELDS(PlayTimeTracker)

void PlayTimeTracker::StartTimer()
{
    // A second call doesn't restart the minute under way.
    if (m_AdTimer.IsStarted())
        return;
    m_AdTimer.m_OnDone = [this] { SaveTimer(); };
    m_AdTimer.Start();
}

void PlayTimeTracker::SaveTimer()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    // With nothing saved yet, the first full minute stores 1.
    saves->Save(TOTAL_PLAY_TIME, saves->Load(TOTAL_PLAY_TIME, 0) + 1);
    StartTimer();
}
}
