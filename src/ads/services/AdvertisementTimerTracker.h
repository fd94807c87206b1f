#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"

namespace game
{
class AdStatusListener;

// How long a service may take to prepare or show something. It reports to the listener that has started it.
class AdvertisementTimerTracker : public Asset
{
    ENGINE_CLASS(AdvertisementTimerTracker, Asset)

public:
    enum class eTimerType
    {
        NONE,
        AD_CACHING,
        AD_DISPLAY,
    };

    // Nothing while it runs already.
    void StartTimer(Ref<AdStatusListener> listener, eTimerType timerType, float seconds);
    void StopTimer();
    // The next frame doesn't count: it contains the time that the app was away.
    void Resume() { m_ResumeTimer = true; }

private:
    void OnUpdate();
    void OnTimerDone();

    // In real time, also while the game is paused.
    Timer m_AdTimer{0, true};
    eTimerType m_TimerType = eTimerType::NONE;
    bool m_ResumeTimer = false;
    Ref<AdStatusListener> m_Listener;
};
}
