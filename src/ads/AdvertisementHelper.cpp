#include "ads/AdvertisementHelper.h"

#include "engine/base/PerRun.h"

namespace game
{
namespace
{
engine::PerRun<std::function<bool()>> s_CanShowAdvertisements([] { return std::function<bool()>([] { return true; }); });
}

std::function<bool()>& AdvertisementHelper::CanShowAdvertisements() { return *s_CanShowAdvertisements; }
}
