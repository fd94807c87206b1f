/*
 * Ties the flow manager to the start of the app's modules: a settings object names the flow file,
 * the first screen and two templates, an initializer passes them on, and a separate action
 * launches.
 */
#pragma once

#include "device/PlatformSpecific.h"
#include "modules/ModuleInitializer.h"
#include "modules/ScriptableAction.h"
#include "ui/loading/LoadingScreen.h"

namespace game
{
class FlowManagerSettings : public ModuleSettings
{
    ENGINE_CLASS(FlowManagerSettings, ModuleSettings)

public:
    std::string m_FlowResourcePath = "XML/Flow";
    // Can differ by platform; the initializer resolves it with Value() before passing it on.
    PlatformSpecificString m_InitialViewKey{"SPLASH"};
    Ref<LoadingScreen> m_LoadingScreen;
    // Dims what lies behind a pop-up.
    Ref<SceneObject> m_Overlay;
};

class FlowManagerInitializer : public ModuleInitializerWith<FlowManagerSettings>
{
    ENGINE_CLASS(FlowManagerInitializer, ModuleInitializerWith<FlowManagerSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};

// Shows the first screen.
class FlowManagerPostInitializationAction : public ScriptableAction
{
    ENGINE_CLASS(FlowManagerPostInitializationAction, ScriptableAction)

public:
    void Invoke() override;
};
}
