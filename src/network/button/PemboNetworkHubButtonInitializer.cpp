#include "network/button/PemboNetworkHubButtonInitializer.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubButtonSettings, m_OverlayTemplatePath, m_UseUnscaledTime)
ENGINE_FIELDS(PemboNetworkHubButtonInitializer)
}
