/*
 * Hands the module's settings to the flow manager and reports success, but shows no screen itself;
 * the launch is left to a separate action that is invoked afterwards.
 */
#include "ui/flow/FlowManagerInitializer.h"

#include "ui/flow/FlowManager.h"
#include "ui/loading/Benchmark.h"

namespace game
{
ENGINE_FIELDS(FlowManagerSettings, m_FlowResourcePath, m_InitialViewKey, m_LoadingScreen, m_Overlay)
ENGINE_FIELDS(FlowManagerInitializer)
ENGINE_FIELDS(FlowManagerPostInitializationAction)

void FlowManagerInitializer::InitializeModule()
{
    const Ref<FlowManager> flow = FlowManager::Instance();
    flow->SetLoadingScreenTemplate(m_Settings->m_LoadingScreen);
    flow->SetOverlayTemplate(m_Settings->m_Overlay);
    flow->Initialize(m_Settings->m_FlowResourcePath, m_Settings->m_InitialViewKey.Value());
    OnSuccess();
}

// The singleton's mere existence counts, whether or not InitializeModule has run.
bool FlowManagerInitializer::IsModuleInitialized() const { return !FlowManager::IsInstanceNull(); }

void FlowManagerPostInitializationAction::Invoke()
{
    // Without a flow manager the launch is skipped, while the known quality is applied all the
    // same.
    if (!FlowManager::IsInstanceNull())
        FlowManager::Instance()->LaunchFromScene(World::Current().ActiveScene());
    Benchmark::UseKnownQuality();
}
}
