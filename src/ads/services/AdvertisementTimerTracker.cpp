/*
 * Runs one timer for a listener and turns its end into a timeout status. StartTimer hooks the
 * timer to the update callback, OnUpdate drives it, and OnTimerDone tells the listener which step
 * took too long. StopTimer takes the hook out again.
 */
#include "ads/services/AdvertisementTimerTracker.h"

#include "ads/services/AdStatusListener.h"
#include "core/time/UpdateRunner.h"

namespace game
{
ENGINE_FIELDS(AdvertisementTimerTracker)

void AdvertisementTimerTracker::StartTimer(Ref<AdStatusListener> listener, eTimerType timerType, float seconds)
{
    // A second start is dropped whole: the running timer keeps its listener, type and seconds.
    if (m_AdTimer.IsStarted())
        return;
    m_Listener = listener;
    m_TimerType = timerType;
    m_AdTimer.m_OnDone = Bind(this, &AdvertisementTimerTracker::OnTimerDone);
    m_AdTimer.Start(seconds);
    UpdateRunner::UpdateCallback().AddOnce(this, &AdvertisementTimerTracker::OnUpdate);
}

void AdvertisementTimerTracker::StopTimer()
{
    UpdateRunner::UpdateCallback().Remove(this, &AdvertisementTimerTracker::OnUpdate);
    m_AdTimer.m_OnDone = nullptr;
    m_AdTimer.Stop();
}

void AdvertisementTimerTracker::OnUpdate()
{
    // The flag is cleared as it is read, so one Resume leaves out one update.
    if (!std::exchange(m_ResumeTimer, false))
        m_AdTimer.Update();
}

void AdvertisementTimerTracker::OnTimerDone()
{
    using eStatus = AdStatusListener::eAdvertisementServiceStatus;
    if (m_Listener)
        m_Listener->SendServiceStatus(m_TimerType == eTimerType::AD_CACHING   ? eStatus::AD_CACHE_TIME_OUT
                                      : m_TimerType == eTimerType::AD_DISPLAY ? eStatus::AD_DISPLAY_TIME_OUT
                                                                              : eStatus::UNKNOWN);
}
}
