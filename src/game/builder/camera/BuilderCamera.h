#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/time/Timer.h"
#include "core/touch/ITouchHandler.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/tween/Tween.h"
#include "game/grid/board/GridTileConfiguration.h"

namespace game
{
class AudioListenerHandler;
class Board;
class BuilderCameraDragArea;
class BuilderCameraTouchHandler;
class Grid;
class GridHandler;
class GridObject;
class TouchShowCaseBlocker;

// Looks at one layout from above and keeps all pieces in sight. Fingers move it, pinches bring it nearer; and it flies around the
// finished layout to show it.
//
// It never jumps: an anchor goes ahead to where it shall be, and it glides there.
class BuilderCamera : public SubjectObserver
{
    ENGINE_CLASS(BuilderCamera, SubjectObserver)

public:
    // How far pans lead, on the ground.
    struct PanLimits
    {
        float m_Left = 0, m_Right = 0, m_Down = 0, m_Up = 0;
        ENGINE_RECORD(m_Left, m_Right, m_Down, m_Up)
    };
    // What differs between tablets and phones.
    struct BuilderCameraSettings
    {
        // The board that all this is for.
        GridSize m_Board;
        // Pieces as far apart as this count as spread over the whole board.
        float m_MaxDistance = 8;
        // How far away it is: at its nearest, at its farthest, and where it sees the whole board.
        float m_MinZoomValue = 4, m_MaxZoomValue = 13, m_FullViewZoomValue = 12;
        // It looks at a place so far before the middle of the pieces, since the tray covers the near side: for few pieces, for more, and
        // for the whole board.
        Vector3 m_ManyTileOffsetA, m_ManyTileOffsetB, m_FullViewOffset;
        PanLimits m_Limits, m_LimitsZoomedOut;
        ENGINE_RECORD(m_Board, m_MaxDistance, m_MinZoomValue, m_MaxZoomValue, m_FullViewZoomValue, m_ManyTileOffsetA, m_ManyTileOffsetB,
                      m_FullViewOffset, m_Limits, m_LimitsZoomedOut)
    };

    // The finished layout is shown from all sides; or the child builds again.
    Event<bool> m_OnShowCase;
    // Two fingers move it.
    Event<> m_OnPinchStarted;

    void InitializeCamera(Ref<Grid> grid, Ref<GridHandler> gridHandler);

    // Sees all of the board, on this screen.
    void FitToBoard();

    Ref<Camera> GetCamera() const { return m_BuilderCamera; }
    // Draws what is dragged, over everything.
    Ref<Camera> HighlightCamera() const { return m_HighLightedLayerCamera; }
    void SetHighLightedCameraStatus(bool isActivated);
    Ref<BuilderCameraTouchHandler> BuilderCameraTouchHander() const { return m_BuilderCameraTouchHandler; }
    Ref<TouchShowCaseBlocker> TouchShowcaseBlocker() const { return m_TouchBlocker; }
    void ForceRegisterAudioListener();

    // Glides until these pieces are in sight. -1 for its usual speed, else a part of it.
    void UpdateCamera(const std::vector<Ref<GridObject>>& snappedObjects, float customSpeedRatio);
    // A blueprint is seen as a whole, but for the showcase that the child starts from the board.
    float GetCameraZoom(bool isFromBuilderMode) const;
    float CurrentZoom() const { return GetCameraZoom(false); }
    // 0 at its nearest, 1 where it sees the whole board.
    float Current01ZoomRatio() const;
    Vector3 GetCameraPos() const;
    // How far apart the pieces are: 1 is all over the board.
    float GetDistanceRatio() const;
    void CalculateMinMaxBounds(const std::vector<Ref<GridObject>>& snappedObjects);
    // What it looks at.
    Vector3 GetMiddleTilePos() const { return m_LookAtPos; }
    Vector3 GetLookAtPosition(const std::vector<Ref<GridObject>>& snappedObjects);
    Vector3 GetZoomedOutCameraPosition() const;
    // Calls when it has got there; when it is there already, at once, or after the time if that is forced.
    void ResetCameraToMaxZoomOut(float duration, std::function<void()> onEnd, bool forceTransitionDuration);

    // It follows what is dragged to an edge of the screen. With the number of pieces on the board.
    void DragCamera(std::size_t gridObjectCount, const std::vector<Ref<GridObject>>& draggedObjects);
    void StopCameraDrag();
    // It follows a finger on the empty board.
    void ManualDragCamera(Vector2 direction, Vector2 speedFactor);
    void InitPinchZoom(const TouchEvent& firstFinger, const TouchEvent& secondFinger);
    void OnPinchUpdate(const TouchEvent& touch);
    void StopPinchZoom();
    bool IsPinchZooming() const { return m_IsPinching || IsOn(eWay::PINCH); }

    // The finished layout is shown from all sides.
    bool CanGoToShowCaseMode() const;
    void GoToShowCaseMode();
    void ForceStopShowcase();
    void ReturnToBuildMode();
    // The same for a blueprint that is complete, with fireworks. No touch ends it.
    void GoToPayoffMode();
    bool IsInShowCase() const { return m_IsShowCase; }

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    // Units a second.
    static constexpr float CAMERA_ZOOM_SPEED = 4, CAMERA_DRAG_MOVE_SPEED = 4, PINCH_MOVE_SPEED = 8;
    // How far one step of a pan leads, which takes a 60th of a second.
    static constexpr float CAMERA_DRAG_MOVE_INCREMENT = 0.05f;
    // Parts of the greatest distance between pieces: from the first on it looks further back, from the second on it sees the whole
    // board.
    static constexpr float DISTANCE_RATIO_CAP_A = 0.6f, DISTANCE_RATIO_CAP_B = 0.85f;
    // By how much a pixel between two fingers changes the zoom.
    static constexpr float PINCH_PRECISION = 0.005f;
    // Seconds without a touch until it shows the layout by itself, if it does.
    static constexpr float INACTIF_TIME = 22.5f;

    // Why it glides to the anchor. It goes one way at a time: each new one takes the place of the last.
    enum class eWay
    {
        // With a finger on the empty board.
        PAN,
        // To the edge of the screen at which something is held.
        FOLLOW,
        // All pieces come into sight.
        FIT,
        PINCH,
        // Somebody else wants the whole board.
        ZOOM_OUT,
    };

    static bool IsInBlueprint();
    // Somebody waits for the end of its way.
    bool IsAwaited() const { return !m_Waiting.empty(); }
    bool IsOn(eWay way) const { return !m_CameraMoveTween.IsOver() && m_Way == way; }
    bool CanMove() const { return m_BuilderCamera->IsActiveAndEnabled() && !IsAwaited(); }

    bool SeesWholeBoard(bool isFromBuilderMode) const;
    BuilderCameraSettings SettingsForBoard() const;
    Vector3 FullGridPoint() const;
    Vector3 FramingOffset(float ratio) const;
    // Puts the anchor where it sees a point from so far.
    void PlaceAnchor(Vector3 point, float zoom);
    void FrameWholeBoard();
    void ZoomCamera(float customSpeedRatio);
    const Tween& GlideToAnchor(eWay way, float speed);
    void OnZoomedOut();

    Vector3 StepWithinLimits(Vector2 step) const;
    void TryCameraPan();
    void PanWith(Ref<GridObject> gridObject);
    void SetPinchZoomLookAt();
    void ZoomTo(float zoomRatio);
    void StayHere();

    // Puts the anchor of the showcase where it sees what is to be shown.
    void PlaceShowCaseAnchor(float pitch, float zoom);
    void FlyToShowCaseAnchor();
    void Orbit();
    void StopShowCase();
    // None for a board without a surface.
    Ref<Material> GridSurface() const;

    Ref<Camera> m_BuilderCamera, m_HighLightedLayerCamera;
    // Its direction is the camera's.
    Ref<SceneObject> m_CameraMovingAnchor;
    Ref<SceneObject> m_CameraShowCaseAnchor;
    Ref<BuilderCameraDragArea> m_DragArea;
    Ref<BuilderCameraTouchHandler> m_BuilderCameraTouchHandler;
    Ref<TouchShowCaseBlocker> m_TouchBlocker;
    Ref<AudioListenerHandler> m_AudioListenerHandler;
    BuilderCameraSettings m_IPadSettings, m_IPhoneSettings;
    // Off: no gear comes while the layout is shown.
    bool m_ShowsIdleLayout = false;

    Ref<Grid> m_Grid;
    Ref<GridHandler> m_GridHandler;
    BuilderCameraSettings m_Settings;

    // Corners of what is in sight, on the ground.
    Vector3 m_MinBounds, m_MaxBounds;
    std::size_t m_ItemCount = 0;
    Vector3 m_LookAtPos;
    // As the last framing or pinch has it: the distance, and where that lies between the nearest and the farthest.
    float m_CurrentCameraZoom = 0, m_CurrentZoomRatio = 0;
    // It sees the whole board, and need not pan.
    bool m_IsMaxZoomOut = false;

    Tween m_CameraMoveTween, m_CameraShowCaseTween, m_GridTween;
    eWay m_Way = eWay::FIT;
    // For it to see the whole board.
    std::vector<std::function<void()>> m_Waiting;
    // Those that are dragged.
    std::vector<Ref<GridObject>> m_GridObjects;

    TouchEvent m_FirstFinger, m_SecondFinger;
    float m_CurrentDistance = 0;
    int m_FingerCount = 0;
    bool m_IsPinchMoved = false;
    // Two fingers are down that have not moved it yet.
    bool m_IsPinching = false;

    bool m_IsShowCase = false;
    bool m_IsBluePrintPayoff = false;
    Timer m_InactifTimer{INACTIF_TIME};
};
}
