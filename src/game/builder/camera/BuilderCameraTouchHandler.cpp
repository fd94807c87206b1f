#include "game/builder/camera/BuilderCameraTouchHandler.h"

#include "core/time/PauseManager.h"
#include "core/touch/TouchManager.h"
#include "engine/render/Screen.h"
#include "game/grid/board/Board.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/Surroundings.h"

namespace game
{
ENGINE_FIELDS(BuilderCameraTouchHandler)

namespace
{
// Slow devices glide as far as fast ones.
float SixtiethsInFrame() { return std::max(FrameTime() * 60, 0.1f); }
}

void BuilderCameraTouchHandler::Initialize(Ref<Camera> camera)
{
    m_Camera = camera;
    m_TouchableComponent.GetTouchHandler().m_HandleMultipleTouch = true;
    ActivateTouch();
}

void BuilderCameraTouchHandler::ActivateTouch() { m_TouchableComponent.RegisterTouchComponent(eTouchPriority::LOWEST); }

void BuilderCameraTouchHandler::DeactivateTouch()
{
    // Nobody would tell it of their end.
    m_TouchableComponent.GetTouchHandler().CancelAllTouches();
    m_TouchableComponent.UnregisterTouchComponent();
    m_Fingers.clear();
    m_Touched = m_IsInPinchZoom = false;
    m_DragSpeedFactor = {};
}

void BuilderCameraTouchHandler::OnDestroy() { m_TouchableComponent.UnregisterTouchComponent(); }

bool BuilderCameraTouchHandler::OnTouchBegan(const TouchEvent& event)
{
    m_Touched = true;
    m_DragDirection = m_PrevDragDirection = m_DragSpeedFactor = {};
    m_Newest = {event, GameTime()};
    if (CanPinch())
    {
        // One that is cancelled after another was lifted isn't told.
        std::erase_if(m_Fingers,
                      [&](const auto& finger) { return !m_TouchableComponent.GetTouchHandler().m_claimedTouches.contains(finger.first); });
        if (!m_Fingers.contains(m_Pinching.first) || !m_Fingers.contains(m_Pinching.second))
            EndPinch();
        StartPinch(event);
        m_Fingers[event.m_Finger] = event;
    }
    return true;
}

// On a full board one of the two fingers takes a piece, which nobody means to move. Whoever drags with two moves both the same way. It is
// mostly seen before the piece is lifted: a car would leave its train.
bool BuilderCameraTouchHandler::IsPinchingPiece(const TouchEvent& event) const
{
    constexpr float TOGETHER = 0.3f, REST = 10;
    const Ref<GridObject> piece = PieceInHand::FindHeld();
    const auto& [began, time] = m_Newest;
    if (!piece || piece->IsDraggedOutOfTray() || event.m_Finger != began.m_Finger || std::abs(piece->Hand().PickUpTime() - time) > TOGETHER)
        return false;
    const Vector2 way = event.m_Position - began.m_Position, other = piece->Hand().Way();
    return way.Length() > REST && other.Length() > REST && Vector2::Dot(way, other) < 0;
}

// Not while a finger holds something.
bool BuilderCameraTouchHandler::CanPinch() const { return Board::Current() && !IsTutorialStepActive() && !PieceInHand::FindHeld(); }

// With the nearest finger, unless two others are nearer each other: a thumb may only hold the tablet, or a palm rest on it.
void BuilderCameraTouchHandler::StartPinch(const TouchEvent& event)
{
    const auto onScreen = [this](const TouchEvent& finger)
    {
        const Vector3 point = m_Camera->ScreenToViewport({finger.m_Position.x, finger.m_Position.y, 0});
        return Vector2{point.x, point.y};
    };
    const auto distance = [&](const TouchEvent& first, const TouchEvent& second)
    { return Vector2::Distance(onScreen(first), onScreen(second)); };
    const auto toNew = [&](const auto& finger) { return distance(finger.second, event); };
    const auto nearest = std::ranges::min_element(m_Fingers, {}, toNew);
    const float limit =
        m_IsInPinchZoom ? distance(m_Fingers[m_Pinching.first], m_Fingers[m_Pinching.second]) : MAXIMUM_DISTANCE_BETWEEN_FINGERS;
    if (nearest == m_Fingers.end() || toNew(*nearest) > limit)
        return;
    m_IsInPinchZoom = true;
    m_Pinching = {nearest->first, event.m_Finger};
    m_OnPinchStarted(nearest->second, event);
}

void BuilderCameraTouchHandler::EndPinch()
{
    if (std::exchange(m_IsInPinchZoom, false))
        m_OnPinchEnded();
}

void BuilderCameraTouchHandler::OnTouchMoved(const TouchEvent& event)
{
    if (!m_Touched)
        return;
    if (IsPinchingPiece(event))
        return TouchManager::CancelAllTouches();
    if (const auto finger = m_Fingers.find(event.m_Finger); finger != m_Fingers.end())
        finger->second = event;
    if (m_IsInPinchZoom)
        return Board::Current()->DraggedGridObjectsCount() > 0 ? m_OnPinchEnded() : m_OnPinched(event);
    m_DragDirection = event.m_Delta.Length() > TOUCH_DIRECTION_THRESHOLD ? -event.m_Delta : Vector2();
    m_DragSpeedFactor = Vector2{std::abs(event.m_Delta.x) / float(Screen::Width()), std::abs(event.m_Delta.y) / Screen::HEIGHT} *
                        BASE_SPEED_PER_FULL_SCREEN / SixtiethsInFrame();
}

void BuilderCameraTouchHandler::OnTouchEnded(const TouchEvent& event)
{
    m_Fingers.erase(event.m_Finger);
    // Two others go on.
    if (m_IsInPinchZoom && event.m_Finger != m_Pinching.first && event.m_Finger != m_Pinching.second)
        return;
    EndPinch();
    m_Touched = false;
}

void BuilderCameraTouchHandler::OnFrame()
{
    if (PauseManager::IsPaused() || !m_OnDragged)
        return;
    if (m_Touched)
    {
        const bool isMoving = m_DragDirection != Vector2();
        m_OnDragged(m_DragDirection, isMoving ? m_DragSpeedFactor * SixtiethsInFrame() : Vector2());
        // Each move leads on for one frame.
        m_PrevDragDirection = std::exchange(m_DragDirection, {});
    }
    else if (m_DragSpeedFactor != Vector2())
    {
        const float loss = DECELERATION_SPEED * FrameTime();
        m_DragSpeedFactor = {std::max(m_DragSpeedFactor.x - loss, 0.0f), std::max(m_DragSpeedFactor.y - loss, 0.0f)};
        m_OnDragged(m_PrevDragDirection, m_DragSpeedFactor * SixtiethsInFrame());
    }
}
}
