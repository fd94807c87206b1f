#include "game/builder/tray/DragHint.h"

#include "core/time/StoppableRoutine.h"
#include "engine/tween/Motions.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/tray/BuilderDraggableItemContainer.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/grid/pieces/GridObject.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(DragHint, m_MovingHint, m_MovingHintRenderer, m_InitialScale)

Ref<GridObject> DragHint::HintGridObject() const { return m_DraggingObject ? m_DraggingObject->DraggedGridObject() : nullptr; }

Ref<BuilderCamera> DragHint::GetBuilderCamera() const
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    return builderMode ? builderMode->GetBuilderCamera() : nullptr;
}

void DragHint::OnDestroy()
{
    m_OnDone.Clear();
    ResetTweener();
}

// The hand

void DragHint::InitHint()
{
    if (std::exchange(m_IsInit, true))
        return;
    m_MovingHintRenderer->OwnMaterial()->SetShader("PemboStudios/UnlitBlendColorOver");
    ResetHint();
}

void DragHint::ResetTweener()
{
    m_MoveTweener.Kill();
    m_FadeTweener.Kill();
    m_ScaleTweener.Kill();
}

void DragHint::ResetHint()
{
    ResetTweener();
    m_MovingHintRenderer->OwnMaterial()->SetAlpha(0);
    m_MovingHint->SetLocalPosition({});
    m_MovingHint->SetLocalScale({m_InitialScale, m_InitialScale, m_InitialScale});
    m_MovingHint->SetActive(false);
    m_IsPlaying = false;
    ShowOverEverything(false);
}

// As long as it is there, unless the child carries something meanwhile.
void DragHint::ShowOverEverything(bool isShown) const
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    const Ref<BuilderCamera> camera = GetBuilderCamera();
    if (camera && (isShown || builderMode->DraggedGridObjectsCount() == 0))
        camera->SetHighLightedCameraStatus(isShown);
}

void DragHint::Play(Ref<BuilderDraggableItemContainer> draggingObject, Vector3 endPosition)
{
    const Ref<BuilderCamera> camera = GetBuilderCamera();
    if (!camera)
        return;
    // The slot stands among the controls, the hand in the world: it hangs before the board, where the slot is seen.
    const Ref<Camera> highlights = camera->HighlightCamera();
    // It takes things above their middle, and from so far away that it fits between there and the edge of the screen. Not at their upper
    // end: who does the same comes down beside it, and would often miss them.
    constexpr Vector3 ABOVE_MIDDLE{0, 40, 0};
    constexpr float DISTANCE = 16.5f;
    Vector3 place = CameraManager::Instance()->GUICamera()->WorldToViewport(draggingObject->Owner()->Position() + ABOVE_MIDDLE);
    place.z = DISTANCE;
    m_DraggingObject = draggingObject;
    // A finger that has rested on the slot would drop the piece when it lifts.
    m_DraggingObject->GetTouchHandler().CancelAllTouches();
    m_DraggingObject->SetCarriedByHint(true);
    Begin(highlights->ViewportToWorld(place), endPosition);
}

void DragHint::Begin(Vector3 startPosition, Vector3 endPosition)
{
    InitHint();
    Owner()->SetPosition(startPosition);
    m_EndPosition = endPosition;
    m_IsStopped = false;
    ResetHint();
    ShowOverEverything(true);
    ShowMovingHint();
}

void DragHint::ShowMovingHint()
{
    m_IsPlaying = true;
    m_MovingHint->SetActive(true);
    m_MovingHint->SetLocalPosition({0, 0, APPROACH});
    m_MoveTweener = MoveLocalTo(m_MovingHint, eAlong::Z, 0, SHOW_HINT_TIME);
    m_FadeTweener = FadeTo(m_MovingHintRenderer->OwnMaterial(), 1, SHOW_HINT_TIME);
    m_ScaleTweener = ScaleTo(m_MovingHint, 1, SHOW_HINT_TIME).OnComplete(this, &DragHint::TouchDown);
}

// Its touches

TouchEvent DragHint::MakeTouch(eTouchPhase phase)
{
    TouchEvent touch;
    touch.m_Phase = phase;
    if (const Ref<BuilderCamera> camera = GetBuilderCamera())
    {
        const Vector3 point = camera->HighlightCamera()->WorldToScreen(m_MovingHint->Position());
        touch.m_Position = {point.x, point.y};
    }
    if (phase != eTouchPhase::BEGAN)
        touch.m_Delta = touch.m_Position - m_PreviousTouchPosition;
    m_PreviousTouchPosition = touch.m_Position;
    return touch;
}

void DragHint::TouchDown()
{
    SimulateTouchBegan(MakeTouch(eTouchPhase::BEGAN));
    m_MoveTweener.Kill();
    m_MoveTweener = MoveTo(m_MovingHint, {m_EndPosition.x, 0, m_EndPosition.z}, MOVE_HINT_TIME)
                        .OnStep([this] { SimulateTouchMove(MakeTouch(eTouchPhase::MOVED)); })
                        .OnComplete(this, &DragHint::OnArrival);
}

void DragHint::OnArrival()
{
    if (Owner()->IsActive())
        m_WaitEndTouch = StartStoppableRoutine(this, DelayTouchEnd(REST_TIME));
}

Routine DragHint::DelayTouchEnd(float delay)
{
    co_yield PausableWaitForSeconds(delay);
    TouchEnd();
}

void DragHint::TouchEnd()
{
    SimulateTouchEnded(MakeTouch(eTouchPhase::ENDED));
    StopCameraDrag();
    m_IsPlaying = false;

    // It lifts, and is gone.
    ShowOverEverything(true);
    m_MovingHint->SetLocalScale({1, 1, 1});
    m_ScaleTweener = ScaleTo(m_MovingHint, m_InitialScale, HIDE_HINT_TIME);
    m_FadeTweener = FadeTo(m_MovingHintRenderer->OwnMaterial(), 0, HIDE_HINT_TIME).OnComplete(this, &DragHint::ResetHint);
    if (!m_IsStopped)
        std::exchange(m_OnDone, Event<>()).Raise();
}

void DragHint::Stop()
{
    if (!m_IsPlaying)
        return;
    m_IsPlaying = false;
    m_IsStopped = true;
    ResetTweener();
    m_WaitEndTouch.Stop();
    TouchEnd();
    ResetHint();
}

// What they do to the slot

void DragHint::SimulateTouchBegan(const TouchEvent& touch)
{
    if (m_DraggingObject)
        m_DraggingObject->OnTouchBegan(touch);
}

void DragHint::SimulateTouchMove(const TouchEvent& touch)
{
    if (!m_DraggingObject)
        return;
    m_DraggingObject->OnTouchMoved(touch);
    const Ref<GridObject> gridObject = HintGridObject();
    if (!gridObject)
        return;
    // Parts of it that have come meanwhile are drawn over everything too.
    if (gridObject->IsOnHighlightLayer())
        gridObject->SetHighLightLayerStatus(true);
    m_DraggingObject->SetGridObjectAsHint(true);
}

// The piece is let go without being dropped.
void DragHint::SimulateTouchEnded(const TouchEvent& touch)
{
    const Ref<GridObject> gridObject = HintGridObject();
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!gridObject || !builderMode)
    {
        // The slot stays in the tray, for the next finger.
        TouchEvent cancelled = touch;
        cancelled.m_Phase = eTouchPhase::CANCELED;
        if (m_DraggingObject)
        {
            m_DraggingObject->OnTouchEnded(cancelled);
            m_DraggingObject->SetCarriedByHint(false);
        }
        return;
    }
    builderMode->OnGridObjectDragEnded(gridObject);
    builderMode->OnGridObjectReleased(gridObject);
    m_DraggingObject->CancelDragging();
}

void DragHint::StopCameraDrag()
{
    if (const Ref<BuilderCamera> camera = GetBuilderCamera())
        camera->StopCameraDrag();
}
}
