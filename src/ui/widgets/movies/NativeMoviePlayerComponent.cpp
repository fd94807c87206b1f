/*
 * Turns taps and key presses on the film screen into showing a key, skipping the film or running
 * an action. The base class stretches its collider over the screen and decides when the key is
 * seen. The skip variant holds skipping back until its timer has run out, then sends a message to
 * the film screen's object, which ends the film. The action variant runs the function kept by
 * NativeMoviePlayerView.
 */
#include "ui/widgets/movies/NativeMoviePlayerComponent.h"

#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/movies/NativeMoviePlayer.h"
#include "ui/widgets/movies/NativeMoviePlayerSkipButton.h"
#include "ui/widgets/movies/NativeMoviePlayerView.h"
#include "ui/widgets/movies/NativeMoviePlayerWorker_Android.h"

namespace game
{
ENGINE_FIELDS(NativeMoviePlayerComponent, m_Button, m_TouchPriority, m_IsButtonAlwaysVisible, m_ShowButtonAtStart, m_UseSkipButton,
              m_UseFullScreenTransparentButton)
ENGINE_FIELDS(NativeMoviePlayerSkipComponent, m_LandscapeButtonAnchor, m_PortraitButtonAnchor, m_SkipTimer)
ENGINE_FIELDS(NativeMoviePlayerActionComponent)

void NativeMoviePlayerComponent::OnCreate()
{
    Super::OnCreate();
    m_TappableComponent.RegisterTouchComponent(m_TouchPriority);
}

void NativeMoviePlayerComponent::OnStart()
{
    Super::OnStart();
    const Ref<Camera> camera = CameraManager::Instance()->GUICamera();
    // The collider gets the size of the camera's picture: a half height of 5 and an aspect of 1.5
    // give 15 by 10.
    if (const Ref<BoxCollider> collider = Owner()->Get<BoxCollider>(); collider && camera)
        collider->SetSize({2 * camera->HalfHeight() * camera->Aspect(), 2 * camera->HalfHeight(), 1});
    SetButtonVisiblility(m_ShowButtonAtStart);
}

void NativeMoviePlayerComponent::OnFrame()
{
    // Repeated each frame, so that a key hidden by something else comes back.
    if (m_IsButtonAlwaysVisible)
        SetButtonVisiblility(true);
}

void NativeMoviePlayerComponent::OnDestroy()
{
    m_TappableComponent.UnregisterTouchComponent();
    Super::OnDestroy();
}

void NativeMoviePlayerComponent::SetShowButtonAtStart(bool isShown)
{
    // Kept as well as applied, because OnStart sets the visibility again from this field.
    m_ShowButtonAtStart = isShown;
    SetButtonVisiblility(isShown);
}

void NativeMoviePlayerComponent::InitSkipButton()
{
    if (const auto skip = Cast<NativeMoviePlayerSkipButton>(m_Button))
        skip->Init(m_IsButtonAlwaysVisible);
}

void NativeMoviePlayerComponent::SetButtonVisiblility(bool isVisible)
{
    if (m_Button)
        m_Button->Owner()->SetActive(isVisible);
}

bool NativeMoviePlayerComponent::CanBeTapped() const { return IsActiveAndEnabled() && NativeMoviePlayer::IsPlaying(); }

void NativeMoviePlayerComponent::ToggleButton()
{
    // m_Button must be set here; both OnTapped methods check it first.
    if (!m_IsButtonAlwaysVisible)
        SetButtonVisiblility(!m_Button->Owner()->IsActive());
}

bool NativeMoviePlayerComponent::OnTapped(const TouchEvent&)
{
    if (!CanBeTapped())
        return false;
    if (m_Button)
        ToggleButton();
    else
        NativeMoviePlayer::Stop(true);
    return true;
}

void NativeMoviePlayerSkipComponent::OnStart()
{
    Super::OnStart();
    const bool isUpright = CameraManager::Instance()->GUICamera()->Aspect() < 1;
    if (const Ref<SceneObject> anchor = isUpright ? m_PortraitButtonAnchor : m_LandscapeButtonAnchor; anchor && m_Button)
        m_Button->Owner()->AttachKeepingLocal(anchor);
}

void NativeMoviePlayerSkipComponent::OnFrame()
{
    Super::OnFrame();
    m_SkipTimer -= FrameTime();
}

void NativeMoviePlayerSkipComponent::Skip()
{
    // The timer must be below zero, so even a delay of 0 needs one frame. From 1 second with
    // frames of 0.5 it goes 0.5, 0, -0.5, and the third frame allows the skip.
    if (m_SkipTimer >= 0)
        return;
    if (!World::Current().Find(NativeMoviePlayer::MODULE_KEY))
        return LogError("Could not locate the callback object of the movie player");
    // The message finds its receiver by name: NativeMoviePlayerView registers OnMovieSkipped, and
    // its object must bear the name in MODULE_KEY.
    SendMessage(NativeMoviePlayer::MODULE_KEY, "OnMovieSkipped");
}

void NativeMoviePlayerSkipComponent::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    if (IsFiredBy(subject, arguments))
        Skip();
}

bool NativeMoviePlayerSkipComponent::OnTapped(const TouchEvent&)
{
    if (!CanBeTapped())
        return false;
    // With both flags on and the key hidden, the first tap shows the key and the second skips.
    // Without the skip key flag the first tap already tries to skip. If taps anywhere do not skip,
    // they just toggle the key.
    if (!m_Button)
        NativeMoviePlayer::Stop(true);
    else if (m_UseFullScreenTransparentButton && (!m_UseSkipButton || m_Button->Owner()->IsActive()))
        Skip();
    else
        ToggleButton();
    return true;
}

void NativeMoviePlayerActionComponent::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    if (!IsFiredBy(subject, arguments))
        return;
    NativeMoviePlayerWorker_Android::Close();
    if (!m_IsButtonAlwaysVisible)
        SetButtonVisiblility(false);
    // This is a copy, so the action can close the screen, which empties the original, while it is
    // still running.
    if (const auto action = NativeMoviePlayerView::OnActionButtonFire())
        action();
}
}
