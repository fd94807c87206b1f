#pragma once

#include "ads/AdvertisementHelper.h"

namespace game
{
// The listeners of all services together, as they are at the moment.
class AdvertisementStatusHandler
{
public:
    // An object and its function, which takes the listener.
    template <class Target, class Method>
    static void RegisterAdvertisementCallbacks(const Target& target, Method method)
    {
        for (const AdServiceRef& service : AdvertisementHelper::RegisteredServices())
            service->Listener().OnAdStatusReceived.AddOnce(target, method);
    }
    template <class Target, class Method>
    static void UnRegisterAdvertisementCallbacks(const Target& target, Method method)
    {
        for (const AdServiceRef& service : AdvertisementHelper::RegisteredServices())
            service->Listener().OnAdStatusReceived.Remove(target, method);
    }
    // By one of these services; by any when none is named.
    static bool DidShowAdAtLocation(std::string_view location, const std::vector<std::string>& servicesToCheck);
    static void StopAdvertisementTimerForAllServices();
};
}
