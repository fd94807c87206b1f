#pragma once

#include "engine/render/Renderer.h"
#include "engine/tween/Tween.h"
#include "game/scene/room/hunt/TreasureHuntController.h"

namespace engine
{
class Camera;
class Light;
}

namespace game
{
class ARCameraWorldScale;
class ARController;
class ARHitController;

// What works on the layout in the room: the eye and its scale, the search for a table, the hunt, the light, and photos.
class ARToolsController : public Component
{
    ENGINE_CLASS(ARToolsController, Component)

public:
    // The photo has been looked at: it was kept, or not.
    Event<> m_OnPictureTaken, m_OnPictureCanceled;

    void Init(Ref<ARController> owner, Ref<SceneObject> previewAnchor);
    void Activate();
    void Deactivate();

    void OnLockButtonFired();
    void OnUnlockButtonFired();
    void OnZoomSliderMoved(float ratio);
    void OnPictureButtonFired();

    void EnableARShadowReceiver() { SetShadowReceiver(true); }
    void DisableARShadowReceiver() { SetShadowReceiver(false); }

    // The one that the child looks through.
    Ref<Camera> ARCamera() const;
    Ref<ARHitController> GetARHitController() const { return m_ARHitTester; }
    Ref<ARCameraWorldScale> GetARCameraWorldScale() const { return m_ARCameraWorldScale; }
    Ref<TreasureHuntController> GetTreasureHuntController() const { return m_TreasureHuntController; }

protected:
    void OnDestroy() override { m_Flash.Kill(); }

private:
    static void SetShadowReceiver(bool isOn);
    void StartPhoto();
    Routine TakePhoto();
    void OnPhotoSeen(bool isKept);

    Ref<ARCameraWorldScale> m_ARCameraWorldScale;
    Ref<Light> m_ARLight;
    // For devices whose eye has no camera of its own.
    Ref<Camera> m_ARCamera;
    Ref<ARHitController> m_ARHitTester;
    Ref<Renderer> m_CameraFlash;
    Ref<TreasureHuntController> m_TreasureHuntController;

    Ref<ARController> m_ARController;
    bool m_IsTakingPicture = false;
    Tween m_Flash;
};
}
