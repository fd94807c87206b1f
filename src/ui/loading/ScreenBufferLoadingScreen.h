#pragma once

#include "engine/render/Camera.h"
#include "ui/loading/LoadingScreen.h"

namespace game
{
// Holds the last picture on the display while one screen is exchanged for another.
class ScreenBufferLoadingScreen : public LoadingScreen, public IPictureEffect
{
    ENGINE_CLASS(ScreenBufferLoadingScreen, LoadingScreen)

public:
    enum class eMode
    {
        // No camera draws meanwhile.
        CAMERA,
        // A copy of the picture lies over what they draw.
        RENDER_TEXTURE,
    };

    eMode Mode() const { return m_Mode; }

    void Show(Callback show, const Parameters& flowParameters) override;
    void Hide(Callback hide) override;
    void OnPictureDrawn(Ref<Texture> from, Ref<Texture> to) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnShown() override;
    void OnHidden() override;

private:
    // After every other camera.
    static constexpr float MAX_DEPTH = 100;

    eMode m_Mode = eMode::CAMERA;
    int m_TextureWidth = 1024, m_TextureHeight = 1024;

    bool m_IsNeeded = false;
    Ref<Camera> m_Camera;
    Held<Texture> m_RenderTexture;
    // The frozen ones, with how they clear.
    std::vector<std::pair<Ref<Camera>, eClear>> m_CameraInfo;
};
}
