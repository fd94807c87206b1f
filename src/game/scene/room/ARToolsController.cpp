/*
 * Switches everything that works on the layout in the room on and off together, and passes the
 * controls' wishes on to the scale, the search and the hunt. It also takes the photo: the press
 * holds touch and plays a flash, the end of the flash starts a routine that renders the camera's
 * picture, and the popup's answer comes back to OnPhotoSeen(). m_IsTakingPicture spans that whole
 * way, so a second photo can't start before the first is done. Init() has to run once, with a
 * layout present, before anything else here.
 */
#include "game/scene/room/ARToolsController.h"

#include "audio/PlaySound.h"
#include "core/files/ImageManager.h"
#include "core/time/StoppableRoutine.h"
#include "core/touch/TouchManager.h"
#include "engine/ar/Surroundings.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/reports/InGameTelemetry.h"
#include "game/scene/room/ARCameraWorldScale.h"
#include "game/scene/room/ARController.h"
#include "game/scene/room/ARHitController.h"
#include "game/scene/room/PemboARCore.h"
#include "ui/flow/FlowManager.h"

namespace game
{
ENGINE_FIELDS(ARToolsController, m_ARCameraWorldScale, m_ARLight, m_ARCamera, m_ARHitTester, m_CameraFlash, m_TreasureHuntController)

namespace
{
constexpr int PHOTO_RESOLUTION_WIDTH_DEFAULT = 1024, PHOTO_RESOLUTION_HEIGHT_DEFAULT = 768;
constexpr int IPHONE_PHOTO_RESOLUTION_WIDTH = 1920, IPHONE_PHOTO_RESOLUTION_HEIGHT = 1080;
}

void ARToolsController::Init(Ref<ARController> owner, Ref<SceneObject> previewAnchor)
{
    if (m_ARController)
        return;
    m_ARController = owner;
    if (!PemboARCore::IsInstanceNull())
        m_ARCameraWorldScale = PemboARCore::Instance()->GetARCameraWorldScale();
    // The scale may just have been replaced by that of PemboARCore, so it is set up only now,
    // around the same mark that the search moves.
    m_ARCameraWorldScale->Init(m_ARHitTester->HitTransform());
    m_ARHitTester->SetCamera(ARCamera());
    // The layout's parent becomes the anchor: whatever moves the anchor carries the whole layout
    // along.
    m_ARHitTester->Init(ToolProvider::GetCurrentBuilderMode()->Owner()->Parent(), previewAnchor);
    m_TreasureHuntController->Init();
    m_ARCamera->Owner()->SetActive(false);
    m_ARCamera->SetEnabled(false);
    m_CameraFlash->OwnMaterial()->SetAlpha(0);
    // It comes last because it touches the scale, the search and the hunt, which have to be set up
    // by then.
    Deactivate();
}

Ref<Camera> ARToolsController::ARCamera() const
{
    // Asked anew on each call, so search and photo use the camera of PemboARCore whenever it
    // exists, and the own one otherwise.
    return PemboARCore::IsInstanceNull() ? m_ARCamera : PemboARCore::Instance()->GetCamera();
}

void ARToolsController::Activate()
{
    m_ARCameraWorldScale->Owner()->SetActive(true);
    m_ARCameraWorldScale->StartScaling(m_ARHitTester->HitTransform());
    m_ARLight->Owner()->SetActive(true);
    m_ARHitTester->Owner()->SetActive(true);
    m_ARHitTester->Activate();
    m_TreasureHuntController->OnARActivation();
}

void ARToolsController::Deactivate()
{
    m_ARCameraWorldScale->Owner()->SetActive(false);
    m_ARLight->Owner()->SetActive(false);
    m_ARHitTester->Owner()->SetActive(false);
    m_ARHitTester->Deactivate();
    m_TreasureHuntController->OnARDeactivation();
}

void ARToolsController::OnLockButtonFired() { m_ARHitTester->Lock(); }

void ARToolsController::OnUnlockButtonFired()
{
    // It is always laid down small, for a table.
    m_ARCameraWorldScale->SetToMinZoom();
    // 1 is the ratio of the smallest scale to itself. SetToMinZoom() doesn't go through
    // OnZoomSliderMoved(), so the step has to be set here too.
    Surroundings::StepBack(1);
    m_ARHitTester->Unlock();
}

void ARToolsController::OnZoomSliderMoved(float ratio)
{
    // The step follows the scale that really came out, not the slider's ratio: at three times
    // SMALLEST_SCALE it is 3. If the scale didn't change, the step is left as it is.
    const float before = m_ARCameraWorldScale->WorldScale();
    m_ARCameraWorldScale->SetZoomToRatio(ratio);
    if (m_ARCameraWorldScale->WorldScale() != before)
        Surroundings::StepBack(m_ARCameraWorldScale->WorldScale() / ARCameraWorldScale::SMALLEST_SCALE);
}

void ARToolsController::SetShadowReceiver(bool isOn)
{
    if (const Ref<BuilderMode> layout = ToolProvider::GetCurrentBuilderMode())
        layout->ARShadowReceiver()->SetActive(isOn);
}

// The photo

void ARToolsController::OnPictureButtonFired()
{
    // The flag stays set until OnPhotoSeen(), so further presses do nothing during the flash, the
    // rendering and the popup.
    if (std::exchange(m_IsTakingPicture, true))
        return;
    TouchManager::Hold("photo", this);
    PlaySound("QVBX_Photo_Flash");
    VOController::PlayVOAsSFX("TAKE_SCREENSHOT_CHEER_RANDOM");
    InGameTelemetry::OnPictureTaken();
    m_Flash.Kill();
    // Two loops of 0.25 seconds, up and back down: StartPhoto() comes after half a second, when
    // the flash is transparent again and can't cover the picture.
    m_Flash = FadeTo(m_CameraFlash->OwnMaterial(), 1, 0.25f)
                  .Ease(eEase::IN_OUT_EXPO)
                  .Loops(2, eLoop::YOYO)
                  .OnComplete(this, &ARToolsController::StartPhoto);
}

void ARToolsController::StartPhoto()
{
    if (m_ARHitTester->IsLocked())
        return void(StartStoppableRoutine(this, TakePhoto()));
    // The app was left during the flash, and the layout lifted.
    TouchManager::Release("photo");
    OnPhotoSeen(false);
}

Routine ARToolsController::TakePhoto()
{
    co_yield EndOfFrame();
    // The receiver is off only while the photo is rendered. No yield stands between switching it
    // off and on, so no other frame is drawn without it.
    DisableARShadowReceiver();
    const bool isPhone = Global::Device::BuilderTrayLayoutMode() == eBuilderTrayLayoutMode::IPHONE_MODE;
    const Held<Texture> photo =
        ImageManager::RenderToTexture(ARCamera(), isPhone ? IPHONE_PHOTO_RESOLUTION_WIDTH : PHOTO_RESOLUTION_WIDTH_DEFAULT,
                                      isPhone ? IPHONE_PHOTO_RESOLUTION_HEIGHT : PHOTO_RESOLUTION_HEIGHT_DEFAULT);
    EnableARShadowReceiver();
    co_yield EndOfFrame();
    TouchManager::Release("photo");
    const std::function<void(bool)> onSeen = Bind(this, &ARToolsController::OnPhotoSeen);
    // If the popup doesn't open, nobody will call onSeen. The photo then counts as not kept, or
    // m_IsTakingPicture would stay set and block the next one.
    if (!FlowManager::Instance()->TriggerAction(GameConstants::GO_TO_PHOTOFRAME_POPUP,
                                                {{"PHOTOFRAME_CALLBACK", onSeen}, {"PHOTOFRAME_TEXTURE", photo}}))
        OnPhotoSeen(false);
}

void ARToolsController::OnPhotoSeen(bool isKept)
{
    // Cleared before the events, so whoever hears them finds the tools ready for another photo.
    m_IsTakingPicture = false;
    if (isKept)
        VOController::PlayVoiceOver("AR_PICTURE_RANDOM");
    (isKept ? m_OnPictureTaken : m_OnPictureCanceled).Raise();
}
}
