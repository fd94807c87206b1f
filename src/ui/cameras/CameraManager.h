#pragma once

#include "ui/cameras/CameraSizeCalculator.h"
#include "ui/cameras/SceneCameraSetup.h"

namespace game
{
// Knows the app's cameras by name. Two of them are always there: the main camera, and the one that sees the controls. All
// that are registered are fitted to the screen.
class CameraManager : public Component
{
    ENGINE_CLASS(CameraManager, Component)

public:
    static constexpr const char* MAIN_CAMERA = "MainCamera";
    static constexpr const char* GUI_CAMERA = "GUICamera";
    static constexpr const char* MAIN_CAMERA_PATH = "Templates/Cameras/MainCamera";
    static constexpr const char* GUI_CAMERA_PATH = "Templates/Cameras/GUICamera";

    // What lies behind a video that doesn't fill the screen.
    static Colour& ClearColour();

    // Made on first use.
    static Ref<CameraManager> Instance();
    static bool IsInstanceNull();
    // The size of what the main camera and the one of the controls see is another.
    static Event<>& OnOrthographicCameraSizeChanged();

    Ref<Camera> MainCamera() const { return m_MainCamera; }
    Ref<Camera> GUICamera() const { return (*this)[GUI_CAMERA]; }
    // None, and an error in the log, when there is none of this name.
    Ref<Camera> operator[](std::string_view cameraName) const;
    std::vector<std::string> RegisteredKeys() const;

    // The first of a name stays.
    void RegisterCamera(const std::string& cameraName, Ref<Camera> camera, bool applyAspect);
    void UnregisterCamera(std::string_view cameraName);
    void SetAllCamerasEnabled(bool isEnabled, const std::vector<std::string>& excludedKeys = {});

    void ApplyAspect(Ref<Camera> camera) const { m_CameraResizer.ApplyAspect(camera); }
    // When the screen has another shape.
    void RecalculateAspect();
    void ChangeOrthographicSize(float orthographicSize);

    // None when views don't change what the cameras show.
    Ref<SceneCameraSetup> CameraSetup() const { return m_CameraSetup; }

protected:
    void OnCreate() override;

private:
    Ref<Camera> MakeCamera(const char* path, const std::string& cameraName);

    std::map<std::string, Ref<Camera>, std::less<>> m_Cameras;
    Ref<Camera> m_MainCamera;
    CameraSizeCalculator m_CameraResizer;
    Ref<SceneCameraSetup> m_CameraSetup;
};
}
