#include "network/PemboNetworkInitializer.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkSettings, m_ProjectID, m_StoreURL)
ENGINE_FIELDS(PemboNetworkInitializer)
}
