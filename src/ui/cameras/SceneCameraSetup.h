#pragma once

#include "engine/Engine.h"

namespace game
{
// How much of the world the cameras show on each screen of the app.
class SceneCameraSetup : public Asset
{
    ENGINE_CLASS(SceneCameraSetup, Asset)

public:
    static constexpr const char* PATH = "Templates/Cameras/SceneCameraSetup";

    // None when the app has none.
    static Ref<SceneCameraSetup> GetCameraSetup() { return Load<SceneCameraSetup>(PATH); }

    // By the key of a view.
    void RefreshCamerasForScene(std::string_view sceneKey) const;
    // Not on a screen of the shape that everything was laid out for.
    bool ShouldApplyCameraChanges() const;
    bool ContainsKeyForScene(std::string_view sceneKey) const;
    void ReloadDefaults() const;

private:
    bool m_RespectSafeAreas = true;
    float m_DefaultCameraOrthographicSize = 384;
    float m_MinSupportAspectRatio = 1.3333334f;
    // Of the views that are listed.
    float m_OrthographicSize = 320;
    std::vector<std::string> m_SceneKeys;
};
}
