/*
 * Starts the manager as a module: it passes on the time setting and, if one is set, the path of an
 * overlay template. OnSuccess() follows even when the manager put off its start because there was
 * no internet.
 */
#include "news/button/PemboNetworkHubButtonInitializer.h"

#include "news/button/PemboNetworkHubButtonManager.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkHubButtonSettings, m_OverlayTemplatePath, m_UseUnscaledTime)
ENGINE_FIELDS(PemboNetworkHubButtonInitializer)

void PemboNetworkHubButtonInitializer::InitializeModule()
{
    const Ref<PemboNetworkHubButtonManager> manager = PemboNetworkHubButtonManager::Instance();
    manager->Initialize(m_Settings->UseUnscaledTime());
    if (!m_Settings->OverlayTemplatePath().empty())
        manager->SetCustomOverlayPath(m_Settings->OverlayTemplatePath());
    OnSuccess();
}

bool PemboNetworkHubButtonInitializer::IsModuleInitialized() const { return PemboNetworkHubButtonManager::Initialized(); }
}
