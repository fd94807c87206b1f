#pragma once

#include "core/extensions/Holds.h"
#include "core/singletons/SingletonComponent.h"
#include "core/touch/SecondTap.h"
#include "core/touch/TouchHandler.h"
#include "engine/render/Camera.h"

namespace game
{
// Something under a finger that wants to be touched.
struct sTouchHit
{
    // The one whose collider was hit.
    Ref<SceneObject> m_ColliderTransform;
    eTouchPriority m_TouchPriority = eTouchPriority::LOWEST;
    float m_Distance = 0;
};

// Leads each finger to what it touches. A new finger is offered to all whose colliders lie under it, by priority, then from
// near to far. Those that claim it get its moves and its end, wherever it goes; nobody else hears of it again.
//
// Widgets and toys don't register here by themselves; they own a touch component, such as a ButtonComponent.
class TouchManager : public SingletonComponent<TouchManager>
{
    ENGINE_CLASS(TouchManager, SingletonComponent<TouchManager>)

public:
    static constexpr const char* DEPEMBO_TAG = "TOUCHMANAGER";

    // As long as anybody holds them, no finger reaches anybody, and those that were down are cancelled. Routines take a TouchHold.
    static void Hold(std::string_view reason, Ref<const Object> holder);
    static void Release(std::string_view reason);
    static bool IsHandlingTouches() { return IsInstanceNull() || !Instance()->m_Holds.IsHeld(); }
    // Who holds them, for messages.
    static std::string Holders() { return IsInstanceNull() ? "" : Instance()->m_Holds.Reasons(); }
    // One more hold, for who has no object that could.
    static void SetHandlingTouches(bool isHandling);
    static void CancelAllTouches();

    // A key has been pressed there. Who taps twice means it once: if it goes away, the second tap reaches nothing in its place.
    void ExpectSecondTap(Ref<SceneObject> key, Vector2 position);

    // Every finger, whoever claims it.
    Event<TouchEvent> OnTouchBegan, OnTouchMoved, OnTouchEnded;

    // One for each object; a second is refused with a warning.
    void AddTouchHandler(Ref<TouchHandler> handler);
    // It gets the rest of this frame's touches, then loses its fingers silently.
    void RemoveTouchHandler(Ref<TouchHandler> handler);

    // As long as there are any, only these can claim new fingers.
    void AddToAllowableTouches(Ref<TouchHandler> handler);
    void RemoveFromAllowableTouches(Ref<TouchHandler> handler) { std::erase(m_AllowedTouchHandlers, handler); }
    void ClearAllowableTouches() { m_AllowedTouchHandlers.clear(); }

    // Only what these see can be touched.
    void AddCamera(Ref<Camera> camera);
    bool HasCamera(Ref<Camera> camera) const { return std::ranges::find(m_Cameras, camera) != m_Cameras.end(); }
    void RemoveCamera(Ref<Camera> camera) { std::erase(m_Cameras, camera); }

    // What lay under a finger when it began, or moved last while somebody held it.
    const std::vector<sTouchHit>& GetRaycastHitsList(int fingerId) { return m_PreviousTouchHits[fingerId]; }
    bool IsFingerOver(int fingerId, Ref<SceneObject> object);
    // Whether a finger that came down there now would lie on it.
    bool IsAt(Vector2 position, Ref<SceneObject> object) const;

protected:
    void Initialize() override;

private:
    void NoteSecondTaps();
    bool IsSecondTap(Vector2 position) const;
    void UpdateTouchInput();
    void Handle(const TouchEvent& event);
    void CancelLostFinger(TouchEvent event);
    void Offer(const TouchEvent& event);
    void Dispatch(const TouchEvent& event);
    void ForgetIdleHandlers();

    bool IsSeen(Vector2 position) const;
    std::vector<sTouchHit> FindHits(Vector2 position) const;
    void AddHits(const Camera& camera, Vector2 position, std::vector<sTouchHit>& hits) const;
    Ref<TouchHandler> FindHandler(Ref<SceneObject> object) const;

    std::vector<Ref<Camera>> m_Cameras;

    std::unordered_map<Ref<SceneObject>, Ref<TouchHandler>> m_SceneObjectTouchHandlerMap;
    // Those that hold a finger.
    std::vector<Ref<TouchHandler>> m_ActiveTouchHandlers;
    // Fingers that are let go silently at the end of the frame, since their holder has been removed.
    std::vector<std::pair<Ref<TouchHandler>, int>> m_TouchesToRemove;
    std::vector<Ref<TouchHandler>> m_AllowedTouchHandlers;
    std::map<int, std::vector<sTouchHit>> m_PreviousTouchHits;
    Holds<> m_Holds;

    SecondTap m_SecondTap;
    // The latest, and where.
    Ref<SceneObject> m_PressedKey;
    Vector2 m_PressedAt;
};

// Holds them as long as it is there itself.
class TouchHold : public Object
{
public:
    explicit TouchHold(std::string_view reason) { TouchManager::Hold(reason, this); }
};
}
