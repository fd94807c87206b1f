#pragma once

#include "ads/services/AdStatusListener.h"
#include "core/singletons/SingletonComponent.h"

namespace game
{
// Has another advertisement prepared some time after the last one was closed, and says when it is ready.
class TimedAdService : public SingletonComponent<TimedAdService>
{
    ENGINE_CLASS(TimedAdService, SingletonComponent<TimedAdService>)

public:
    static constexpr const char* LOCATION_NAME = "TimedAd";

    // With the location.
    Event<std::string> TimedAdReady;
    // Listens to all services that there are now.
    void Init();
    void RequestTimedAd();
    void CleanUpTimedAd();

protected:
    void OnFrame() override { m_AdTimer.Update(); }

private:
    void OnAdStatusReceived(Ref<AdStatusListener> listener);
    void PreloadAdvertisement();
    void OnPreloadComplete(bool isSuccess, std::string location);

    // In the game's time.
    Timer m_AdTimer;
};
}
