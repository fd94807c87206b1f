#pragma once

#include "core/singletons/SingletonComponent.h"
#include "engine/ar/SurfaceMark.h"
#include "engine/ar/Surroundings.h"
#include "engine/device/StayAwake.h"

#include <optional>

namespace game
{
class ARCameraWorldScale;

// The device's eye in the room, as long as the app runs: whether there is one, the camera that goes where the device goes, and the
// switch for both.
class PemboARCore : public SingletonComponent<PemboARCore>
{
    ENGINE_CLASS(PemboARCore, SingletonComponent<PemboARCore>)

public:
    // Not before the device has answered.
    static bool IsSupported() { return !IsInstanceNull() && Instance()->m_IsSupported; }

    Ref<Camera> GetCamera() const { return m_ARCoreCamera; }
    Ref<ARCameraWorldScale> GetARCameraWorldScale() const { return m_ARCameraWorldScale; }
    // Shows a surface that the device has found.
    Ref<SurfaceMark> TrackedPlaneTemplate() const { return m_TrackedPlaneTemplate; }

    void Pause();
    void Resume();

    void CheckIsSupported();
    // Whether it could begin now. When the device must first install something, it does, and calls back once that is done.
    bool CanBeActivated(std::function<void()> callback);

protected:
    void Initialize() override;
    void OnStart() override;

private:
    enum class eState
    {
        ACTIVE,
        PAUSED,
    };
    void Switch(eState state);
    void OnSupportAnswered(Surroundings::eSupport answer);
    void OnInstalled(Surroundings::eInstallation answer);
    void HideVisualizer() { m_VisualizerCamera->Owner()->SetActive(false); }
    void ShowVisualizer() { m_VisualizerCamera->Owner()->SetActive(true); }

    Ref<Component> m_Session;
    Ref<SurfaceMark> m_TrackedPlaneTemplate;
    Ref<Camera> m_ARCoreCamera;
    // Draws what surfaces are marked with, while the layout isn't on one of them yet.
    Ref<Camera> m_VisualizerCamera;

    Ref<ARCameraWorldScale> m_ARCameraWorldScale;
    eState m_State = eState::PAUSED;
    // Whoever looks around a real table touches nothing.
    std::optional<StayAwake> m_StayAwake;
    bool m_IsSupported = true;
    Surroundings::eSupport m_AvailabilityStatus = Surroundings::eSupport::CHECKING;
    std::function<void()> m_CanBeActivatedCallback;
};
}
