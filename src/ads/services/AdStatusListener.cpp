/*
 * Keeps the latest status of one service and passes it on to the subscribers of
 * OnAdStatusReceived. A display is entered in the record of places before they hear of it, and it
 * ends the running timer.
 */
#include "ads/services/AdStatusListener.h"

#include "ads/AdUtils.h"
#include "ads/AdvertisementHelper.h"

namespace game
{
ENGINE_FIELDS(AdStatusListener)

void AdStatusListener::SendServiceStatus(eAdvertisementServiceStatus status)
{
    m_Status = status;
    if (status == eAdvertisementServiceStatus::AD_DISPLAYED)
        NoteDisplay();
    OnAdStatusReceived.RaiseGuarded("ad status", this);
}

void AdStatusListener::NoteDisplay()
{
    const std::string location = AdvertisementHelper::LocationBeingShown();
    // Taken out before it goes to the front, so a place stands here once: showing A, B, A gives A,
    // B, DEFAULT.
    std::erase(m_AdInfo.LocationsServed, location);
    m_AdInfo.LocationsServed.push_front(location);
    m_AdInfo.LastShownLocation = location;
    m_AdInfo.LastShownTime = AdUtils::GetUnixTimestamp();
    StopAdvertisementTimer();
}

void AdStatusListener::StartAdvertisementTimer(AdvertisementTimerTracker::eTimerType timerType, float seconds)
{
    // The field holds one timer, so the old one is stopped before it is replaced.
    StopAdvertisementTimer();
    m_AdvertisementServiceTimer = MakeAsset<AdvertisementTimerTracker>();
    m_AdvertisementServiceTimer->StartTimer(this, timerType, seconds);
}

void AdStatusListener::StopAdvertisementTimer()
{
    if (m_AdvertisementServiceTimer)
        m_AdvertisementServiceTimer->StopTimer();
    m_AdvertisementServiceTimer = {};
}

void AdStatusListener::ResumeTimer()
{
    if (m_AdvertisementServiceTimer)
        m_AdvertisementServiceTimer->Resume();
}
}
