/*
 * Connects the buttons, the camera, the flash, the picture frame and the question about keeping a
 * picture. Taking one starts the flash; at full light the camera's picture goes into the frame,
 * and when the flash is over the popup appears. A picture from the device's album takes another
 * way: the picker is called, answers with a size, and is handed a texture of that size to fill.
 * The camera, frame, flash and popup are each checked before use, so a module without one of them
 * still does the rest.
 */
#include "game/menu/photo/PhotoModule.h"

#include "engine/data/NumberText.h"
#include "engine/device/DeviceCalls.h"
#include "engine/render/Renderer.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/menu/photo/CameraFlash.h"
#include "game/menu/photo/CameraTexture.h"
#include "game/menu/photo/ConfirmationPopUp.h"
#include "game/menu/photo/PictureContainer.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(PhotoModule, m_CameraTexture, m_PictureContainer, m_CameraFlash, m_PlayOnStart, m_StartWithFrontCamera, m_CameraButtons,
              m_SwitchCameraButton, m_ConfirmationPopUp, m_PictureContainerDefaultMaterial, &PhotoModule::ChoosePhotoSucceed,
              &PhotoModule::ChoosePhotoCancel)

namespace
{
constexpr std::string_view PICKER = "com.Photo.PhotoPicker";
}

void PhotoModule::OnStart()
{
    Super::OnStart();
    // Settings given before this point are lost, and a capture started below by m_PlayOnStart
    // begins with 0.
    m_CameraSettingsFront = m_CameraSettingsBack = 0;
    m_CurrentCamera = m_StartWithFrontCamera ? eCameraType::Front : eCameraType::Back;
    if (!m_CameraTexture)
        LogWarning("You should assign a camera texture to the photo module");
    RefreshCameraCaptureAvailability();
    if (m_CameraFlash)
    {
        m_CameraFlash->m_FlashMidway = Bind(this, &PhotoModule::FlashMidwayCallback);
        m_CameraFlash->m_FlashCompleted = Bind(this, &PhotoModule::FlashCompletedCallback);
    }
    if (m_PlayOnStart)
        StartCameraCapture();
    DeviceCalls::Call(PICKER, "RegisterPhotoPickerCallbacks", {Owner()->Name()});
}

void PhotoModule::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    const Ref<UIButton> button = Cast<UIButton>(subject);
    if (!button || !button->IsFired(subject, arguments))
        return;
    switch (eButtonIDs(button->m_UIButtonID))
    {
    case eButtonIDs::StartCamera:
        return StartCameraCapture();
    case eButtonIDs::StopCamera:
        return StopCameraCapture();
    case eButtonIDs::TakePicture:
        return TakePicture();
    case eButtonIDs::SwitchCamera:
        return SwitchCamera();
    case eButtonIDs::ChooseFromDeviceAlbum:
        return ChoosePictureFromDeviceLibrary();
    case eButtonIDs::PauseCamera:
        break;
    }
}

// The camera

void PhotoModule::StartCameraCapture()
{
    if (m_CameraTexture)
        m_CameraTexture->StartCameraCapture(m_StartWithFrontCamera, CurrentSettings());
}

void PhotoModule::StopCameraCapture()
{
    if (m_CameraTexture)
        m_CameraTexture->StopCameraCapture();
}

void PhotoModule::PauseCameraCapture()
{
    if (m_CameraTexture)
        m_CameraTexture->PauseCameraCapture();
}

void PhotoModule::ResumeCameraCapture()
{
    if (m_CameraTexture)
        m_CameraTexture->ResumeCameraCapture();
}

void PhotoModule::SwitchCamera()
{
    if (!m_CameraTexture)
        return;
    // The side changes first because CurrentSettings reads it: going from Front to Back hands over
    // m_CameraSettingsBack.
    m_CurrentCamera = m_CurrentCamera == eCameraType::Front ? eCameraType::Back : eCameraType::Front;
    m_CameraTexture->SwitchCamera(CurrentSettings());
}

int PhotoModule::NumCamerasOnDevice() const
{
    if (m_CameraTexture)
        return m_CameraTexture->NumCamerasOnDevice();
    LogInfo("Photo Module : You need to assign a camera texture to detect device");
    // Counts as having no camera, so a refresh hides the camera's buttons.
    return 0;
}

bool PhotoModule::RefreshCameraCaptureAvailability()
{
    // One camera shows the camera buttons but not the switch, and two or more show both. With
    // none, both are hidden and the capture is stopped.
    const int cameras = NumCamerasOnDevice();
    if (cameras < 1)
        StopCameraCapture();
    if (m_CameraButtons)
        m_CameraButtons->SetActive(cameras > 0);
    if (m_SwitchCameraButton)
        m_SwitchCameraButton->SetActive(cameras > 1);
    return cameras > 0;
}

// The device may have got another camera meanwhile, and says so a frame later.
Routine PhotoModule::WaitToRefreshCameraCaptureAvailability()
{
    co_yield NextFrame();
    RefreshCameraCaptureAvailability();
}

void PhotoModule::OnAppPause(bool isPaused)
{
    if (isPaused)
        return PauseCameraCapture();
    // A refresh still waiting from an earlier return to the app is dropped, so that one at most is
    // pending.
    m_Refresh.Stop();
    m_Refresh = Start(WaitToRefreshCameraCaptureAvailability());
    ResumeCameraCapture();
}

void PhotoModule::OnAppFocus(bool isFocused) { isFocused ? ResumeCameraCapture() : PauseCameraCapture(); }

// The picture

void PhotoModule::TakePicture()
{
    if (m_CameraFlash)
        m_CameraFlash->CameraFlashStart();
    else
        FlashMidwayCallback();
}

void PhotoModule::FlashMidwayCallback()
{
    // A camera that gives no picture leaves the frame as it was.
    const Held<Texture> picture = m_CameraTexture ? m_CameraTexture->TakePicture() : Held<Texture>();
    if (picture && m_PictureContainer)
        m_PictureContainer->SetTexture(picture, true);
}

void PhotoModule::ShowConfirmationPopUp(bool state)
{
    if (m_ConfirmationPopUp)
        m_ConfirmationPopUp->ShowConfirmationPopUp(state);
}

void PhotoModule::ResetPictureContainer()
{
    // Takes the place of the material that carries the picture, so the frame looks as it did
    // without one.
    if (m_PictureContainer)
        m_PictureContainer->Get<Renderer>()->SetSharedMaterial(m_PictureContainerDefaultMaterial);
}

// The container cuts out a new texture at each call, so a caller that needs the picture repeatedly
// should keep the result.
Held<Texture> PhotoModule::GetFinalPicture() { return m_PictureContainer ? m_PictureContainer->GetTexture() : Held<Texture>(); }

void PhotoModule::ChoosePictureFromDeviceLibrary() { DeviceCalls::Call(PICKER, "ChoosePhoto"); }

void PhotoModule::ChoosePhotoSucceed(const std::string& size)
{
    // The text comes from the device. A size that can't be used ends in a message to the user
    // instead of an exception that leaves this callback.
    try
    {
        ReceiveImage(size);
    }
    catch (const std::exception& error)
    {
        LogWarning(std::string("exception in ReceiveImage: ") + error.what());
        FailToLoadImagePopup();
    }
}

// The device fills a texture of this size.
void PhotoModule::ReceiveImage(const std::string& size)
{
    // In "640;480" the mark is at 3, which gives 640 and 480. A part that can't be read becomes 0
    // and is turned away by the check below.
    const std::size_t mark = size.find(';');
    const int width = ParseWhole(size.substr(0, mark)).value_or(0);
    // Without the test for npos, adding 1 would wrap round to 0, and "640" would be read as the
    // width and the height alike.
    const int height = mark == size.npos ? 0 : ParseWhole(size.substr(mark + 1)).value_or(0);
    if (width <= 0 || height <= 0)
        throw std::invalid_argument("\"" + size + "\" is no size");
    const Held<Texture> texture = Texture::Make(width, height);
    DeviceCalls::Call(PICKER, "PhotoModuleBindTexture", {Ref<Texture>(texture), width, height});
    if (m_PictureContainer)
        m_PictureContainer->SetTexture(texture, false);
}

void PhotoModule::FailToLoadImagePopup() { GenericFunctions::ShowMessageBox("MORE_APPS_ERROR_TITLE", "AGEGATE_FAIL", true, true); }
}
