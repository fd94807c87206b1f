#include "network/PemboNetworkHubButtonManager.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubButtonManager)
}
