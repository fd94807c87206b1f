#include "network/hub/PemboNetworkHubInitializer.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubInitializer)
}
