/*
 * Turns touches, wheel and keys into calls to handlers on canvas objects. A hook in the touch
 * phase hands all input to the current system, the one switched on last. A finger goes through
 * Press, Move and Lift, with FindOver keeping track of what lies under it; keys act on the
 * selected object instead. The list of systems and whether keys are in use are shared by all
 * systems. Handlers may change the selection or switch systems at any call, so state is changed
 * before they are told and checked again afterwards.
 */
#include "engine/canvas/EventSystem.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(EventSystem, m_FirstSelected, m_PixelDragThreshold)

struct sEventSystems
{
    sEventSystems()
    {
        World::Current().At(ePhase::TOUCHES,
                            []
                            {
                                // Works on a copy, so the list may change while handlers run. The
                                // current system is asked for anew each time, since a handler may
                                // have switched it.
                                for (const sTouch& touch : std::vector(Input::Touches()))
                                    if (const Ref<EventSystem> current = EventSystem::Current())
                                        current->TakeTouch(touch);
                                if (const Ref<EventSystem> current = EventSystem::Current())
                                {
                                    current->TakeWheel();
                                    current->TakeKeys();
                                }
                            });
    }
    // In the order in which they were switched on.
    std::vector<Ref<EventSystem>> m_All;
    // Shared, so that a screen that opens goes on with the way of steering the player already
    // uses.
    bool m_AreKeysUsed = false;
};

namespace
{
PerRun<sEventSystems> s_Systems;

// False if either is empty, so callers need not check first.
bool IsOnOrBelow(const Ref<SceneObject>& object, const Ref<SceneObject>& ancestor)
{
    return object && ancestor && (object == ancestor || object->IsBelow(ancestor));
}

// Later cameras draw over earlier ones, and so do later canvases of one camera.
sCanvasHit FindHit(Vector2 screen)
{
    sCanvasHit uppermost;
    std::tuple<float, int, float> place;
    for (const Ref<Canvas>& canvas : FindAll<Canvas>())
    {
        if (!canvas->IsActiveAndEnabled())
            continue;
        const sCanvasHit hit = canvas->Touch(screen);
        if (!hit.m_Graphic)
            continue;
        const Ref<Camera> camera = canvas->WorldCamera();
        // Compared from left to right: camera depth, then canvas order, then nearness. The
        // distance is negated so that the nearer canvas wins: -5 beats -8. On a full tie the later
        // one found wins.
        const std::tuple at(camera->Depth(), canvas->Order(), -camera->WorldToScreen(canvas->Owner()->Position()).z);
        if (!uppermost.m_Graphic || at >= place)
        {
            uppermost = hit;
            place = at;
        }
    }
    return uppermost;
}
}

Ref<EventSystem> EventSystem::Current()
{
    const auto& all = s_Systems->m_All;
    return all.empty() ? nullptr : all.back();
}

bool EventSystem::AreKeysUsed() { return s_Systems->m_AreKeysUsed; }

void EventSystem::OnEnable()
{
    // Has to be read before this one is added, or it would be this one itself.
    const Ref<EventSystem> before = Current();
    s_Systems->m_All.push_back(this);
    // It will not hear when they are lifted.
    if (before)
        before->LetGo();
}

void EventSystem::OnDisable()
{
    // Goes first, so that handlers told below no longer find this one as the current system.
    std::erase(s_Systems->m_All, Ref<EventSystem>(this));
    LetGo();
    // Kept for SelectFirst, before the next line clears it.
    m_Left = m_Selected;
    SetSelected({});
}

void EventSystem::LetGo()
{
    // The list is emptied before anyone is told. A handler that switches this off then finds
    // nothing left to lift a second time.
    for (const auto& pointer : std::exchange(m_Pointers, {}))
        Lift(*pointer, true);
}

void EventSystem::SetSelected(Ref<SceneObject> object)
{
    if (object == m_Selected)
        return;
    // Changed before the handlers hear of it, so one that selects something else in OnDeselect is
    // not overruled.
    const Ref<SceneObject> before = std::exchange(m_Selected, object);
    TellHandlers<ISelectHandler>(before, [](ISelectHandler& handler) { handler.OnDeselect(); });
    // Unless somebody has already chosen something else.
    if (m_Selected == object)
        TellHandlers<ISelectHandler>(object, [](ISelectHandler& handler) { handler.OnSelect(); });
    // Asked again, because OnSelect may have moved the selection on. Fingers cause no following.
    if (m_Selected == object && object && AreKeysUsed())
        TellHandlers<IFollowHandler>(FindHandler<IFollowHandler>(object), [&](IFollowHandler& handler) { handler.OnFollow(object); });
}

// Fingers

void EventSystem::TakeTouch(const sTouch& touch)
{
    if (touch.m_IsWheel)
        return;
    if (touch.m_Phase == eTouchPhase::BEGAN)
    {
        const auto pointer = std::make_shared<sPointer>(sPointer{.m_Finger = touch.m_Finger,
                                                                 .m_Position = touch.m_Position,
                                                                 .m_PressPosition = touch.m_Position,
                                                                 .m_TapCount = touch.m_TapCount});
        // Listed before it is pressed, so that LetGo finds it if a handler switches this off.
        m_Pointers.push_back(pointer);
        Press(*pointer);
        return;
    }
    const auto isIt = [&](const auto& pointer) { return pointer->m_Finger == touch.m_Finger; };
    const auto found = std::find_if(m_Pointers.begin(), m_Pointers.end(), isIt);
    // One that came down before this was switched on is not its own.
    if (found == m_Pointers.end())
        return;
    // A pointer of its own keeps the finger's data alive when a handler in Move empties the list.
    const auto pointer = *found;
    Move(*pointer, touch.m_Position);
    // Counts on ENDED and CANCELED being the last phases. If nothing was erased, a handler in Move
    // has let go of all fingers and this one is already lifted.
    if (touch.m_Phase < eTouchPhase::ENDED || std::erase(m_Pointers, pointer) == 0)
        return;
    // What lay under a resting finger may have gone, or been locked.
    FindOver(*pointer);
    Lift(*pointer, touch.m_Phase == eTouchPhase::CANCELED);
}

void EventSystem::FindOver(sPointer& pointer)
{
    const sCanvasHit hit = FindHit(pointer.m_Position);
    const Ref<SceneObject> over = hit.m_Graphic ? hit.m_Graphic->Owner() : nullptr;
    // Keeps the old object under the finger, although the finger is now beside it.
    if (!IsOnOrBelow(over, pointer.m_Pressed) && HasGivenWay(pointer))
        return;
    if (over)
        pointer.m_World = hit.m_World;
    SetOver(pointer, over);
}

// A button may shrink under the finger. One that was pressed at its edge is meant all the same, as long as it can be touched.
bool EventSystem::HasGivenWay(const sPointer& pointer) const
{
    // Only for a finger that was still on the pressed object and has moved less than the
    // threshold: with 10 pixels, 9 will do and 10 will not. The first check also rules out an
    // empty m_Pressed.
    if (!IsOnOrBelow(pointer.m_Over, pointer.m_Pressed) || !pointer.m_Pressed->IsActive() ||
        Vector2::Distance(pointer.m_Position, pointer.m_PressPosition) >= float(m_PixelDragThreshold))
        return false;
    const Ref<Canvas> canvas = pointer.m_Pressed->GetAbove<Canvas>();
    const Ref<Camera> camera = canvas ? canvas->WorldCamera() : nullptr;
    if (!camera)
        return false;
    const auto corners = RectOf(pointer.m_Pressed)->WorldCorners();
    const Vector3 middle = camera->WorldToScreen((corners[0] + corners[2]) * 0.5f);
    // Touching its middle shows whether it can still be reached, or is covered or no longer takes
    // touches.
    const sCanvasHit hit = FindHit({middle.x, middle.y});
    return hit.m_Graphic && IsOnOrBelow(hit.m_Graphic->Owner(), pointer.m_Pressed);
}

// What holds the new one and held the old one hears nothing.
void EventSystem::SetOver(sPointer& pointer, Ref<SceneObject> over)
{
    const Ref<SceneObject> before = std::exchange(pointer.m_Over, over);
    if (before == over)
        return;
    // Climbs until an object also holds the new one. From button A to button B in one list, A
    // hears an exit and B an enter, but the list nothing. If the new one is empty, all up to the
    // root hear the exit.
    for (Ref<SceneObject> left = before; left && !IsOnOrBelow(over, left); left = left->Parent())
        TellHandlers<IPointerEnterHandler>(left, [&](IPointerEnterHandler& handler) { handler.OnPointerExit(pointer); });
    for (Ref<SceneObject> entered = over; entered && !IsOnOrBelow(before, entered); entered = entered->Parent())
        TellHandlers<IPointerEnterHandler>(entered, [&](IPointerEnterHandler& handler) { handler.OnPointerEnter(pointer); });
}

void EventSystem::Press(sPointer& pointer)
{
    FindOver(pointer);
    // The exchange stands first so that the flag is cleared at every press. The selection stays
    // only if fingers were already in use and the press lands on the selected object.
    if (std::exchange(s_Systems->m_AreKeysUsed, false) || FindHandler<ISelectHandler>(pointer.m_Over) != m_Selected)
        SetSelected({});
    pointer.m_Pressed = FindHandler<IPointerDownHandler>(pointer.m_Over);
    TellHandlers<IPointerDownHandler>(pointer.m_Pressed, [&](IPointerDownHandler& handler) { handler.OnPointerDown(pointer); });
    // OnPointerDown may have switched this off. LetGo has then lifted the finger, and it must not
    // begin anything more.
    if (!IsActiveAndEnabled())
        return;
    // Without this an object that only takes clicks would never match in Lift, which compares the
    // clicked object with the pressed one.
    if (!pointer.m_Pressed)
        pointer.m_Pressed = FindHandler<IPointerClickHandler>(pointer.m_Over);
    // Only a candidate so far; OnBeginDrag waits in Drag until the finger has gone far enough.
    pointer.m_Dragged = FindHandler<IDragHandler>(pointer.m_Over);
    TellHandlers<IDragHandler>(pointer.m_Dragged, [&](IDragHandler& handler) { handler.OnPrepareDrag(pointer); });
}

void EventSystem::Move(sPointer& pointer, Vector2 to)
{
    pointer.m_Delta = to - pointer.m_Position;
    if (pointer.m_Delta == Vector2())
        return;
    pointer.m_Position = to;
    FindOver(pointer);
    Drag(pointer);
}

void EventSystem::Drag(sPointer& pointer)
{
    if (!pointer.m_Dragged)
        return;
    if (!pointer.m_IsDragging)
    {
        if (Vector2::Distance(pointer.m_Position, pointer.m_PressPosition) < float(m_PixelDragThreshold))
            return;
        // Stays set until the finger is lifted, so coming back within the threshold does not stop
        // the drag.
        pointer.m_IsDragging = true;
        TellHandlers<IDragHandler>(pointer.m_Dragged, [&](IDragHandler& handler) { handler.OnBeginDrag(pointer); });
    }
    // A button in a list lets go of the finger that scrolls the list.
    if (pointer.m_Pressed != pointer.m_Dragged)
    {
        // An object that takes both press and drag does not get here. It keeps its press, and may
        // still be clicked at the end.
        TellHandlers<IPointerDownHandler>(pointer.m_Pressed, [&](IPointerDownHandler& handler) { handler.OnPointerUp(pointer); });
        pointer.m_Pressed = {};
        pointer.m_CanClick = false;
    }
    TellHandlers<IDragHandler>(pointer.m_Dragged, [&](IDragHandler& handler) { handler.OnDrag(pointer); });
}

void EventSystem::Lift(sPointer& pointer, bool isCanceled)
{
    // Handlers hear in a fixed order: up, click, end of the drag, exit. A click needs the finger
    // to end on the same handler it pressed.
    TellHandlers<IPointerDownHandler>(pointer.m_Pressed, [&](IPointerDownHandler& handler) { handler.OnPointerUp(pointer); });
    const Ref<SceneObject> clicked = FindHandler<IPointerClickHandler>(pointer.m_Over);
    if (!isCanceled && pointer.m_CanClick && clicked && clicked == pointer.m_Pressed)
        TellHandlers<IPointerClickHandler>(clicked, [&](IPointerClickHandler& handler) { handler.OnPointerClick(pointer); });
    if (pointer.m_IsDragging)
        TellHandlers<IDragHandler>(pointer.m_Dragged, [&](IDragHandler& handler) { handler.OnEndDrag(pointer); });
    pointer.m_IsDragging = false;
    SetOver(pointer, {});
}

// Wheel and keys

void EventSystem::TakeWheel()
{
    const float notches = Input::Wheel();
    if (notches == 0)
        return;
    if (const sCanvasHit hit = FindHit(Input::MousePosition()); hit.m_Graphic)
        TellHandlers<IScrollHandler>(FindHandler<IScrollHandler>(hit.m_Graphic->Owner()),
                                     [&](IScrollHandler& handler) { handler.OnScroll(notches); });
}

void EventSystem::TakeKeys()
{
    constexpr std::pair<eKey, eMove> ARROWS[] = {
        {eKey::LEFT, eMove::LEFT}, {eKey::RIGHT, eMove::RIGHT}, {eKey::UP, eMove::UP}, {eKey::DOWN, eMove::DOWN}};
    for (const auto& [key, direction] : ARROWS)
        if (IsStruck(key))
        {
            // Read before UseKeys, whose handlers may select something else. With nothing
            // selected, the key leads to SelectFirst below.
            const Ref<SceneObject> from = m_Selected;
            UseKeys();
            TellHandlers<IMoveHandler>(from, [&](IMoveHandler& handler) { handler.OnMove(direction); });
        }
    if (Input::IsKeyDown(eKey::CONFIRM))
    {
        const Ref<SceneObject> chosen = m_Selected;
        UseKeys();
        TellHandlers<ISubmitHandler>(chosen, [](ISubmitHandler& handler) { handler.OnSubmit(); });
    }
    // Also when a screen has just opened, or what was selected has gone.
    if (AreKeysUsed() && !(m_Selected && m_Selected->IsActive()) && Current() == this)
        SelectFirst();
}

// Held, it counts again after a while, and then faster.
bool EventSystem::IsStruck(eKey key)
{
    constexpr double PATIENCE = 0.5, INTERVAL = 0.1;
    const bool isDown = Input::IsKeyDown(key);
    if (!isDown && !(Input::IsKeyHeld(key) && GameTime() >= m_NextStrike))
        return false;
    // A key pressed at 10.0 counts at 10.0, 10.5, 10.6 and so on. The time is shared by all
    // arrows, so of two held ones only the earlier in ARROWS repeats.
    m_NextStrike = GameTime() + (isDown ? PATIENCE : INTERVAL);
    return true;
}

// What a finger has selected is to be seen now.
void EventSystem::UseKeys()
{
    // Emptied first, since SetSelected does nothing for an object that is already selected. This
    // way it hears OnSelect again, now with keys in use.
    if (!std::exchange(s_Systems->m_AreKeysUsed, true))
        SetSelected(std::exchange(m_Selected, {}));
}

// Where the player was before another screen lay above this one, else where the screen begins.
void EventSystem::SelectFirst()
{
    // Used once. If it is gone or inactive, FindFirst decides; if that gives nothing either, the
    // next TakeKeys tries again.
    const Ref<SceneObject> left = std::exchange(m_Left, {});
    SetSelected(left && left->IsActive() ? left : FindFirst());
}
}
