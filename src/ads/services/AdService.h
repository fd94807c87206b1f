#pragma once

#include "ads/services/AdStatusListener.h"
#include "ads/services/AdWrapper.h"

namespace game
{
// Somebody who shows advertisements, under the name that the documents give him.
struct AdService
{
    std::string m_ServiceName;
    Held<AdWrapper> m_Advertisement;
    Held<AdStatusListener> m_AdvertisementStatus;

    const std::string& ServiceName() const { return m_ServiceName; }
    AdWrapper& Advertisement() const { return *m_Advertisement; }
    AdStatusListener& Listener() const { return *m_AdvertisementStatus; }
};
using AdServiceRef = std::shared_ptr<const AdService>;
}
