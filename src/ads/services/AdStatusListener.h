#pragma once

#include "ads/services/AdvertisementTimerTracker.h"

#include <deque>

namespace game
{
// Hears how a service gets on with what it was asked for, and tells others.
class AdStatusListener : public Asset
{
    ENGINE_CLASS(AdStatusListener, Asset)

public:
    enum class eAdvertisementServiceStatus
    {
        UNKNOWN,
        AD_CACHE_REQUESTED,
        AD_DISPLAY_REQUESTED,
        AD_DISPLAY_TIME_OUT,
        AD_DISPLAYED,
        AD_CLOSED_BY_USER,
        AD_DISPLAY_FAILED,
        AD_DISMISSED,
        AD_CACHE_SUCCESS,
        AD_CACHE_FAILED,
        AD_CACHE_TIME_OUT,
        AD_CLICKED_BY_USER,
        AD_PAUSED,
        AD_PLAYING,
        AD_STOPPED,
        AD_REWARD_RECEIVED,
        AD_STATUS_CHECK,
    };

    // Where the service has shown something in this run.
    struct sInfo
    {
        std::string ServiceName;
        // The latest first.
        std::deque<std::string> LocationsServed{"DEFAULT"};
        std::string LastShownLocation;
        double LastShownTime = 0;
    };

    void SetServiceName(std::string name) { m_AdInfo.ServiceName = std::move(name); }
    eAdvertisementServiceStatus Status() const { return m_Status; }
    const sInfo& AdInfo() const { return m_AdInfo; }
    bool HasServed(std::string_view location) const
    {
        return std::ranges::find(m_AdInfo.LocationsServed, location) != m_AdInfo.LocationsServed.end();
    }

    // For every status.
    Event<Ref<AdStatusListener>> OnAdStatusReceived;
    void SendServiceStatus(eAdvertisementServiceStatus status);

    void StartAdvertisementTimer(AdvertisementTimerTracker::eTimerType timerType, float seconds);
    void StopAdvertisementTimer();
    // The app is back: the time that it was away doesn't count.
    void ResumeTimer();

    // All that it has prepared is to be prepared anew.
    bool m_RefreshRequested = false;
    // The last advertisement of all was its own.
    bool m_DidSucceedLastAttempt = false;

private:
    void NoteDisplay();

    eAdvertisementServiceStatus m_Status = eAdvertisementServiceStatus::UNKNOWN;
    Held<AdvertisementTimerTracker> m_AdvertisementServiceTimer;
    sInfo m_AdInfo;
};
}
