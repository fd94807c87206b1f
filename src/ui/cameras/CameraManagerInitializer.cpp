/*
 * Brings up the camera manager first, then places a lasting copy of each overlay template if the
 * settings ask for it. Empty entries are skipped and don't keep the module from succeeding.
 */
#include "ui/cameras/CameraManagerInitializer.h"

#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(CameraManagerSettings, m_IsOverlayEnabled, m_OverlayTemplates)
ENGINE_FIELDS(CameraManagerInitializer)

void CameraManagerInitializer::InitializeModule()
{
    CameraManager::Instance();
    if (m_Settings->m_IsOverlayEnabled)
        for (const Ref<SceneObject>& original : m_Settings->m_OverlayTemplates)
            if (original)
                Instantiate(original)->KeepAcrossScenes();
    OnSuccess();
}

bool CameraManagerInitializer::IsModuleInitialized() const { return !CameraManager::IsInstanceNull(); }
}
