#pragma once

#include "engine/render/Renderer.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
// A key of the film screen that is one picture, and another while it is pressed. Its object shows any flat mesh.
class NativeMoviePlayerSkipButton : public UIButton
{
    ENGINE_CLASS(NativeMoviePlayerSkipButton, UIButton)

public:
    static constexpr const char *IDLE_TEXTURE = "SkipButton_Big", *PUSHED_TEXTURE = "SkipButtonPushed_Big", *SHADER = "Unlit/Transparent";

    void Init(bool isButtonVisible);
    bool OnButtonDown() override;
    void OnButtonUp() override;
    void OnButtonFire() override;
    void OnButtonCancel() override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void Show(bool isDown);

    Held<Texture> m_IdleTexture, m_PushedTexture;
    bool m_IsButtonDown = false;
    Vector3 m_DefaultLocalPosition, m_DefaultLocalScale;
};
}
