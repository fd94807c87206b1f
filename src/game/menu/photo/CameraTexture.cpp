/*
 * Answers the camera calls of a build without a camera: each one only logs its own name and the
 * missing define, and TakePicture also returns an empty handle, which the caller has to check.
 */
#include "game/menu/photo/CameraTexture.h"

#include "core/log/Depembo.h"
#include "engine/render/Texture.h"

namespace game
{
ENGINE_FIELDS(CameraTextureBase)
ENGINE_FIELDS(CameraTexture)

namespace
{
void SayThatThereIsNone(const char* function) { Depembo::Log(std::string(function) + ": Missing define 'REQUIRES_CAMERA'"); }
}

void CameraTextureBase::StartCameraCapture(bool, int) { SayThatThereIsNone("StartCameraCapture"); }
void CameraTextureBase::PauseCameraCapture() { SayThatThereIsNone("PauseCameraCapture"); }
void CameraTextureBase::ResumeCameraCapture() { SayThatThereIsNone("ResumeCameraCapture"); }
void CameraTextureBase::StopCameraCapture() { SayThatThereIsNone("StopCameraCapture"); }
void CameraTextureBase::SwitchCamera(int) { SayThatThereIsNone("SwitchCamera"); }

Held<Texture> CameraTextureBase::TakePicture()
{
    SayThatThereIsNone("TakePicture");
    return {};
}
}
