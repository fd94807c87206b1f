/*
 * Moves a long page behind a window and hides what lies outside it by handing the window's edges
 * to the shaders of the page. Both directions share one calculation: Along turns points into a
 * number that grows upwards or to the left, and window and page are compared as stretches of it.
 * Dragging and coasting both go through MoveWithDelta, which closes a gap at either end. OnFrame
 * watches the page's size and the view's position, and refreshes the clipping when one changes.
 */
#include "ui/widgets/lists/ScrollableView.h"

#include "engine/physics/Collider.h"
#include "engine/text/TextMesh.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/buttons/UIButton.h"

namespace game
{
ENGINE_FIELDS(ScrollableView, m_ScrollingObject, m_ButtonsToCancelOnMove, m_TouchPriority, m_IsVertical, m_IsClipBoxToScreen, m_ParentRoot,
              m_HandleMultiTouches, m_VerticalClipShader, m_HorizontalClipShader, m_VerticalTextClipShader, m_HoriontalTextClipShader)

namespace
{
// In units and seconds: the fastest coast, from 300 down at 400 a second, lasts 0.75 seconds.
constexpr float MAX_SPEED = 300, AUTO_MOVE_SPEED_TRIGGER = 50, DECELERATION = 400;
constexpr float MOVEMENT_TRIGGER = 10;
}

void ScrollableView::OnStart()
{
    m_Touch.RegisterTouchComponent(m_TouchPriority);
    m_Touch.GetTouchHandler().m_HandleMultipleTouch = m_HandleMultiTouches;
    m_BoxCollider = Get<BoxCollider>();
    if (!m_BoxCollider)
        return;
    // Kept before Refresh can clip the collider. SnapTopOrLeft comes last because it needs the
    // clipped window.
    m_Box = Bounds::Around(m_BoxCollider->Centre(), m_BoxCollider->Size());
    Refresh();
    SnapTopOrLeft();
}

void ScrollableView::OnDestroy()
{
    Super::OnDestroy();
    m_Touch.UnregisterTouchComponent();
}

// The window and the page

ScrollableView::sStretch ScrollableView::Window() const
{
    const Bounds bounds = m_BoxCollider->WorldBounds();
    // The beginning is the larger number. A window from x = -100 to 100 that scrolls sideways
    // begins at 100, its left edge, and ends at -100.
    return {std::max(Along(bounds.m_Min), Along(bounds.m_Max)), std::min(Along(bounds.m_Min), Along(bounds.m_Max))};
}

ScrollableView::sStretch ScrollableView::Page() const
{
    const Bounds bounds = m_ScrollingObject->Get<BoxCollider>()->WorldBounds();
    return {std::max(Along(bounds.m_Min), Along(bounds.m_Max)), std::min(Along(bounds.m_Min), Along(bounds.m_Max))};
}

void ScrollableView::Refresh()
{
    if (!m_BoxCollider)
        return;
    if (m_IsClipBoxToScreen)
        ClipBoxToScreen();
    UpdateClipingShader();
    m_LastPosition = Owner()->Position();
    m_LastPageSize = m_ScrollingObject->Get<BoxCollider>()->WorldBounds().Size();
}

void ScrollableView::ClipBoxToScreen()
{
    const Ref<Camera> camera = CameraManager::Instance()->GUICamera();
    const Vector3 reach{camera->HalfHeight() * camera->Aspect(), camera->HalfHeight(), INFINITY};
    // The screen's edges are moved into the box's own coordinates, and the cut starts from m_Box
    // each time, so a box that was clipped can grow again. With a half height of 320, a view at y
    // = 200 and a box from -250 to 250, the top becomes 120 and the bottom stays. The infinite
    // reach leaves the depth uncut.
    const Vector3 middle = Owner()->Position() - (m_ParentRoot ? m_ParentRoot->Position() : Vector3());
    Bounds box{Vector3::Max(m_Box.m_Min, -reach - middle), Vector3::Min(m_Box.m_Max, reach - middle)};
    // Nothing of it is in sight.
    box.m_Max = Vector3::Max(box.m_Min, box.m_Max);
    m_BoxCollider->SetCentre(box.Centre());
    m_BoxCollider->SetSize(box.Size());
}

void ScrollableView::UpdateClipingShader()
{
    const Bounds window = m_BoxCollider->WorldBounds();
    for (const Ref<Renderer>& renderer : m_ScrollingObject->GetAllBelow<Renderer>(true))
    {
        const Ref<Material> material = renderer->OwnMaterial();
        if (!material)
            continue;
        if (Cast<TextMesh>(renderer))
            material->SetShader(m_IsVertical ? m_VerticalTextClipShader : m_HoriontalTextClipShader);
        else
            material->SetShader(m_IsVertical ? m_VerticalClipShader : m_HorizontalClipShader);
        // For a page that scrolls sideways, these two carry the left and the right edge. They are
        // places in the world, so they must be set again when the view moves.
        material->SetNumber("_PositionTop", m_IsVertical ? window.m_Max.y : window.m_Min.x);
        material->SetNumber("_PositionBottom", m_IsVertical ? window.m_Min.y : window.m_Max.x);
    }
}

void ScrollableView::SnapTopOrLeft()
{
    if (m_BoxCollider)
        PlacePage(Window().m_Begin - Page().m_Begin);
}

void ScrollableView::SnapBottomOrRight()
{
    if (m_BoxCollider)
        PlacePage(Window().m_End - Page().m_End);
}

// At an end of its way. Across it, the page stands where the view does.
void ScrollableView::PlacePage(float way)
{
    m_IsAutoMoving = false;
    const Vector3 page = m_ScrollingObject->Position(), view = Owner()->Position();
    // Along is -x for a sideways page, hence the minus. With the window's left edge at x = -100
    // and the page's at -60, the way is 100 - 60 = 40 and the page goes 40 to the left.
    m_ScrollingObject->SetPosition(m_IsVertical ? Vector3{view.x, page.y + way, page.z} : Vector3{page.x - way, view.y, page.z});
}

void ScrollableView::MoveWithDelta(float delta)
{
    m_ScrollingObject->SetPosition(m_ScrollingObject->Position() + (m_IsVertical ? Vector3{0, delta, 0} : Vector3{-delta, 0, 0}));
    // A page that begins below the window's top, or right of its left edge, leaves a gap there.
    // Snapping also ends the coasting.
    if (Page().m_Begin < Window().m_Begin)
        SnapTopOrLeft();
    else if (Page().m_End > Window().m_End)
        SnapBottomOrRight();
    NotifyObservers(eTouchPhase::MOVED);
}

// Under the finger, and after it

float ScrollableView::FingerPlace(const TouchEvent& event) const
{
    return Along(CameraManager::Instance()->GUICamera()->ScreenToWorld({event.m_Position.x, event.m_Position.y, 0}));
}

bool ScrollableView::OnTouchBegan(const TouchEvent& event)
{
    m_LastTouchPlace = FingerPlace(event);
    m_IsAutoMoving = false;
    m_IsDragging = false;
    // Otherwise a tap would set the page coasting again with the speed of the last drag.
    m_DragSpeed = 0;
    NotifyObservers(eTouchPhase::BEGAN);
    return m_BoxCollider && Page().m_Begin - Page().m_End > Window().m_Begin - Window().m_End;
}

void ScrollableView::OnTouchMoved(const TouchEvent& event)
{
    const float place = FingerPlace(event), delta = place - m_LastTouchPlace;
    // Until the drag begins, the starting place is kept, so small steps add up. The move that
    // passes the trigger only cancels the buttons and sets place and time anew: with the finger at
    // 0, 6, 12 and 15, the page first moves at 15, by 3.
    if (!m_IsDragging && std::abs(delta) <= MOVEMENT_TRIGGER)
        return;
    const float time = float(GameTime() - std::exchange(m_LastTouchTime, GameTime()));
    m_LastTouchPlace = place;
    if (std::exchange(m_IsDragging, true))
    {
        // Two events at the same game time give no speed, so the one before stays.
        if (time > 0)
            m_DragSpeed = std::clamp(delta / time, -MAX_SPEED, MAX_SPEED);
        return MoveWithDelta(delta);
    }
    for (const Ref<UIButton>& button : m_ButtonsToCancelOnMove)
        if (button && button->IsEnabled())
            button->CancelButton();
}

void ScrollableView::OnTouchEnded(const TouchEvent&)
{
    m_IsAutoMoving = std::abs(m_DragSpeed) > AUTO_MOVE_SPEED_TRIGGER;
    m_IsDragging = false;
    NotifyObservers(eTouchPhase::ENDED);
}

void ScrollableView::OnFrame()
{
    if (!m_BoxCollider)
        return;
    if (m_IsAutoMoving)
    {
        const float slower = std::abs(m_DragSpeed) - DECELERATION * FrameTime();
        // Set before the page moves, because MoveWithDelta may clear m_IsAutoMoving at an end. At
        // a speed of 300, a frame of 0.1 seconds leaves 260 and moves the page by 26.
        m_IsAutoMoving = slower > 0;
        m_DragSpeed = std::copysign(std::max(slower, 0.0f), m_DragSpeed);
        if (m_IsAutoMoving)
            MoveWithDelta(FrameTime() * m_DragSpeed);
    }
    // Remembered here, since Refresh overwrites m_LastPageSize. The move by 0 then checks the ends
    // against the new size, and tells the observers too.
    const bool hasNewSize = m_ScrollingObject->Get<BoxCollider>()->WorldBounds().Size() != m_LastPageSize;
    if (hasNewSize || Owner()->Position() != m_LastPosition)
        Refresh();
    if (hasNewSize)
        MoveWithDelta(0);
}
}
