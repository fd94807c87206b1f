/*
 * Turns touches into camera movement and zoom. It keeps listening while other states run, since
 * the first touch is what asks FollowState to give way, and a pinch must also work when zoomed
 * out. One finger pans by shifting both camera targets; when the last finger lifts, UpdateState
 * lets the movement run out. Two fingers switch the context to another state.
 */
#include "game/freedrive/DragState.h"

#include "core/state/Context.h"
#include "game/catalogue/GameEvents.h"
#include "game/freedrive/Camera3DManager.h"

namespace game
{
ENGINE_FIELDS(DragState, m_CameraBoundaries)

void DragState::OnCreate()
{
    Super::OnCreate();
    m_TouchableComponent.RegisterTouchComponent(eTouchPriority::LOW);
    m_TouchableComponent.GetTouchHandler().m_HandleMultipleTouch = true;
}

void DragState::OnDestroy()
{
    m_TouchableComponent.UnregisterTouchComponent();
    Super::OnDestroy();
}

bool DragState::IsZoomedOut() const
{
    const Ref<State> current = CurrentContext()->CurrentState();
    return current && current->StateId() == "ZOOM_OUT_STATE";
}

// Of the first two that are down, whichever these are.
float DragState::FingerDistance() const
{
    // Needs at least two fingers, which both callers make sure of. Viewport units make the pinch
    // threshold independent of the screen's resolution.
    const auto viewport = [](Vector2 screen)
    { return Camera3DManager::Instance()->GetCamera()->ScreenToViewport({screen.x, screen.y, 0}); };
    return Vector3::Distance(viewport(m_Fingers.begin()->second), viewport(std::next(m_Fingers.begin())->second));
}

bool DragState::OnTouchBegan(const TouchEvent& event)
{
    m_Fingers[event.m_Finger] = event.m_Position;
    if (m_Fingers.size() == 2)
        m_FingerInitialViewportDistance = FingerDistance();
    m_OnDragBegin.Raise();
    // The first pan starts from here, so the camera doesn't jump from where an earlier finger was.
    m_ScreenLastPosition = event.m_Position;
    return true;
}

void DragState::OnTouchMoved(const TouchEvent& event)
{
    m_Fingers[event.m_Finger] = event.m_Position;
    if (m_Fingers.size() > 1 && (IsRunning() || IsZoomedOut()))
        Pinch();
    else if (m_Fingers.size() == 1 && IsRunning())
        Pan(event.m_Position);
}

void DragState::OnTouchEnded(const TouchEvent& event)
{
    m_Fingers.erase(event.m_Finger);
    // The finger that stays goes on from where it is.
    if (!m_Fingers.empty())
        m_ScreenLastPosition = m_Fingers.begin()->second;
    // Pan leaves the length of its last step; divided by the time between the last two steps it
    // becomes a speed. A step of 2 units in 0.02 seconds gives 100 a second.
    if (m_CurrentTime > m_LastTime)
        m_VelocityMagnitude /= float(m_CurrentTime - m_LastTime);
    // Counts for one pan only.
    m_LastTime = m_CurrentTime;
}

void DragState::Pinch()
{
    const float distance = FingerDistance(), change = distance - m_FingerInitialViewportDistance;
    if (std::abs(change) <= MIN_PINCH_DISTANCE)
        return;
    // The next change counts from here. Fingers that go from 0.40 to 0.34 zoom out, and must then
    // move by more than 0.05 from 0.34 to count again.
    m_FingerInitialViewportDistance = distance;
    const bool isZoomingOut = change < 0;
    GameEvents::Fire(isZoomingOut ? GameEvent::OnZoomOut : GameEvent::OnZoomIn, Ref<DragState>(this));
    CurrentContext()->SetCurrentState(isZoomingOut ? "ZOOM_OUT_STATE" : "FOLLOW_STATE");
}

void DragState::Pan(Vector2 screenPosition)
{
    const auto ground = [](Vector2 point) { return Camera3DManager::Instance()->GetWorldPositionFromScreen(point, GROUND_HEIGHT); };
    // Old place minus new: if the finger goes from 30 to 35 on the ground, the camera goes back by
    // 5 and the same ground stays under the finger.
    const Vector3 way = ground(std::exchange(m_ScreenLastPosition, screenPosition)) - ground(screenPosition);
    MoveBy(way);
    m_VelocityDirection = way.Normalized();
    m_VelocityMagnitude = way.Length();
    m_LastTime = std::exchange(m_CurrentTime, GameTime());
}

void DragState::UpdateState()
{
    if (!m_Fingers.empty())
        return;
    MoveBy(m_VelocityDirection * (m_VelocityMagnitude * FrameTime()));
    // Loses 200 a second for each second, so a glide at 100 ends after half a second. The lower
    // limit keeps it from turning back.
    m_VelocityMagnitude = std::clamp(m_VelocityMagnitude - DECELRATION_RATE * FrameTime(), 0.0f, MAX_VELOCITY);
}

void DragState::MoveBy(Vector3 way)
{
    const Ref<Camera3DManager> manager = Camera3DManager::Instance();
    const Bounds limits = m_CameraBoundaries->WorldBounds();
    const Vector3 target = manager->CameraPositionTarget() + way;
    // A step that would cross an edge is dropped on that axis alone, so the camera slides along
    // it. With a limit of 100, a step of 5 from 98 is left out while the other axis still moves.
    if (target.x < limits.m_Min.x || target.x > limits.m_Max.x)
        way.x = 0;
    if (target.z < limits.m_Min.z || target.z > limits.m_Max.z)
        way.z = 0;
    // Both targets shift by the same way, which keeps the angle of the view.
    manager->SetCameraPositionTarget(manager->CameraPositionTarget() + way);
    manager->SetCameraLookAtTarget(manager->CameraLookAtTarget() + way);
}
}
