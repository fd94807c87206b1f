#pragma once

#include "core/touch/ITouchHandler.h"
#include "engine/render/Renderer.h"
#include "engine/tween/Tween.h"

namespace game
{
class BuilderCamera;
class BuilderDraggableItemContainer;
class GridObject;

// Shows how a piece is pulled out of the tray: a hand comes down on its slot and carries it onto the board. The slot and the piece
// are moved by touches that the hand makes up, so what is seen is what a finger would do. The piece goes again at the end.
class DragHint : public Component
{
    ENGINE_CLASS(DragHint, Component)

public:
    // At the end of a demonstration that was not stopped, once. Add to it after the start.
    Event<> m_OnDone;

    void Play(Ref<BuilderDraggableItemContainer> draggingObject, Vector3 endPosition);
    // At once, and silently.
    virtual void Stop();

    bool IsPlaying() const { return m_IsPlaying; }
    // The piece has left the tray.
    bool IsDragStarted() const { return m_IsPlaying && HintGridObject(); }
    Ref<BuilderDraggableItemContainer> HintItemContainer() const { return m_DraggingObject; }
    Ref<GridObject> HintGridObject() const;

protected:
    void OnStart() override { InitHint(); }
    void OnDestroy() override;

    // Where the hand comes down, and where it goes.
    void Begin(Vector3 startPosition, Vector3 endPosition);

    // What the hand touches.
    virtual void SimulateTouchBegan(const TouchEvent& touch);
    virtual void SimulateTouchMove(const TouchEvent& touch);
    virtual void SimulateTouchEnded(const TouchEvent& touch);
    // A drag that comes to the edge of the screen takes the camera along; that ends too.
    virtual void StopCameraDrag();

    Ref<BuilderCamera> GetBuilderCamera() const;

private:
    // Seconds: down onto the slot, to its goal, there, and away.
    static constexpr float SHOW_HINT_TIME = 0.666f, MOVE_HINT_TIME = 1.33f, REST_TIME = 1, HIDE_HINT_TIME = 0.666f;
    // How far above the slot the hand appears: it is larger then, by as much as that.
    static constexpr float APPROACH = 0.75f;

    void InitHint();
    void ResetHint();
    void ShowOverEverything(bool isShown) const;
    void ResetTweener();
    void ShowMovingHint();
    void TouchDown();
    void OnArrival();
    Routine DelayTouchEnd(float delay);
    void TouchEnd();
    // With where the hand is now.
    TouchEvent MakeTouch(eTouchPhase phase);

    Ref<SceneObject> m_MovingHint;
    Ref<Renderer> m_MovingHintRenderer;
    float m_InitialScale = 1.5f;

    Ref<BuilderDraggableItemContainer> m_DraggingObject;
    Vector3 m_EndPosition;
    Vector2 m_PreviousTouchPosition;
    Tween m_MoveTweener, m_FadeTweener, m_ScaleTweener;
    StartedRoutine m_WaitEndTouch;
    bool m_IsInit = false, m_IsPlaying = false, m_IsStopped = false;
};
}
