/*
 * Ties the camera manager into the start of the modules, with settings that name the overlays to
 * place.
 */
#pragma once

#include "modules/ModuleInitializer.h"

namespace game
{
class CameraManagerSettings : public ModuleSettings
{
    ENGINE_CLASS(CameraManagerSettings, ModuleSettings)

public:
    // When off, the templates are ignored, but the camera manager is still made.
    bool m_IsOverlayEnabled = true;
    // Lie over everything, as long as the app runs.
    std::vector<Ref<SceneObject>> m_OverlayTemplates;
};

class CameraManagerInitializer : public ModuleInitializerWith<CameraManagerSettings>
{
    ENGINE_CLASS(CameraManagerInitializer, ModuleInitializerWith<CameraManagerSettings>)

protected:
    void InitializeModule() override;
    bool IsModuleInitialized() const override;
};
}
