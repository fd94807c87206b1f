/*
 * Turns the places of pieces on the board into a point to look at and a distance, and glides the
 * camera there. CalculateMinMaxBounds stores corners, count and middle, and the zoom and position
 * getters work from these stored values, so bounds have to be renewed before they are asked.
 * PlaceAnchor moves only the anchor; the camera follows in a tween. InitializeCamera has to come
 * first, since framing needs the grid and the settings fitted to it. While m_Waiting holds a
 * callback, UpdateCamera and ZoomCamera leave the camera alone.
 */
#include "game/builder/camera/BuilderCamera.h"

#include "audio/AudioListenerHandler.h"
#include "audio/VoiceoverManager.h"
#include "core/time/PauseManager.h"
#include "engine/tween/Motions.h"
#include "game/builder/camera/BuilderCameraDragArea.h"
#include "game/builder/camera/BuilderCameraTouchHandler.h"
#include "game/builder/camera/TouchShowCaseBlocker.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/grid/pieces/Surroundings.h"

namespace game
{
ENGINE_FIELDS(BuilderCamera, m_BuilderCamera, m_HighLightedLayerCamera, m_CameraMovingAnchor, m_CameraShowCaseAnchor, m_DragArea,
              m_BuilderCameraTouchHandler, m_TouchBlocker, m_AudioListenerHandler, m_IPadSettings, m_IPhoneSettings, m_ShowsIdleLayout)

namespace
{
// For UpdateCamera().
constexpr float DEFAULT_SPEED = -1;
}

bool BuilderCamera::IsInBlueprint()
{
    const Ref<Board> current = Board::Current();
    return current && current->IsBlueprint();
}

void BuilderCamera::InitializeCamera(Ref<Grid> grid, Ref<GridHandler> gridHandler)
{
    m_Grid = grid;
    m_GridHandler = gridHandler;
    m_DragArea->SetActive(false);
    m_BuilderCameraTouchHandler->Initialize(m_BuilderCamera);
    m_BuilderCameraTouchHandler->m_OnDragged = [this](Vector2 direction, Vector2 speedFactor) { ManualDragCamera(direction, speedFactor); };
    m_BuilderCameraTouchHandler->m_OnPinchStarted = [this](const TouchEvent& first, const TouchEvent& second)
    { InitPinchZoom(first, second); };
    m_BuilderCameraTouchHandler->m_OnPinched = [this](const TouchEvent& finger) { OnPinchUpdate(finger); };
    m_BuilderCameraTouchHandler->m_OnPinchEnded = [this]
    {
        m_IsPinching = false;
        // After quick fingers the camera still has to arrive where they have led it.
        if (m_CurrentZoomRatio >= DISTANCE_RATIO_CAP_B || !IsOn(eWay::PINCH))
            StopPinchZoom();
    };
    SetHighLightedCameraStatus(false);

    FitToBoard();
    m_TouchBlocker->RegisterObserver(this);
    m_TouchBlocker->Owner()->SetActive(false);
    m_InactifTimer.m_IsHandlingPauseManager = true;
    m_InactifTimer.m_OnDone = [this] { GoToShowCaseMode(); };
}

// Settings come first, because FrameWholeBoard reads them. The camera is set straight onto the
// anchor here, without a glide. Calling it again is fine: the scaling starts afresh from the
// device's settings and doesn't add up.
void BuilderCamera::FitToBoard()
{
    m_Settings = SettingsForBoard();
    FrameWholeBoard();
    m_BuilderCamera->Owner()->SetPosition(m_CameraMovingAnchor->Position());
}

// Those of the screen. One that was begun on another has a larger or smaller board, and is seen from as much farther away or nearer.
BuilderCamera::BuilderCameraSettings BuilderCamera::SettingsForBoard() const
{
    BuilderCameraSettings settings = Global::Device::HasTabletLayout() ? m_IPadSettings : m_IPhoneSettings;
    // The exchange keeps the configured size in usual and puts the real grid size into settings,
    // which board then reads. The order of the two declarators matters.
    const GridSize usual = std::exchange(settings.m_Board, m_Grid->GridSizeParameters()), board = settings.m_Board;
    const auto columns = float(board.GridWidth()), rows = float(board.GridDepth());
    // The side that grew more decides. From 8 by 6 to 12 by 6 the ratio is 1.5, so a full view
    // distance of 12 becomes 18, and a greatest piece distance of 8 becomes 12 by the four added
    // columns.
    const float ratio = std::max(columns / float(usual.GridWidth()), rows / float(usual.GridDepth()));
    const float moreColumns = columns - float(usual.GridWidth()), moreRows = rows - float(usual.GridDepth());
    // The share along z of the added distance. It needs the unscaled m_MaxZoomValue, so it has to
    // stay above the line that multiplies it.
    const float further = m_CameraMovingAnchor->Forward().z * settings.m_MaxZoomValue * (ratio - 1);

    settings.m_MaxDistance += moreColumns;
    settings.m_MaxZoomValue *= ratio;
    settings.m_FullViewZoomValue *= ratio;
    settings.m_FullViewOffset = settings.m_FullViewOffset * ratio;
    for (PanLimits* const limits : {&settings.m_Limits, &settings.m_LimitsZoomedOut})
    {
        limits->m_Right += moreColumns;
        limits->m_Up += moreRows;
    }
    // A camera that stands farther back along its direction is displaced in z too, so both limits
    // shift by the same amount.
    settings.m_LimitsZoomedOut.m_Up -= further;
    settings.m_LimitsZoomedOut.m_Down -= further;
    return settings;
}

void BuilderCamera::SetHighLightedCameraStatus(bool isActivated)
{
    // Switching off works in any scene, switching on only while the game scene is open.
    if (m_HighLightedLayerCamera && (!isActivated || IsGameSceneOpen()))
        m_HighLightedLayerCamera->SetEnabled(isActivated);
}

void BuilderCamera::ForceRegisterAudioListener()
{
    if (m_AudioListenerHandler)
        m_AudioListenerHandler->RegisterAudioListener(true);
}

void BuilderCamera::OnFrame()
{
    if (PauseManager::IsPaused())
        return;
    if (m_IsShowCase)
        Orbit();
    if (m_ShowsIdleLayout)
        m_InactifTimer.Update();
}

void BuilderCamera::OnDestroy()
{
    Super::OnDestroy();
    // The zoom-out tween calls back into this object when it completes, so it must not outlive it.
    for (const Tween& tween : {m_CameraMoveTween, m_CameraShowCaseTween, m_GridTween})
        tween.Kill();
    if (!VoiceoverManager::IsInstanceNull())
        VOController::ResumeVOs();
}

// What it looks at

void BuilderCamera::CalculateMinMaxBounds(const std::vector<Ref<GridObject>>& snappedObjects)
{
    m_ItemCount = snappedObjects.size();
    m_MinBounds = m_MaxBounds = {};
    m_LookAtPos = FullGridPoint();
    if (snappedObjects.empty())
        return;
    // Inverted infinities let the first piece set both corners. Pieces at x 2 and 6, z 1 and 3
    // give a middle of (4, 0, 2). Height is left out, so it doesn't count as distance.
    m_MinBounds = {INFINITY, 0, INFINITY};
    m_MaxBounds = {-INFINITY, 0, -INFINITY};
    for (const Ref<GridObject>& object : snappedObjects)
        if (object)
        {
            const Vector3 place = object->Owner()->Position();
            m_MinBounds = Vector3::Min(m_MinBounds, {place.x, 0, place.z});
            m_MaxBounds = Vector3::Max(m_MaxBounds, {place.x, 0, place.z});
            // The track goes on before the nearest tile of a deep one. The tray would cover that place.
            if (const auto large = Cast<MultiGridObject>(object))
                for (const Ref<Tile>& tile : large->AssociatedTiles())
                    m_MinBounds.z = std::min(m_MinBounds.z, tile->Owner()->Position().z);
        }
    m_LookAtPos = (m_MinBounds + m_MaxBounds) / 2;
}

Vector3 BuilderCamera::GetLookAtPosition(const std::vector<Ref<GridObject>>& snappedObjects)
{
    CalculateMinMaxBounds(snappedObjects);
    return m_LookAtPos;
}

Vector3 BuilderCamera::FullGridPoint() const { return m_Grid->GridMiddlePoint() - m_Settings.m_FullViewOffset; }

Vector3 BuilderCamera::FramingOffset(float ratio) const
{
    return ratio >= DISTANCE_RATIO_CAP_A ? m_Settings.m_ManyTileOffsetB : m_Settings.m_ManyTileOffsetA;
}

// Corners 3 apart in x and 4 in z are 5 apart; with a greatest distance of 8 that is 0.625. It is
// clamped, so wider layouts stay at 1.
float BuilderCamera::GetDistanceRatio() const { return Clamp01(Vector3::Distance(m_MinBounds, m_MaxBounds) / m_Settings.m_MaxDistance); }

bool BuilderCamera::SeesWholeBoard(bool isFromBuilderMode) const
{
    // With a greatest distance of 8, the last case begins at 6.8 units between the corners.
    return m_ItemCount == 0 || (IsInBlueprint() && !isFromBuilderMode) || GetDistanceRatio() >= DISTANCE_RATIO_CAP_B;
}

float BuilderCamera::GetCameraZoom(bool isFromBuilderMode) const
{
    // With zooms of 4 and 13, a ratio of 0.625 gives 9.625. Just below the cap of 0.85 it is about
    // 11.65, so the change to a full view of 12 is small.
    return SeesWholeBoard(isFromBuilderMode) ? m_Settings.m_FullViewZoomValue
                                             : std::lerp(m_Settings.m_MinZoomValue, m_Settings.m_MaxZoomValue, GetDistanceRatio());
}

float BuilderCamera::Current01ZoomRatio() const
{
    // Not clamped. The full view distance must differ from the nearest one, or this divides by
    // zero.
    return (m_CurrentCameraZoom - m_Settings.m_MinZoomValue) / (m_Settings.m_FullViewZoomValue - m_Settings.m_MinZoomValue);
}

// The point to look at, not where the camera stands: PlaceAnchor goes back from it by the zoom.
Vector3 BuilderCamera::GetCameraPos() const
{
    if (SeesWholeBoard(false))
        return FullGridPoint();
    if (m_ItemCount == 1)
        return m_LookAtPos;
    // The tray covers the near side of the board. A wide layout leaves more room there than a deep one.
    const Vector3 size = m_MaxBounds - m_MinBounds;
    // A layout 5 by 5 counts as wide, since 6 > 5, and gets half the offset; one 4 wide and 5 deep
    // gets all of it.
    return m_LookAtPos - FramingOffset(GetDistanceRatio()) * (size.x + 1 > size.z ? 0.5f : 1);
}

// How it gets there

void BuilderCamera::PlaceAnchor(Vector3 point, float zoom)
{
    m_CurrentCameraZoom = zoom;
    m_CameraMovingAnchor->SetPosition(point - m_CameraMovingAnchor->Forward() * zoom);
}

void BuilderCamera::FrameWholeBoard()
{
    m_IsMaxZoomOut = true;
    // A pinch goes on from here.
    m_CurrentZoomRatio = DISTANCE_RATIO_CAP_B;
    PlaceAnchor(FullGridPoint(), m_Settings.m_FullViewZoomValue);
}

void BuilderCamera::UpdateCamera(const std::vector<Ref<GridObject>>& snappedObjects, float customSpeedRatio)
{
    const Ref<Board> current = Board::Current();
    if (!current || !current->IsCameraAutoZooming() || !CanMove())
        return;
    CalculateMinMaxBounds(snappedObjects);
    ZoomCamera(customSpeedRatio);
}

void BuilderCamera::ZoomCamera(float customSpeedRatio)
{
    // A new glide would replace the tween whose end calls those who wait.
    if (IsAwaited())
        return;
    m_IsMaxZoomOut = SeesWholeBoard(false);
    m_CurrentZoomRatio = m_IsMaxZoomOut ? DISTANCE_RATIO_CAP_B : GetDistanceRatio();
    PlaceAnchor(GetCameraPos(), CurrentZoom());
    // -1 stands for the usual speed and must not be multiplied in; 0.5 gives 2 units a second. The
    // easing here replaces the linear one from GlideToAnchor.
    GlideToAnchor(eWay::FIT, CAMERA_ZOOM_SPEED * (customSpeedRatio == DEFAULT_SPEED ? 1 : customSpeedRatio)).Ease(eEase::OUT_QUAD);
}

const Tween& BuilderCamera::GlideToAnchor(eWay way, float speed)
{
    m_CameraMoveTween.Kill();
    m_Way = way;
    // AtSpeed makes the third argument a speed, whereas ResetCameraToMaxZoomOut passes a duration
    // to the same function.
    m_CameraMoveTween = MoveTo(m_BuilderCamera->Owner(), m_CameraMovingAnchor->Position(), speed).AtSpeed().Ease(eEase::LINEAR);
    return m_CameraMoveTween;
}

Vector3 BuilderCamera::GetZoomedOutCameraPosition() const
{
    return FullGridPoint() - m_CameraMovingAnchor->Forward() * m_Settings.m_FullViewZoomValue;
}

// Callbacks add up: a second call replaces the tween, but the earlier callback stays in m_Waiting
// and is called at the new end. Without a callback nothing is locked, and UpdateCamera may take
// over on the way.
void BuilderCamera::ResetCameraToMaxZoomOut(float duration, std::function<void()> onEnd, bool forceTransitionDuration)
{
    m_CameraMoveTween.Kill();
    m_Way = eWay::ZOOM_OUT;
    FrameWholeBoard();
    if (onEnd)
        m_Waiting.push_back(std::move(onEnd));
    const Ref<SceneObject> camera = m_BuilderCamera->Owner();
    const Vector3 place = m_CameraMovingAnchor->Position();
    // Needs the anchor already placed and the callback already stored, since OnZoomedOut may run
    // right here.
    if (camera->Position() == place && !forceTransitionDuration)
        return OnZoomedOut();
    m_CameraMoveTween = MoveTo(camera, place, duration).Ease(eEase::LINEAR).OnComplete(this, &BuilderCamera::OnZoomedOut);
}

void BuilderCamera::OnZoomedOut()
{
    // The list is emptied before the first call, so a callback can move the camera again or ask
    // for another zoom-out without changing the list being walked.
    for (const std::function<void()>& onEnd : std::exchange(m_Waiting, {}))
        onEnd();
}
}
