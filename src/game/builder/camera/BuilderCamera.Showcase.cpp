// How the builder's camera shows a finished layout from all sides.

#include "game/builder/camera/BuilderCamera.h"

#include "core/notifications/Notification.h"
#include "engine/tween/Motions.h"
#include "game/builder/camera/BuilderCameraTouchHandler.h"
#include "game/builder/camera/TouchShowCaseBlocker.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/Grid.h"
#include "game/grid/board/GridMeshChanger.h"
#include "game/grid/pieces/Surroundings.h"
#include "ui/flow/SoftChange.h"

namespace game
{
namespace
{
// Degrees that the camera looks down. The smaller angle of the payoff gives a flatter view across
// the board.
constexpr float SHOWCASE_PITCH = 40, PAYOFF_PITCH = 20;
// It stands a little further back than while the child builds, and lower the more it sees.
constexpr float SHOWCASE_OFFSET_FACTOR = 1.15f;
// Full lowering at a zoom ratio of 1. Smaller ratios take their share of it.
constexpr float SHOWCASE_UP_OFFSET_FACTOR_IPAD = -4, SHOWCASE_UP_OFFSET_FACTOR_IPHONE = -3;
constexpr float FLIGHT_SECONDS = 2;
// Degrees a second.
constexpr float ORBIT_SPEED = 10;
// The fireworks are above the board.
constexpr Vector3 PAYOFF_LOOK_AT_OFFSET{0, 1.5f, 0};
constexpr float GRID_FADE_SECONDS = 0.7f;
}

bool BuilderCamera::CanGoToShowCaseMode() const
{
    const Ref<Board> current = Board::Current();
    return current && !current->SnapGridObjects().empty() && IsGameSceneOpen() && GenericFunctions::IsTutorialOver();
}

void BuilderCamera::GoToShowCaseMode()
{
    // Not now, but the timer runs again, so the showcase gets another chance after the next quiet
    // time.
    if (!CanGoToShowCaseMode())
        return m_InactifTimer.Restart();
    // This lets a touch end the showcase. In a payoff OnNotify ignores that touch.
    m_IsBluePrintPayoff = false;
    m_TouchBlocker->SetShowing(true);
    m_BuilderCameraTouchHandler->DeactivateTouch();

    const Ref<Board> current = Board::Current();
    CalculateMinMaxBounds(current->SnapGridObjects());
    const float zoom = GetCameraZoom(true);
    PlaceShowCaseAnchor(SHOWCASE_PITCH, zoom * SHOWCASE_OFFSET_FACTOR);
    // 0 at the nearest zoom and 1 when the full view is needed. If those were 10 and 30, a zoom of
    // 20 would give 0.5, and the anchor would go down by 2 on a tablet and 1.5 on a phone.
    const float zoomRatio = (zoom - m_Settings.m_MinZoomValue) / (m_Settings.m_FullViewZoomValue - m_Settings.m_MinZoomValue);
    m_CameraShowCaseAnchor->Move(
        {0, (Global::Device::HasTabletLayout() ? SHOWCASE_UP_OFFSET_FACTOR_IPAD : SHOWCASE_UP_OFFSET_FACTOR_IPHONE) * zoomRatio, 0});
    FlyToShowCaseAnchor();

    m_OnShowCase.Raise(true);
    if (IsPlaying())
    {
        // Set only after the new flight has begun. Starting it kills the tween before, whose
        // OnKill would otherwise clear the flag again.
        PlayState::Now().m_IsCameraFlying = true;
        m_CameraShowCaseTween.OnKill([] { PlayState::Now().m_IsCameraFlying = false; });
    }
    VOController::PauseVOs();
    current->GetGridMeshChanger()->SetShowWhiteLines(false);
}

// Unlike the showcase it asks no conditions and leaves the voices alone, since the celebration has
// its own. The board must be there, as it is used unchecked.
void BuilderCamera::GoToPayoffMode()
{
    m_TouchBlocker->SetShowing(true);
    m_BuilderCameraTouchHandler->DeactivateTouch();
    m_OnShowCase.Raise(true);

    CalculateMinMaxBounds(Board::Current()->SnapGridObjects());
    PlaceShowCaseAnchor(PAYOFF_PITCH, GetCameraZoom(false));
    m_LookAtPos = m_Grid->GridMiddlePoint() + PAYOFF_LOOK_AT_OFFSET;
    m_IsBluePrintPayoff = true;
    FlyToShowCaseAnchor();
    // Has to come after the flight was started, because FlyToShowCaseAnchor kills m_GridTween and
    // would end the fade at once.
    if (const Ref<Material> surface = GridSurface())
        m_GridTween = FadeTo(surface, 0, GRID_FADE_SECONDS);
}

void BuilderCamera::PlaceShowCaseAnchor(float pitch, float zoom)
{
    // The angle is set first, since Forward depends on it. From the middle of the view the anchor
    // then goes straight back by the zoom, so it still looks at that point.
    m_CameraShowCaseAnchor->SetLocalAngles({pitch, 0, 0});
    m_CameraShowCaseAnchor->SetPosition(GetCameraPos() - m_CameraShowCaseAnchor->Forward() * zoom);
}

void BuilderCamera::FlyToShowCaseAnchor()
{
    // Somebody may wait for the end of the way that it is on.
    IsAwaited() ? m_CameraMoveTween.Complete() : m_CameraMoveTween.Kill();
    m_CameraShowCaseTween.Kill();
    m_GridTween.Kill();
    // From here on the notifications about inactivity are ignored, until StopShowCase.
    m_IsShowCase = true;
    m_CameraShowCaseTween = MoveTo(m_BuilderCamera->Owner(), m_CameraShowCaseAnchor->Position(), FLIGHT_SECONDS).Ease(eEase::OUT_QUAD);
}

// Also on its way there.
void BuilderCamera::Orbit()
{
    const Ref<SceneObject> camera = m_BuilderCamera->Owner();
    camera->LookAt(m_LookAtPos);
    // The flight moves the camera too, so it is aimed anew each time before it turns. At 10
    // degrees a second, a full round takes 36 seconds.
    camera->TurnAround(m_LookAtPos, {0, 1, 0}, ORBIT_SPEED * FrameTime());
}

void BuilderCamera::StopShowCase()
{
    // The tweens end first, or the flight would pull the camera away again from where it is put
    // below. The showcase flies to an anchor of its own, so the moving anchor still holds the
    // place for building.
    m_CameraShowCaseTween.Kill();
    m_GridTween.Kill();
    m_IsShowCase = false;
    const Ref<SceneObject> camera = m_BuilderCamera->Owner();
    camera->SetPosition(m_CameraMovingAnchor->Position());
    camera->SetLocalAngles(m_CameraMovingAnchor->LocalAngles());
}

// Puts back the camera and nothing else. The touch blocker, voices, white lines and inactivity
// timer are left to the caller, while ReturnToBuildMode handles them all.
void BuilderCamera::ForceStopShowcase()
{
    if (m_IsShowCase)
        StopShowCase();
}

void BuilderCamera::ReturnToBuildMode()
{
    // Begun before the camera jumps back, so that the change covers the jump.
    SoftChange::Begin();
    StopShowCase();
    // The payoff may have faded the surface, and killing that tween doesn't bring it back.
    if (const Ref<Material> surface = GridSurface())
        surface->SetAlpha(1);
    VOController::ResumeVOs();
    const Ref<Board> current = Board::Current();
    current->GetGridMeshChanger()->SetShowWhiteLines(true);
    m_TouchBlocker->SetShowing(false);
    m_OnShowCase.Raise(false);
    m_BuilderCameraTouchHandler->ActivateTouch();
    m_InactifTimer.Restart();
    CalculateMinMaxBounds(current->SnapGridObjects());
    ZoomCamera(-1);
}

// Null when the grid has no visual, and then both the fade and its undoing are left out.
Ref<Material> BuilderCamera::GridSurface() const
{
    const Ref<Renderer> surface = m_Grid->GridVisual();
    return surface ? surface->SharedMaterial() : nullptr;
}

void BuilderCamera::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    if (!news)
        return;
    using Global::EventData::TouchEvents;
    // During a payoff this touch falls through to the next branch and does nothing, so the
    // celebration can't be cut short by it.
    if (news->Key == TouchEvents::SHOW_CASE_TOUCHED && !m_IsBluePrintPayoff)
        ReturnToBuildMode();
    else if (m_IsShowCase)
        return;
    else if (news->Key == TouchEvents::START_INACTIVITY || news->Key == TouchEvents::RESTART_INACTIVITY)
        m_InactifTimer.Restart();
    else if (news->Key == TouchEvents::STOP_INACTIVITY)
        m_InactifTimer.Stop();
}
}
