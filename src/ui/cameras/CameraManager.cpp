/*
 * Creates one manager on demand, which loads the main camera and the one for the controls and
 * keeps a map from names to cameras that others can join. The shape of the screen is worked out by
 * the resizer and then applied to the cameras in the map. References in the map can be empty, so
 * each use tests them first.
 */
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(CameraManager)

namespace
{
PerRun<Ref<CameraManager>> s_Instance;
PerRun<Colour> s_ClearColour([] { return Colour{0, 0, 0, 1}; });
PerRun<Event<>> s_SizeChanged;
}

Colour& CameraManager::ClearColour() { return *s_ClearColour; }

Event<>& CameraManager::OnOrthographicCameraSizeChanged() { return *s_SizeChanged; }

bool CameraManager::IsInstanceNull() { return !*s_Instance; }

Ref<CameraManager> CameraManager::Instance()
{
    // While the app quits no new manager is made, so callers may get none then.
    if (IsInstanceNull() && !IsQuitting())
    {
        const Ref<SceneObject> object = World::Current().Create("CameraManager");
        object->KeepAcrossScenes();
        object->AddComponent<CameraManager>();
    }
    return *s_Instance;
}

void CameraManager::OnCreate()
{
    // A second manager leaves the first in charge and makes no cameras.
    if (!IsInstanceNull())
        return LogWarning("CameraManager has already been initialized.");
    *s_Instance = this;
    m_CameraSetup = SceneCameraSetup::GetCameraSetup();
    m_CameraResizer.CalculateAspect();
    m_MainCamera = MakeCamera(MAIN_CAMERA_PATH, MAIN_CAMERA);
    MakeCamera(GUI_CAMERA_PATH, GUI_CAMERA);
    // Fits both cameras at once, as MakeCamera registers them without doing so.
    RecalculateAspect();
}

Ref<Camera> CameraManager::MakeCamera(const char* path, const std::string& cameraName)
{
    // Without the template the name stays unregistered, and looking it up later logs an error too.
    const auto original = Load<Camera>(path);
    if (!original)
    {
        LogError("There is no camera \"" + std::string(path) + "\": what it should show stays invisible");
        return {};
    }
    const Ref<Camera> camera = Instantiate(original);
    camera->Owner()->KeepAcrossScenes();
    RegisterCamera(cameraName, camera, false);
    return camera;
}

Ref<Camera> CameraManager::operator[](std::string_view cameraName) const
{
    const auto found = m_Cameras.find(cameraName);
    if (found != m_Cameras.end() && found->second)
        return found->second;
    LogError("Camera is not registered: " + std::string(cameraName));
    return {};
}

std::vector<std::string> CameraManager::RegisteredKeys() const
{
    std::vector<std::string> keys;
    for (const auto& [key, camera] : m_Cameras)
        keys.push_back(key);
    return keys;
}

void CameraManager::RegisterCamera(const std::string& cameraName, Ref<Camera> camera, bool applyAspect)
{
    // A name stays taken until it is unregistered, even if its reference is empty. A refused
    // camera is left as it was, because the fit comes after this test.
    if (m_Cameras.contains(cameraName))
        return LogError("Camera with this name already exists! " + cameraName);
    if (applyAspect)
        ApplyAspect(camera);
    m_Cameras[cameraName] = camera;
}

void CameraManager::UnregisterCamera(std::string_view cameraName)
{
    const auto found = m_Cameras.find(cameraName);
    if (found == m_Cameras.end())
        return LogWarning("Camera already removed! " + std::string(cameraName));
    m_Cameras.erase(found);
}

void CameraManager::SetAllCamerasEnabled(bool isEnabled, const std::vector<std::string>& excludedKeys)
{
    for (const auto& [key, camera] : m_Cameras)
        if (camera && std::ranges::find(excludedKeys, key) == excludedKeys.end())
            camera->SetEnabled(isEnabled);
}

void CameraManager::RecalculateAspect()
{
    m_CameraResizer.CalculateAspect();
    for (const auto& [key, camera] : m_Cameras)
        if (camera)
            ApplyAspect(camera);
}

void CameraManager::ChangeOrthographicSize(float orthographicSize)
{
    // Looks into the map directly, so that a missing camera is passed over without an error.
    for (const char* const name : {MAIN_CAMERA, GUI_CAMERA})
        if (const auto found = m_Cameras.find(name); found != m_Cameras.end() && found->second)
            found->second->SetHalfHeight(orthographicSize);
    // Raised after both cameras are set, so listeners read the new size from either.
    s_SizeChanged->Raise();
}
}
