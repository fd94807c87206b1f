/*
 * Leads the navigation camera through the launch intro and controls the tint and the wall
 * particles. The intro methods mostly set a state and start tweens on members such as the look
 * speed and the catch-up time; Follow reads these in each frame and does the moving.
 * SetCameraForIntro begins, TransitionCameraForIntroToThirdPerson lets the camera ride along, and
 * GoToTitlePresentation takes it to the title.
 */
#include "game/trains/camera/NavigationCamera.h"

#include "engine/tween/Motions.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainCameraAnchors.h"

// The launch intro, and what lies over the picture: the tint under water, and splashes of the walls that an engine bursts through.

namespace game
{
namespace
{
// Seconds to catch up, and parts of a turn in a second.
constexpr float FASTEST_SMOOTH_MOVE_INTRO = 0.15f, SLOWEST_SMOOTH_LOOKAT_INTRO = 2, FASTEST_SMOOTH_LOOKAT_INTRO = 7.5f;
// The middle of the board.
constexpr Vector3 TITLE_LOOK_AT{4, 0, 2.5f};

// The value of eCameraFilterTypes is the index, so the order must match that enum.
constexpr Colour FILTER_COLOURS[] = {{1, 1, 1, 0}, {0.53f, 0.84f, 0.89f, 0.35f}};

// The tween keeps a reference to the value, which therefore has to outlive it. OnDestroy kills
// these tweens for that reason.
Tween Change(Ref<Object> owner, float& value, float to, float seconds)
{
    return Animate(owner, [&value] { return value; }, [&value](float now) { value = now; }, to, seconds);
}
}

void NavigationCamera::SetCameraForIntro(Ref<Engine> engine)
{
    m_IsInit = true;
    Deactivate();
    m_InIntroMode = true;
    // ActivateCamera does nothing without a selected train, so this comes first. The reset sets
    // the state to AUTO, so the intro state can only follow after it.
    Observe(engine);
    ResetAllCameraVariables();
    ActivateCamera();
    m_CurrentState = eState::INTRO_INTRO;
    m_IntroSmoothLookAtTweener.Kill();
    m_IntroSmoothLookAtTweener = Change(this, m_IntroSmoothLookAt, SLOWEST_SMOOTH_LOOKAT_INTRO, 4).Delay(1.2f);
}

void NavigationCamera::TransitionCameraForIntroToThirdPerson()
{
    m_CurrentState = eState::INTRO_THIRD_PERSON;
    m_IntroSmoothMoveTweener.Kill();
    m_IntroSmoothLookAtTweener.Kill();
    // Follow holds the camera in place while this time is zero, so the tween also sets it off.
    m_IntroSmoothMoveTweener = Change(this, m_IntroSmoothMove, FASTEST_SMOOTH_MOVE_INTRO, 8);
    m_IntroSmoothLookAtTweener = Change(this, m_IntroSmoothLookAt, FASTEST_SMOOTH_LOOKAT_INTRO, 5);
}

void NavigationCamera::GoToTitlePresentation(Ref<SceneObject> positionAnchor, float duration)
{
    m_TitlePresentationCameraAnchor = positionAnchor;
    m_MaxSpeed /= 2;
    m_MaxSpeedTweener.Kill();
    // Aims at half of the value just halved: 8 drops to 4 at once and then eases to 2.
    m_MaxSpeedTweener = Change(this, m_MaxSpeed, m_MaxSpeed / 2, duration / 4);
    m_CurrentState = eState::TITLE_PRESENTATION;
    // From here OnNotify drops the news of the train, which could otherwise replace the title
    // state.
    m_IgnoreEvents = true;
    if (!m_TrainCameraAnchors)
        return;
    // Starts at the point ahead of the train, so that the gaze glides to the title from there. It
    // arrives a second before the end, so the duration has to be longer than that.
    m_CameraLookAtAnchorForTitle->SetPosition(m_TrainCameraAnchors->AnticipatedCameraLookAtAnchor()->Position());
    Tweens::Kill(m_CameraLookAtAnchorForTitle);
    MoveTo(m_CameraLookAtAnchorForTitle, TITLE_LOOK_AT, duration - 1);
}

void NavigationCamera::OnIntroSkip()
{
    Observe({});
    m_CurrentState = eState::NONE;
}

void NavigationCamera::ChangeCameraFilter(eCameraFilterTypes type, float speed)
{
    if (!m_CameraFilter)
        return;
    m_CameraFilter->SetEnabled(true);
    m_CameraFilterTweener.Kill();
    const Ref<Material> tint = m_CameraFilter->OwnMaterial();
    const Colour colour = FILTER_COLOURS[int(type)];
    // A fade to NONE must stay visible until it ends, so the filter is switched off only here.
    const auto finish = [filter = m_CameraFilter, type] { filter->SetEnabled(type != eCameraFilterTypes::NONE); };
    // Speed is in fades per second: 2 takes half a second. Zero sets the colour at once and avoids
    // the division.
    if (speed > 0)
    {
        m_CameraFilterTweener = ColourTo(tint, colour, 1 / speed).Ease(eEase::IN_OUT_QUAD).OnComplete(finish);
        return;
    }
    tint->SetColour(colour);
    finish();
}

void NavigationCamera::StopParticles()
{
    for (const auto& [type, particles] : m_CrashWallsParticles)
    {
        particles->Stop();
        particles->Clear();
    }
}

void NavigationCamera::PlayParticlesAnimation(eCrashWallType type)
{
    // Stops the others even if this type has no particles of its own.
    StopParticles();
    const auto found = m_CrashWallsParticles.find(type);
    if (m_IsNavigationModeActive && found != m_CrashWallsParticles.end())
        found->second->Play();
}
}
