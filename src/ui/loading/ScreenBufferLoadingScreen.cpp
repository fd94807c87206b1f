/*
 * Keeps the old picture on the display during a change of screens, in one of two ways. With a
 * texture, Show copies the picture and a camera of its own lays it over the others; in the other
 * mode OnShown stops all cameras and OnHidden starts them again. The base class runs the
 * callbacks.
 */
#include "ui/loading/ScreenBufferLoadingScreen.h"

#include "core/time/DelayCall.h"
#include "engine/render/Screen.h"
#include "ui/flow/SoftChange.h"

namespace game
{
ENGINE_FIELDS(ScreenBufferLoadingScreen, m_Mode, m_TextureWidth, m_TextureHeight)

void ScreenBufferLoadingScreen::OnCreate()
{
    Super::OnCreate();
    // The object must stay active, as its camera still draws for a frame after Hide.
    m_DestroyOnHidden = m_DeactivateAfterLoading = false;
    if (m_Mode != eMode::RENDER_TEXTURE)
        return;
    m_RenderTexture = Texture::MakeTarget(m_TextureWidth, m_TextureHeight, 1);
    m_Camera = Owner()->AddComponent<Camera>();
    m_Camera->SetEnabled(false);
    m_Camera->SetClear(eClear::NOTHING);
    m_Camera->SetDepth(MAX_DEPTH);
    m_Camera->SetMask(0);
}

void ScreenBufferLoadingScreen::OnDestroy()
{
    Super::OnDestroy();
    m_RenderTexture = {};
}

// The last picture that was seen: before that of this frame the screen may begin to go, and its sun with it.
void ScreenBufferLoadingScreen::Show(Callback show, const Parameters& flowParameters)
{
    if (m_RenderTexture)
        Screen::Copy(Screen::Picture(), m_RenderTexture);
    // Set here already, since the base class does so only a frame later.
    SetBusy(true);
    m_IsNeeded = true;
    if (m_Camera)
        m_Camera->SetEnabled(true);
    DelayCall::ByOneFrame(
        [self = Ref(this), show = std::move(show), flowParameters]
        {
            // Named with its class, or the call would come back to this override and wait again.
            if (self)
                self->LoadingScreen::Show(show, flowParameters);
        });
}

void ScreenBufferLoadingScreen::OnPictureDrawn(Ref<Texture>, Ref<Texture> to) { Screen::Copy(m_RenderTexture, to); }

void ScreenBufferLoadingScreen::OnShown()
{
    Super::OnShown();
    if (m_Mode != eMode::CAMERA)
        return;
    for (const Ref<Camera>& camera : Camera::All())
    {
        // How each camera clears is noted before it is changed, for OnHidden to give back.
        m_CameraInfo.emplace_back(camera, camera->Clear());
        camera->SetEnabled(false);
        camera->SetClear(eClear::NOTHING);
        camera->Render();
    }
}

// The new screen opens in the next frame, and isn't itself before.
void ScreenBufferLoadingScreen::Hide(Callback hide)
{
    m_IsNeeded = false;
    // The light there may be another.
    if (m_Mode == eMode::RENDER_TEXTURE)
        SoftChange::Begin();
    DelayCall::ByOneFrame(
        [self = Ref(this)]
        {
            // A Show within that frame has set m_IsNeeded again, and then the camera stays on.
            if (self && self->m_Camera && !self->m_IsNeeded)
                self->m_Camera->SetEnabled(false);
        });
    Super::Hide(std::move(hide));
}

void ScreenBufferLoadingScreen::OnHidden()
{
    Super::OnHidden();
    // Cameras that were destroyed meanwhile are skipped.
    for (const auto& [camera, clear] : std::exchange(m_CameraInfo, {}))
        if (camera)
        {
            // Drawn once before it gets its own way of clearing back.
            camera->Render();
            camera->SetClear(clear);
            camera->SetEnabled(true);
        }
}
}
