/*
 * Moves a content rectangle behind a viewport, by finger, wheel, scroll bar or call. Places are
 * measured anew in the viewport's space each time, so the content's own transform is the record of
 * where it stands. While a finger drags, OnDrag moves the content and OnLateFrame only measures
 * its speed; afterwards Glide uses up that speed, or brings the content back by what Beyond
 * returns. OnLateFrame ends in TellPosition, which passes the result on to the bars and listeners.
 */
#include "engine/canvas/ScrollView.h"

#include "engine/base/Numbers.h"
#include "engine/canvas/Canvas.h"

namespace engine
{
ENGINE_FIELDS(ScrollView, m_Content, m_Viewport, m_IsHorizontal, m_IsVertical, m_Edge, m_Elasticity, m_Deceleration, m_HorizontalBar,
              m_VerticalBar)

namespace
{
constexpr eAxis AXES[] = {eAxis::HORIZONTAL, eAxis::VERTICAL};
// Slower than this it stands.
constexpr float SLOWEST = 1;
// In units per second; it glides half as many.
constexpr float PUSH_PER_NOTCH = 200;

// Pulled further and further, it follows less and less, and never beyond the length of the view.
float Stretch(float beyond, float view) { return (1 - 1 / (std::abs(beyond) * 0.55f / view + 1)) * view * (beyond < 0 ? -1.0f : 1.0f); }
}

void ScrollView::SetDirections(bool isHorizontal, bool isVertical)
{
    m_IsHorizontal = isHorizontal;
    m_IsVertical = isVertical;
}

void ScrollView::SetScrollBars(Ref<ScrollBar> horizontal, Ref<ScrollBar> vertical)
{
    // Listeners have to leave the old bars before these are replaced. Going through OnDisable also
    // ends a drag and stops the movement.
    const bool isOn = IsActiveAndEnabled();
    if (isOn)
        OnDisable();
    m_HorizontalBar = horizontal;
    m_VerticalBar = vertical;
    if (isOn)
        OnEnable();
}

void ScrollView::OnEnable()
{
    if (m_HorizontalBar)
        m_HorizontalBar->ValueChanged.AddOnce(this, &ScrollView::OnHorizontalBar);
    if (m_VerticalBar)
        m_VerticalBar->ValueChanged.AddOnce(this, &ScrollView::OnVerticalBar);
}

void ScrollView::OnDisable()
{
    if (m_HorizontalBar)
        m_HorizontalBar->ValueChanged.Remove(this, &ScrollView::OnHorizontalBar);
    if (m_VerticalBar)
        m_VerticalBar->ValueChanged.Remove(this, &ScrollView::OnVerticalBar);
    m_IsDragging = false;
    m_Velocity = {};
}

// Places

Rect ScrollView::ContentRect() const
{
    const auto corners = m_Content->WorldCorners();
    const Vector3 low = Viewport()->Owner()->ToLocal(corners[0]), high = Viewport()->Owner()->ToLocal(corners[2]);
    return Rect::Between({low.x, low.y}, {high.x, high.y});
}

float ScrollView::Normalized(eAxis axis) const
{
    if (!m_Content)
        return 0;
    const Rect content = ContentRect(), view = Viewport()->GetRect();
    const float hidden = Part(content.Size() - view.Size(), axis), before = Part(view.Min() - content.Min(), axis);
    // Content of 300 in a view of 100 hides 200; if it begins 50 before the view, this gives 0.25.
    // Content that fits has nothing to divide by and gives only 0 or 1.
    return hidden > 0 ? before / hidden : before > 0 ? 1 : 0;
}

void ScrollView::SetNormalized(eAxis axis, float position)
{
    if (!m_Content)
        return;
    const Rect content = ContentRect(), view = Viewport()->GetRect();
    const float hidden = Part(content.Size() - view.Size(), axis);
    Vector2 move;
    // With 200 hidden and 50 of it before the view, position 0.75 gives 50 - 150 = -100, so the
    // content moves 100 left or down.
    Part(move, axis) = Part(view.Min() - content.Min(), axis) - position * hidden;
    // Asking for the place it already has must not stop a glide.
    if (std::abs(Part(move, axis)) < 0.01f)
        return;
    MoveContent(move);
    Part(m_Velocity, axis) = 0;
    TellPosition();
}

float ScrollView::Beyond(eAxis axis) const
{
    if (m_Edge == eScrollEdge::FREE)
        return 0;
    const Rect content = ContentRect(), view = Viewport()->GetRect();
    // The sign is the direction to move. In a view from 0 to 100, content from 20 to 320 gives low
    // = -20 and has to go back by 20; content from -250 to 50 gives high = 50.
    const float low = Part(view.Min() - content.Min(), axis), high = Part(view.Max() - content.Max(), axis);
    // What is smaller than the view lies where reading begins: at the left, or at the top.
    if (Part(content.Size() - view.Size(), axis) < 0)
        return axis == eAxis::HORIZONTAL ? low : high;
    return low < 0 ? low : high > 0 ? high : 0;
}

void ScrollView::MoveContent(Vector2 by)
{
    const Ref<SceneObject> viewport = Viewport()->Owner();
    // The move is in the viewport's units, so it is added in that space, whatever parent or scale
    // the content has.
    const Vector3 from = viewport->ToLocal(m_Content->Owner()->Position());
    m_Content->Owner()->SetPosition(viewport->ToWorld(from + Vector3{by.x, by.y, 0}));
}

// Fingers

void ScrollView::OnPrepareDrag(sPointer&) { m_Velocity = {}; }

void ScrollView::OnBeginDrag(sPointer& pointer)
{
    // A second finger can't take over a drag that is under way.
    if (!m_Content || m_IsDragging)
        return;
    m_IsDragging = true;
    m_Finger = pointer.m_Finger;
    m_Grip = Canvas::ToLocal(Viewport(), pointer.m_Position);
    m_Start = m_Last = ContentRect().Min();
}

void ScrollView::OnDrag(sPointer& pointer)
{
    if (!m_IsDragging || pointer.m_Finger != m_Finger || !m_Content)
        return;
    // Reckoned from the start of the drag, not from the last event, so the resistance below
    // doesn't add up from one event to the next.
    const Vector2 wanted = m_Start + Canvas::ToLocal(Viewport(), pointer.m_Position) - m_Grip;
    Vector2 move = wanted - ContentRect().Min();
    for (const eAxis axis : AXES)
        if (!Scrolls(axis))
            Part(move, axis) = 0;
    // The content first goes all the way, because Beyond measures where it really is. What is too
    // much is taken back afterwards.
    MoveContent(move);
    Vector2 back;
    for (const eAxis axis : AXES)
        if (const float beyond = Beyond(axis); Scrolls(axis) && beyond != 0)
            Part(back, axis) =
                m_Edge == eScrollEdge::CLAMPED ? beyond : beyond - Stretch(beyond, std::max(Part(Viewport()->Size(), axis), 1.0f));
    // CLAMPED takes back everything. ELASTIC leaves what Stretch allows: pulled 100 beyond a view
    // of 200, about 43 remains and 57 is taken back.
    MoveContent(back);
}

void ScrollView::OnEndDrag(sPointer& pointer) { m_IsDragging &= pointer.m_Finger != m_Finger; }

// Up shows what is above, or on the left.
void ScrollView::OnScroll(float notches)
{
    const float push = notches * PUSH_PER_NOTCH;
    // Where both directions scroll, the wheel moves only the vertical one. Notches add to the
    // speed, so quick turning goes faster.
    if (m_IsVertical)
        m_Velocity.y -= push;
    else if (m_IsHorizontal)
        m_Velocity.x += push;
}

// Movement

void ScrollView::OnLateFrame()
{
    if (!m_Content)
        return;
    if (m_IsDragging)
    {
        // The speed at which it will go on, without the jumps of single frames.
        const Vector2 at = ContentRect().Min();
        // At 0.02 seconds a frame, a fifth of the difference is taken over each time. A finger
        // that rests before it lifts thus lets the speed die down.
        m_Velocity = Lerp(m_Velocity, (at - m_Last) / FrameTime(), FrameTime() * 10);
        m_Last = at;
    }
    else
        for (const eAxis axis : AXES)
            if (Scrolls(axis))
                Glide(axis);
    TellPosition();
}

void ScrollView::Glide(eAxis axis)
{
    float& velocity = Part(m_Velocity, axis);
    const float beyond = Beyond(axis);
    Vector2 move;
    if (beyond != 0 && m_Edge == eScrollEdge::ELASTIC)
    {
        // The distance is measured anew each frame, so the spring starts from 0 every time; only
        // the velocity carries over, including that of the finger.
        Part(move, axis) = SmoothDamp(0, beyond, velocity, m_Elasticity, FrameTime());
        if (std::abs(beyond - Part(move, axis)) < 0.1f)
        {
            Part(move, axis) = beyond;
            velocity = 0;
        }
    }
    else
    {
        // The power of the frame time makes the slowing independent of the frame rate: with 0.135,
        // a speed of 200 is 27 after a second.
        velocity *= std::pow(m_Deceleration, FrameTime());
        if (std::abs(velocity) < SLOWEST)
            velocity = 0;
        // Here beyond is nonzero only when CLAMPED, and then the whole way back is made in one
        // frame.
        Part(move, axis) = beyond + velocity * FrameTime();
    }
    if (Part(move, axis) != 0)
        MoveContent(move);
}

void ScrollView::TellPosition()
{
    const Rect content = ContentRect(), view = Viewport()->GetRect();
    const auto show = [&](Ref<ScrollBar> bar, eAxis axis)
    {
        if (!bar)
            return;
        const float length = Part(content.Size(), axis);
        bar->SetSize(length > 0 ? Part(view.Size(), axis) / length : 1);
        // A raised ValueChanged would lead back into SetNormalized from here.
        bar->SetValueSilently(Normalized(axis));
    };
    show(m_HorizontalBar, eAxis::HORIZONTAL);
    show(m_VerticalBar, eAxis::VERTICAL);
    const Vector2 position = NormalizedPosition();
    // NAN differs from everything, so the first position always gets in; it is stored without
    // telling the listeners.
    if (position.x != m_Told.x || position.y != m_Told.y)
    {
        const bool isFirst = std::isnan(std::exchange(m_Told, position).x);
        if (!isFirst)
            ValueChanged.Raise(position);
    }
}
}
