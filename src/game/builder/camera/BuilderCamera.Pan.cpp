// How fingers move the builder's camera: pans on the empty board, pinches, and things that are dragged to an edge of the screen.

#include "game/builder/camera/BuilderCamera.h"

#include "core/time/PauseManager.h"
#include "engine/physics/Physics.h"
#include "engine/tween/Motions.h"
#include "game/builder/camera/BuilderCameraDragArea.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
namespace
{
// Distances in pixels that differ by less are the same.
constexpr float LEAST_PINCH = 0.05f;
// From so near on, steps towards a limit grow shorter: the camera stops softly there.
constexpr float SOFT_EDGE = 0.6f;

float StepWithin(float from, float step, float low, float high)
{
    const float left = step > 0 ? high - from : from - low;
    // After a zoom it may stand beyond a limit. Then it only comes back.
    return from + step * Clamp01(left / SOFT_EDGE);
}
}

// Pans

Vector3 BuilderCamera::StepWithinLimits(Vector2 step) const
{
    const float zoomedOut = (m_CurrentCameraZoom - m_Settings.m_MinZoomValue) / (m_Settings.m_MaxZoomValue - m_Settings.m_MinZoomValue);
    const PanLimits &near = m_Settings.m_Limits, &far = m_Settings.m_LimitsZoomedOut;
    const auto limit = [&](float PanLimits::* side) { return std::lerp(near.*side, far.*side, zoomedOut); };

    Vector3 place = m_CameraMovingAnchor->Position();
    place.x = StepWithin(place.x, step.x, limit(&PanLimits::m_Left), limit(&PanLimits::m_Right));
    place.z = StepWithin(place.z, step.y, limit(&PanLimits::m_Down), limit(&PanLimits::m_Up));
    return place;
}

void BuilderCamera::ManualDragCamera(Vector2 direction, Vector2 speedFactor)
{
    const Ref<Board> current = Board::Current();
    // Only another pan makes way for it.
    const bool isBusy = m_IsPinching || (!m_CameraMoveTween.IsOver() && m_Way != eWay::PAN);
    if (!CanMove() || isBusy || m_IsMaxZoomOut || !current || !current->IsBuildModeActive() || current->DraggedGridObjectsCount() > 0)
        return;
    // A finger that holds still stops the glide.
    m_CameraMoveTween.Kill();
    if (speedFactor == Vector2())
        return;
    m_CameraMovingAnchor->SetPosition(StepWithinLimits(direction.Normalized() * speedFactor * CAMERA_DRAG_MOVE_INCREMENT));
    GlideToAnchor(eWay::PAN, CAMERA_DRAG_MOVE_SPEED * speedFactor.Length());
}

void BuilderCamera::DragCamera(std::size_t gridObjectCount, const std::vector<Ref<GridObject>>& draggedObjects)
{
    // While the tutorial asks for its first engine, nobody would bring the board back.
    if (const Ref<Board> current = Board::Current(); !CanMove() || !current || !current->IsCameraAutoZooming())
        return;
    m_GridObjects = draggedObjects;
    if (gridObjectCount > 0 && !m_IsMaxZoomOut)
        TryCameraPan();
}

void BuilderCamera::TryCameraPan()
{
    std::erase(m_GridObjects, nullptr);
    // On its way out of the tray it crosses the lower edge, and doesn't mean the camera.
    const bool isLeavingTray = std::ranges::any_of(m_GridObjects, [](const Ref<GridObject>& object)
                                                   { return object->IsDraggedOutOfTray() && !object->Hand().IsDraggedOutOfHalfScreen(); });
    if (m_DragArea->IsDragAreaActive() == isLeavingTray)
        m_DragArea->SetActive(!isLeavingTray);
    if (isLeavingTray)
        return;
    for (const Ref<GridObject>& object : m_GridObjects)
        if (m_DragArea->IsInTouchArea(object->Hand().CurrentTouchEvent().m_Position))
            return PanWith(object);
}

void BuilderCamera::PanWith(Ref<GridObject> gridObject)
{
    m_CameraMovingAnchor->SetPosition(StepWithinLimits(m_DragArea->GetDeltaVector() * CAMERA_DRAG_MOVE_INCREMENT * FrameTime() * 60));
    GlideToAnchor(eWay::FOLLOW, CAMERA_DRAG_MOVE_SPEED)
        .OnStep(
            [gridObject]
            {
                if (gridObject)
                    gridObject->UpdateCameraDragging();
            })
        .OnComplete(this, &BuilderCamera::TryCameraPan);
}

void BuilderCamera::StopCameraDrag()
{
    m_GridObjects.clear();
    m_DragArea->SetActive(false);
    // All other ways are gone to their end, or they would go on below the next piece that is touched.
    if (IsOn(eWay::PAN) || IsOn(eWay::FOLLOW))
        m_CameraMoveTween.Kill();
    m_GridTween.Kill();
}

// Pinches

void BuilderCamera::InitPinchZoom(const TouchEvent& firstFinger, const TouchEvent& secondFinger)
{
    m_FirstFinger = firstFinger;
    m_SecondFinger = secondFinger;
    m_IsPinching = true;
    m_IsPinchMoved = false;
    m_FingerCount = 0;
    m_CurrentDistance = Vector2::Distance(firstFinger.m_Position, secondFinger.m_Position);
    SetPinchZoomLookAt();
    m_OnPinchStarted.Raise();
}

// What lies between the fingers. Where both miss the board it keeps what it looked at.
void BuilderCamera::SetPinchZoomLookAt()
{
    const Ref<Camera> camera = m_GridHandler->BuildCamera();
    const auto pointUnder = [&](const TouchEvent& finger)
    {
        const Ray ray = camera->ScreenRay({finger.m_Position.x, finger.m_Position.y, 0});
        const auto hit = Physics::RayCast(ray, INFINITY, LayerMask({GridHandler::GRID_LAYER_ID}));
        return hit ? std::optional(hit->m_Point) : std::nullopt;
    };
    auto first = pointUnder(m_FirstFinger), second = pointUnder(m_SecondFinger);
    if (!first && !second)
        return;
    m_LookAtPos = (first.value_or(*second) + second.value_or(*first)) / 2;
    m_LookAtPos.y = 0;
}

void BuilderCamera::OnPinchUpdate(const TouchEvent& touch)
{
    if (touch.m_Finger == m_FirstFinger.m_Finger)
        m_FirstFinger = touch;
    else if (touch.m_Finger == m_SecondFinger.m_Finger)
        m_SecondFinger = touch;
    else
        return;
    // Both fingers report in turn, so every second time both are new.
    if (++m_FingerCount < 2)
        return;
    m_FingerCount = 0;
    const float distance = Vector2::Distance(m_FirstFinger.m_Position, m_SecondFinger.m_Position);
    const float change = distance - m_CurrentDistance;
    if (std::abs(change) < LEAST_PINCH)
        return;
    m_CurrentDistance = distance;
    if (!std::exchange(m_IsPinchMoved, true))
        SetPinchZoomLookAt();
    ZoomTo(m_CurrentZoomRatio - change * PINCH_PRECISION);
}

void BuilderCamera::ZoomTo(float zoomRatio)
{
    if (PauseManager::IsPaused() || !CanMove())
        return;
    if (zoomRatio >= DISTANCE_RATIO_CAP_B)
        FrameWholeBoard();
    else
    {
        m_IsMaxZoomOut = false;
        m_CurrentZoomRatio = std::max(zoomRatio, 0.0f);
        PlaceAnchor(m_LookAtPos - FramingOffset(m_CurrentZoomRatio),
                    std::lerp(m_Settings.m_MinZoomValue, m_Settings.m_MaxZoomValue, m_CurrentZoomRatio));
    }
    m_InactifTimer.Stop();
    m_IsPinching = false;
    GlideToAnchor(eWay::PINCH, PINCH_MOVE_SPEED).Ease(eEase::OUT_QUAD).OnComplete([this] { m_InactifTimer.Restart(); });
}

// Pans and pinches go on from where it has stopped.
void BuilderCamera::StayHere()
{
    m_CameraMoveTween.Kill();
    const Vector3 place = m_BuilderCamera->Owner()->Position();
    m_CameraMovingAnchor->SetPosition(place);
    m_CurrentCameraZoom = place.y / -m_CameraMovingAnchor->Forward().y;
    m_CurrentZoomRatio =
        Clamp01((m_CurrentCameraZoom - m_Settings.m_MinZoomValue) / (m_Settings.m_MaxZoomValue - m_Settings.m_MinZoomValue));
}

void BuilderCamera::StopPinchZoom()
{
    m_IsPinching = false;
    if (m_CurrentZoomRatio >= DISTANCE_RATIO_CAP_B)
    {
        m_LookAtPos = FullGridPoint();
        ZoomTo(m_CurrentZoomRatio);
    }
    else if (IsOn(eWay::PINCH))
        StayHere();
}
}
