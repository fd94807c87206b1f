#pragma once

#include "engine/Engine.h"

namespace engine
{
class Texture;
}

namespace game
{
// The picture of the device's camera, for those who photograph. This build has none: it says so, and counts no cameras.
class CameraTextureBase : public Component
{
    ENGINE_CLASS(CameraTextureBase, Component)

public:
    virtual int NumCamerasOnDevice() const { return 0; }
    virtual void StartCameraCapture(bool startsWithFrontCamera, int cameraSettings);
    virtual void PauseCameraCapture();
    virtual void ResumeCameraCapture();
    virtual void StopCameraCapture();
    virtual void SwitchCamera(int cameraSettings);
    // None without a camera.
    virtual Held<Texture> TakePicture();
};

class CameraTexture : public CameraTextureBase
{
    ENGINE_CLASS(CameraTexture, CameraTextureBase)
};
}
