/*
 * Gives the cameras one of two orthographic sizes by the key of a scene: listed keys get their
 * own, others the default. While the check on the screen's shape fails nothing is touched, so a
 * size set earlier stays.
 */
#include "ui/cameras/SceneCameraSetup.h"

#include "engine/render/Screen.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(SceneCameraSetup, m_RespectSafeAreas, m_DefaultCameraOrthographicSize, m_MinSupportAspectRatio, m_OrthographicSize,
              m_SceneKeys)

void SceneCameraSetup::RefreshCamerasForScene(std::string_view sceneKey) const
{
    if (!ShouldApplyCameraChanges())
        return;
    if (ContainsKeyForScene(sceneKey))
        CameraManager::Instance()->ChangeOrthographicSize(m_OrthographicSize);
    else
        ReloadDefaults();
}

bool SceneCameraSetup::ShouldApplyCameraChanges() const
{
    // A width of 4/3 of the height gives 1.3333334, the default of m_MinSupportAspectRatio, and so
    // no change.
    return m_RespectSafeAreas && float(Screen::Width()) / Screen::HEIGHT != m_MinSupportAspectRatio;
}

bool SceneCameraSetup::ContainsKeyForScene(std::string_view sceneKey) const
{
    return std::ranges::find(m_SceneKeys, sceneKey) != m_SceneKeys.end();
}

void SceneCameraSetup::ReloadDefaults() const { CameraManager::Instance()->ChangeOrthographicSize(m_DefaultCameraOrthographicSize); }
}
