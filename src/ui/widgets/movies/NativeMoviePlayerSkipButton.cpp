/*
 * Swaps the key's picture while it is pressed and can put the key back where it began. OnCreate
 * notes the local position and scale, which Init restores for another film. OnStart loads both
 * pictures and makes the material that Show later changes.
 */
#include "ui/widgets/movies/NativeMoviePlayerSkipButton.h"

#include "engine/resources/Resources.h"

namespace game
{
ENGINE_FIELDS(NativeMoviePlayerSkipButton)

void NativeMoviePlayerSkipButton::OnCreate()
{
    Super::OnCreate();
    // Init relies on these values, so it must not run before OnCreate.
    m_DefaultLocalPosition = Owner()->LocalPosition();
    m_DefaultLocalScale = Owner()->LocalScale();
}

void NativeMoviePlayerSkipButton::Init(bool isButtonVisible)
{
    Owner()->SetLocalPosition(m_DefaultLocalPosition);
    Owner()->SetLocalScale(m_DefaultLocalScale);
    Owner()->SetActive(isButtonVisible);
}

void NativeMoviePlayerSkipButton::OnStart()
{
    Super::OnStart();
    m_IdleTexture = Load<Texture>(IDLE_TEXTURE);
    m_PushedTexture = Load<Texture>(PUSHED_TEXTURE);
    // The material has to be in place before Show, which sets the picture on it.
    if (const Ref<Renderer> renderer = Get<Renderer>())
        renderer->SetSharedMaterial(Material::Make(SHADER));
    Show(false);
}

void NativeMoviePlayerSkipButton::OnDestroy()
{
    Super::OnDestroy();
    m_IdleTexture = m_PushedTexture = {};
}

void NativeMoviePlayerSkipButton::Show(bool isDown)
{
    m_IsButtonDown = isDown;
    if (const Ref<Renderer> renderer = Get<Renderer>())
        renderer->SharedMaterial()->SetTexture(isDown ? m_PushedTexture : m_IdleTexture);
}

bool NativeMoviePlayerSkipButton::OnButtonDown()
{
    if (!m_IsButtonDown)
        Show(true);
    return Super::OnButtonDown();
}

void NativeMoviePlayerSkipButton::OnButtonUp()
{
    Super::OnButtonUp();
    // Release, firing and cancelling all return to the idle picture, so however a press ends, the
    // key does not stay pressed.
    Show(false);
}

void NativeMoviePlayerSkipButton::OnButtonFire()
{
    Super::OnButtonFire();
    Show(false);
}

void NativeMoviePlayerSkipButton::OnButtonCancel()
{
    Super::OnButtonCancel();
    Show(false);
}
}
