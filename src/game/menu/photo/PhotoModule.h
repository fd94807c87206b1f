#pragma once

#include "core/notifications/Observer.h"
#include "engine/render/Material.h"

namespace game
{
class CameraFlash;
class CameraTexture;
class ConfirmationPopUp;
class PictureContainer;

// Takes a photo with the device's camera, or has the family choose one of its pictures, and shows it in a frame.
class PhotoModule : public Observer
{
    ENGINE_CLASS(PhotoModule, Observer)

public:
    enum class eButtonIDs
    {
        StartCamera,
        StopCamera,
        PauseCamera,
        TakePicture,
        SwitchCamera,
        ChooseFromDeviceAlbum,
    };
    // Added up.
    enum eCameraSettings
    {
        FlipCameraX = 1,
        FlipCameraY = 2,
        FlipPictureX = 4,
        FlipPictureY = 8,
    };
    enum class eCameraType
    {
        Front,
        Back,
    };

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

    void StartCameraCapture();
    void StopCameraCapture();
    void PauseCameraCapture();
    void ResumeCameraCapture();
    void SwitchCamera();
    // What the camera needs to stand the right way up, for each of them.
    int CameraSettingsFront() const { return m_CameraSettingsFront; }
    void SetCameraSettingsFront(int settings) { m_CameraSettingsFront = settings; }
    int CameraSettingsBack() const { return m_CameraSettingsBack; }
    void SetCameraSettingsBack(int settings) { m_CameraSettingsBack = settings; }
    int NumCamerasOnDevice() const;
    // Shows the keys of the cameras that there are. Whether there is one.
    virtual bool RefreshCameraCaptureAvailability();

    // With a flash, and then a question whether it is to be kept.
    virtual void TakePicture();
    virtual void AcceptPicture() {}
    virtual void RetryPicture() { ResetPictureContainer(); }
    void ShowConfirmationPopUp(bool state);
    void ResetPictureContainer();
    // What lies in the frame. None without one.
    Held<Texture> GetFinalPicture();
    void ChoosePictureFromDeviceLibrary();

protected:
    void OnStart() override;
    void OnAppPause(bool isPaused) override;
    void OnAppFocus(bool isFocused) override;

    virtual void FlashMidwayCallback();
    virtual void FlashCompletedCallback() { ShowConfirmationPopUp(true); }
    // From the device: the width and the height of what was chosen, as in "640;480".
    virtual void ChoosePhotoSucceed(const std::string& size);
    virtual void ChoosePhotoCancel() {}

private:
    int CurrentSettings() const { return m_CurrentCamera == eCameraType::Back ? m_CameraSettingsBack : m_CameraSettingsFront; }
    void ReceiveImage(const std::string& size);
    static void FailToLoadImagePopup();
    Routine WaitToRefreshCameraCaptureAvailability();

    Ref<CameraTexture> m_CameraTexture;
    Ref<PictureContainer> m_PictureContainer;
    Ref<CameraFlash> m_CameraFlash;
    bool m_PlayOnStart = true;
    bool m_StartWithFrontCamera = false;
    Ref<SceneObject> m_CameraButtons, m_SwitchCameraButton;
    Ref<ConfirmationPopUp> m_ConfirmationPopUp;
    // Without a picture.
    Held<Material> m_PictureContainerDefaultMaterial;

    int m_CameraSettingsFront = 0, m_CameraSettingsBack = 0;
    eCameraType m_CurrentCamera = eCameraType::Back;
    StartedRoutine m_Refresh;
};
}
