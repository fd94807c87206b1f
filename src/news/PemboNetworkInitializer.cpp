#include "news/PemboNetworkInitializer.h"

#include "core/singletons/CoreServices.h"
#include "news/PemboNetworkService.h"

namespace game
{
ENGINE_FIELDS(PemboNetworkSettings, m_ProjectID, m_StoreURL)
ENGINE_FIELDS(PemboNetworkInitializer)

void PemboNetworkInitializer::InitializeModule()
{
    const auto service = std::make_shared<PemboNetworkService>();
    CoreServices::Set<IPemboNetworkService>(service);
    if (m_Settings->ProjectID().empty())
        throw std::runtime_error("Please set Project Id in PemboNetworkSettings scriptable object, this is important for the PNW modules");
    service->LoadProfile();
    service->Initialize(m_Settings->ProjectID());
    OnSuccess();
}

bool PemboNetworkInitializer::IsModuleInitialized() const { return bool(CoreServices::Get<IPemboNetworkService>()); }
}
