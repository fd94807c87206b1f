/*
 * Leads the fingers of each frame to the handlers registered for the objects under them. A new
 * finger is looked up through the cameras, and the handlers it hits are asked in sorted order;
 * whoever claims it joins the active ones, and Dispatch brings them its moves and its end.
 * Receivers may remove or destroy others during any call, so handlers are looked up and checked
 * again before each use. Claims of removed handlers are dropped before and after a frame's
 * touches, not in between.
 */
#include "core/touch/TouchManager.h"

#include "core/extensions/ListExtensions.h"
#include "core/log/Depembo.h"
#include "engine/base/Rect.h"
#include "engine/physics/Physics.h"
#include "engine/render/Screen.h"

namespace game
{
ENGINE_FIELDS(TouchManager, m_Cameras)

namespace
{
constexpr std::size_t MAX_TOUCHES_COUNT = 5;

// The line of sight of a camera whose picture fills the screen, though it is drawn into a texture.
Ray ScreenFillingRay(const Camera& camera, Vector2 position)
{
    const float aspect = float(Screen::Width()) / Screen::HEIGHT;
    const float x = position.x / float(Screen::Width()) - 0.5f, y = position.y / Screen::HEIGHT - 0.5f;
    // The position now runs from -0.5 to 0.5 around the middle of the picture. With a half height
    // of 5, the top edge comes to 0.5 * 10 = 5.
    const Vector3 local = Vector3{x * aspect, y, 0} * (2 * camera.HalfHeight());
    return {camera.Owner()->ToWorld(local), camera.Owner()->Forward()};
}
}

void TouchManager::Initialize()
{
    SingletonComponent::Initialize();
    // The main camera steps in only when the field names none.
    if (m_Cameras.empty())
        AddCamera(Camera::Main());
    // The world keeps this function, so it holds a reference that it can check instead of a bare
    // pointer to the manager.
    World::Current().At(ePhase::TOUCHES,
                        [self = Ref(this)]
                        {
                            if (!self || !self->IsActiveAndEnabled())
                                return;
                            self->NoteSecondTaps();
                            if (IsHandlingTouches())
                                self->UpdateTouchInput();
                        });
}

void TouchManager::Hold(std::string_view reason, Ref<const Object> holder)
{
    const Ref<TouchManager> manager = Instance();
    if (!manager)
        return;
    // Read before the hold is added; afterwards the answer would be false in any case.
    const bool isFirst = IsHandlingTouches();
    manager->m_Holds.Hold(reason, holder);
    if (isFirst)
        CancelAllTouches();
}

void TouchManager::Release(std::string_view reason)
{
    if (const Ref<TouchManager> manager = Instance())
        manager->m_Holds.Release(reason);
}

void TouchManager::SetHandlingTouches(bool isHandling)
{
    constexpr std::string_view REASON = "switched off";
    // The same reason is used both ways, so that switching on releases just this hold and leaves
    // those of others.
    isHandling ? Release(REASON) : Hold(REASON, Instance());
}

void TouchManager::CancelAllTouches()
{
    if (IsInstanceNull())
        return;
    // Walks a copy, since the code of receivers runs in between.
    for (const Ref<TouchHandler>& handler : std::vector(Instance()->m_ActiveTouchHandlers))
        if (handler)
            handler->CancelAllTouches();
}

// Who may be touched

void TouchManager::AddTouchHandler(Ref<TouchHandler> handler)
{
    const Ref<SceneObject> owner = handler->Owner();
    Ref<TouchHandler>& registered = m_SceneObjectTouchHandlerMap[owner];
    // An entry whose handler is gone, or has lost its object, may be replaced. A living one
    // refuses the newcomer, even if that is the same handler again.
    if (registered && registered->Owner())
        return Depembo::LogWarning(DEPEMBO_TAG,
                                   "Didn't add touch handler on sceneobject " + owner->Name() + " since it was already registered!");
    registered = handler;
    // One that comes back in the same frame hears how its fingers end.
    std::erase_if(m_TouchesToRemove, [&](const auto& claim) { return claim.first == handler; });
}

void TouchManager::RemoveTouchHandler(Ref<TouchHandler> handler)
{
    // One that was refused leaves the other alone.
    std::erase_if(m_SceneObjectTouchHandlerMap, [&](const auto& entry) { return !entry.second || entry.second == handler; });
    // The handler stays among the active ones for now, so Dispatch still finds it until
    // ForgetIdleHandlers drops these claims.
    if (handler)
        for (const auto& [finger, event] : handler->m_claimedTouches)
            m_TouchesToRemove.emplace_back(handler, finger);
    // Left in that list, it would keep the list from being empty and so shut out all others.
    RemoveFromAllowableTouches(handler);
}

void TouchManager::AddToAllowableTouches(Ref<TouchHandler> handler) { AddIfNewAndValid(m_AllowedTouchHandlers, handler); }
void TouchManager::AddCamera(Ref<Camera> camera) { AddIfNewAndValid(m_Cameras, camera); }

Ref<TouchHandler> TouchManager::FindHandler(Ref<SceneObject> object) const
{
    const auto found = m_SceneObjectTouchHandlerMap.find(object);
    return found == m_SceneObjectTouchHandlerMap.end() ? nullptr : found->second;
}

// What lies under a finger

bool TouchManager::IsSeen(Vector2 position) const
{
    // One camera whose part of the screen contains the position is enough.
    return std::ranges::any_of(m_Cameras,
                               [&](const Ref<Camera>& camera)
                               {
                                   if (!camera)
                                       return false;
                                   const sPixelRect part = camera->PixelRect();
                                   return Rect{float(part.m_X), float(part.m_Y), float(part.m_Width), float(part.m_Height)}.Contains(
                                       position);
                               });
}

std::vector<sTouchHit> TouchManager::FindHits(Vector2 position) const
{
    std::vector<sTouchHit> hits;
    for (const Ref<Camera>& camera : m_Cameras)
        if (camera && camera->Owner()->IsActive())
            AddHits(*camera, position, hits);
    // Distance counts only between equal priorities: a hit of priority 1 at distance 9 comes
    // before one of priority 2 at distance 1.
    std::ranges::sort(hits, {}, [](const sTouchHit& hit) { return std::pair(hit.m_TouchPriority, hit.m_Distance); });
    return hits;
}

void TouchManager::AddHits(const Camera& camera, Vector2 position, std::vector<sTouchHit>& hits) const
{
    const auto add = [&](const Component& collider, float distance)
    {
        // A collider whose object has no handler is left out, and so keeps no finger from what
        // lies behind it.
        if (const Ref<TouchHandler> handler = FindHandler(collider.Owner()))
            hits.push_back({collider.Owner(), handler->m_Priority, distance});
    };
    // For a camera that draws into a texture, only an orthographic one gives hits, by a ray that
    // takes its picture to fill the screen.
    if (camera.Target())
    {
        if (camera.IsOrthographic())
            for (const sRayHit& hit : Physics::RayCastAll(ScreenFillingRay(camera, position)))
                add(*hit.m_Collider, hit.m_Distance);
        return;
    }
    const Vector3 onScreen{position.x, position.y, 0};
    for (const sRayHit& hit : Physics::RayCastAll(camera.ScreenRay(onScreen), INFINITY, camera.Mask()))
        add(*hit.m_Collider, hit.m_Distance);
    const Vector3 point = camera.ScreenToWorld(onScreen);
    // A flat collider is found by a point and has no distance along a ray, so the difference in z
    // stands in. With the camera at -10 and the object at 0 it is 10.
    for (const Ref<Collider2D>& flat : Physics::FlatAt({point.x, point.y}, camera.Mask()))
        add(*flat, flat->Owner()->Position().z - camera.Owner()->Position().z);
}

bool TouchManager::IsFingerOver(int fingerId, Ref<SceneObject> object)
{
    // Goes by the remembered hits and doesn't search anew. A finger without any gets an empty
    // list, and so false.
    return std::ranges::any_of(GetRaycastHitsList(fingerId), [&](const sTouchHit& hit) { return hit.m_ColliderTransform == object; });
}

bool TouchManager::IsAt(Vector2 position, Ref<SceneObject> object) const
{
    return std::ranges::any_of(FindHits(position), [&](const sTouchHit& hit) { return hit.m_ColliderTransform == object; });
}

// Second taps

void TouchManager::ExpectSecondTap(Ref<SceneObject> key, Vector2 position)
{
    m_PressedKey = key;
    m_PressedAt = position;
    m_SecondTap.Expect();
}

bool TouchManager::IsSecondTap(Vector2 position) const
{
    // TAP_SLIP is 30, so the second tap may lie up to 60 pixels from the first.
    return m_SecondTap.IsExpected() && Vector2::Distance(m_PressedAt, position) <= 2 * TouchHandler::TAP_SLIP;
}

// Also while touches rest.
void TouchManager::NoteSecondTaps()
{
    // Each begin or end that belongs to a second tap starts the 0.4 seconds again. If the first
    // was expected at 0, a begin at 0.3 moves the limit to 0.7, and its end at 0.6 is still
    // noticed.
    for (const TouchEvent& touch : Input::Touches())
        if ((touch.m_Phase == eTouchPhase::BEGAN || touch.m_Phase == eTouchPhase::ENDED) && IsSecondTap(touch.m_Position))
            m_SecondTap.Notice();
}

// The fingers of a frame

void TouchManager::UpdateTouchInput()
{
    // Some have gone since the last frame's touches.
    ForgetIdleHandlers();
    const std::vector<TouchEvent> touches = Input::Touches();
    // Those that move come first. After a long frame one finger of a pinch may be lifted as the other is first seen to move, and only then
    // it is known what they meant.
    for (const bool isMoving : {true, false})
        for (std::size_t i = 0; IsHandlingTouches() && i < std::min(touches.size(), MAX_TOUCHES_COUNT); ++i)
        {
            TouchEvent event = touches[i];
            if ((event.m_Phase == eTouchPhase::MOVED) != isMoving)
                continue;
            // A finger that begins where no camera looks is offered to nobody, and OnTouchBegan
            // isn't raised for it.
            if (event.m_Phase == eTouchPhase::BEGAN && !IsSeen(event.m_Position))
                event.m_Phase = eTouchPhase::CANCELED;
            Handle(event);
        }
    // A press that opens another screen switches the touches off, and only then claims its finger. Nobody would tell it of the end.
    if (!IsHandlingTouches())
        CancelAllTouches();
    // Handlers that were removed during these touches lose their fingers now, and those left with
    // none are no longer active.
    ForgetIdleHandlers();
}

void TouchManager::Handle(const TouchEvent& event)
{
    switch (event.m_Phase)
    {
    case eTouchPhase::BEGAN:
        // Listeners hear of a new finger before any handler is asked, also when nobody claims it.
        OnTouchBegan.RaiseGuarded("OnTouchBegan", event);
        CancelLostFinger(event);
        return Offer(event);
    case eTouchPhase::MOVED:
        OnTouchMoved.RaiseGuarded("OnTouchMoved", event);
        break;
    case eTouchPhase::ENDED:
        OnTouchEnded.RaiseGuarded("OnTouchEnded", event);
        break;
    case eTouchPhase::STATIONARY:
        return;
    // Raises no event; only those that hold the finger are told.
    case eTouchPhase::CANCELED:
        break;
    }
    Dispatch(event);
}

// While this component was disabled, a finger may have been lifted. Whoever still holds it would refuse it now.
void TouchManager::CancelLostFinger(TouchEvent event)
{
    // By this phase EndTouch calls FingerCancel and not FingerEnd.
    event.m_Phase = eTouchPhase::CANCELED;
    Dispatch(event);
}

// Any of these calls may register, remove or destroy anybody.
void TouchManager::Offer(const TouchEvent& event)
{
    // Remembered before anybody is asked, so that IsFingerOver already answers for this finger in
    // FingerBegin. The loop walks its own copy.
    const std::vector<sTouchHit> hits = m_PreviousTouchHits[event.m_Finger] = FindHits(event.m_Position);
    // One that is gone would keep all others from being touched.
    std::erase(m_AllowedTouchHandlers, nullptr);
    // While the pressed key still lies where it was tapped, a second tap is offered like any
    // other.
    if (IsSecondTap(event.m_Position) && !IsAt(m_PressedAt, m_PressedKey))
        return;
    for (const sTouchHit& hit : hits)
    {
        // Looked up anew for each hit, since a receiver asked before may have removed this one.
        const Ref<TouchHandler> handler = FindHandler(hit.m_ColliderTransform);
        const bool isAllowed =
            m_AllowedTouchHandlers.empty() || std::ranges::find(m_AllowedTouchHandlers, handler) != m_AllowedTouchHandlers.end();
        if (!hit.m_ColliderTransform || !handler || !handler->Owner() || !isAllowed || handler->m_claimedTouches.contains(event.m_Finger))
            continue;
        bool isClaimed = false;
        Guarded(&*handler, "FingerBegin", [&] { isClaimed = handler->TouchBegan(event); });
        // A FingerBegin that throws leaves isClaimed false, and a handler may be gone after its
        // own call.
        if (!isClaimed || !handler)
            continue;
        // Keeps the event of the begin, from which BeginOf and HasOnlySlipped measure later.
        handler->m_claimedTouches[event.m_Finger] = event;
        // It may have been removed and registered again since it held this finger before.
        std::erase(m_TouchesToRemove, std::pair(handler, event.m_Finger));
        AddIfNewAndValid(m_ActiveTouchHandlers, handler);
        // One that doesn't swallow lets the loop go on, so several handlers can hold the same
        // finger.
        if (handler->m_swallowsTouches)
            return;
    }
}

// The one that claimed last comes first.
void TouchManager::Dispatch(const TouchEvent& event)
{
    for (std::size_t i = m_ActiveTouchHandlers.size(); i-- > 0;)
    {
        const Ref<TouchHandler> handler = m_ActiveTouchHandlers[i];
        if (!handler || !handler->Owner() || !handler->m_claimedTouches.contains(event.m_Finger))
            continue;
        if (event.m_Phase == eTouchPhase::MOVED)
        {
            // Renewed before the receiver is told, because a ButtonComponent asks IsFingerOver in
            // its FingerMove.
            m_PreviousTouchHits[event.m_Finger] = FindHits(event.m_Position);
            Guarded(&*handler, "FingerMove", [&] { handler->TouchMoved(event); });
            continue;
        }
        // The hits aren't renewed for an end, so IsFingerOver goes by the last begin or move.
        handler->EndTouch(event);
    }
}

void TouchManager::ForgetIdleHandlers()
{
    // Comes before the clean-up below, so that a handler whose last claim is dropped here leaves
    // the active ones at once.
    for (const auto& [handler, finger] : std::exchange(m_TouchesToRemove, {}))
        if (handler)
            handler->m_claimedTouches.erase(finger);
    std::erase_if(m_ActiveTouchHandlers, [](const Ref<TouchHandler>& handler) { return !handler || handler->m_claimedTouches.empty(); });
}
}
