#pragma once

#include "core/notifications/SubjectObserver.h"
#include "core/time/Timer.h"
#include "core/touch/ITouchHandler.h"
#include "engine/render/Camera.h"
#include "engine/tween/Tween.h"

namespace game
{
class AudioListenerHandler;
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
    // What differs between tablets and phones. Zoom values are distances from what it looks at.
    struct BuilderCameraSettings
    {
        // Pieces as far apart as this count as spread over the whole board.
        float m_MaxDistance = 0;
        float m_MinZoomValue = 0, m_MaxZoomValue = 0, m_FullViewZoomValue = 0;
        // From the middle of the pieces to what it looks at: for few pieces, and for more.
        Vector3 m_ManyTileOffsetA, m_ManyTileOffsetB;
        Vector3 m_FullViewOffset;
    };

    void InitializeCamera(Ref<Grid> grid, Ref<GridHandler> gridHandler);

    Ref<Camera> GetCamera() const { return m_BuilderCamera; }
    // Draws what is dragged, over everything.
    Ref<Camera> HighlightCamera() const { return m_HighLightedLayerCamera; }
    void SetHighLightedCameraStatus(bool isActivated);
    Ref<BuilderCameraTouchHandler> BuilderCameraTouchHander() const { return m_BuilderCameraTouchHandler; }
    Ref<TouchShowCaseBlocker> TouchShowcaseBlocker() const { return m_TouchBlocker; }
    void ForceRegisterAudioListener();
    void CleanUpCallbacks();

    // Glides until these pieces are in sight. -1 for its usual speed, else a part of it.
    void UpdateCamera(const std::vector<Ref<GridObject>>& snappedObjects, float customSpeedRatio);
    float GetCameraZoom(bool isFromBuilderMode);
    float CurrentZoom() { return GetCameraZoom(false); }
    // 0 at its nearest, 1 where it sees the whole board.
    float Current01ZoomRatio() const;
    Vector3 GetCameraPos();
    float GetDistanceRatio();
    void CalculateMinMaxBounds(const std::vector<Ref<GridObject>>& snappedObjects);
    // What it looks at.
    Vector3 GetMiddleTilePos() const { return m_LookAtPos; }
    Vector3 GetLookAtPosition(const std::vector<Ref<GridObject>>& snappedObjects);
    Vector3 GetZoomedOutCameraPosition() const;
    // Calls when it has got there; when it is there already, at once, or after the time if that is forced.
    void ResetCameraToMaxZoomOut(float duration, std::function<void()> onEnd, bool forceTransitionDuration);

    // It follows what is dragged to an edge of the screen.
    void DragCamera(int gridObjectCount, const std::vector<Ref<GridObject>>& draggedObjects);
    void StopCameraDrag();
    // It follows a finger on the empty board.
    void ManualDragCamera(Vector2 direction, Vector2 speedFactor);
    void InitPinchZoom(const TouchEvent& firstFinger, const TouchEvent& secondFinger);
    void OnPinchUpdate(const TouchEvent& touch);
    void StopPinchZoom();
    bool IsPinchZooming() const { return m_IsPinchZooming; }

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
    Ref<Camera> m_BuilderCamera, m_HighLightedLayerCamera;
    Ref<SceneObject> m_CameraMovingAnchor, m_CameraShowCaseAnchor;
    Ref<BuilderCameraDragArea> m_DragArea;
    Ref<BuilderCameraTouchHandler> m_BuilderCameraTouchHandler;
    Ref<TouchShowCaseBlocker> m_TouchBlocker;
    Ref<AudioListenerHandler> m_AudioListenerHandler;

    Vector3 m_LookAtPos;
    bool m_IsPinchZooming = false, m_IsShowCase = false;
};
}
