/*
 * Addresses the listeners of all registered services in one pass. The list is fetched anew at each
 * call, so a service registered later takes part from then on.
 */
#include "ads/services/AdvertisementStatusHandler.h"

namespace game
{
bool AdvertisementStatusHandler::DidShowAdAtLocation(std::string_view location, const std::vector<std::string>& servicesToCheck)
{
    return std::ranges::any_of(AdvertisementHelper::RegisteredServices(),
                               [&](const AdServiceRef& service)
                               {
                                   // With an empty list each service counts; otherwise an unnamed
                                   // one is left out, even if it has served the location.
                                   const bool counts = servicesToCheck.empty() ||
                                                       std::ranges::find(servicesToCheck, service->ServiceName()) != servicesToCheck.end();
                                   return counts && service->Listener().HasServed(location);
                               });
}

void AdvertisementStatusHandler::StopAdvertisementTimerForAllServices()
{
    for (const AdServiceRef& service : AdvertisementHelper::RegisteredServices())
        service->Listener().StopAdvertisementTimer();
}
}
