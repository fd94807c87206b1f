/*
 * Lets a touch pick up its object and drag it, and a second finger scale and turn it. The touch
 * events do the dragging, while OnFrame reads two finger markers for scale and turn; these come
 * from one FingerController that the instances share. What the second finger does is reckoned from
 * values kept when it came, not from frame to frame. Reset ends a hold and clears s_Held, without
 * which no other object could be picked up.
 */
#include "ui/widgets/fingers/TransformableController.h"

#include "audio/PlaySound.h"
#include "engine/audio/AudioClip.h"
#include "ui/cameras/CameraManager.h"
#include "ui/widgets/fingers/FingerComponent.h"
#include "ui/widgets/fingers/FingerController.h"
#include "ui/widgets/lists/ItemContainer.h"

namespace game
{
ENGINE_FIELDS(TransformableController, m_MinScaleRatio, m_MaxScaleRatio, m_TouchPriority, m_SwallowsTouches, m_HandleMultipleTouch, m_Type,
              m_IsEnabled, m_DraggableObject, m_SFXTouchBegin, m_SFXTouchEnd, m_UseLossyScale)

namespace
{
// The one that is held. None once that is gone.
PerRun<Ref<TransformableController>> s_Held;
PerRun<Ref<FingerController>> s_Fingers;

Vector3 Flat(Vector3 point) { return {point.x, point.y, 0}; }
}

Ref<FingerController> TransformableController::Fingers(Ref<SceneObject> parent)
{
    // Made when first asked for, below the parent of whoever asks, and made anew once it has gone.
    if (!*s_Fingers)
        *s_Fingers = World::Current().Create("FingerController", parent)->AddComponent<FingerController>();
    return *s_Fingers;
}

void TransformableController::OnCreate() { m_StartingScale = m_UseLossyScale ? Owner()->Scale() : Owner()->LocalScale(); }

void TransformableController::OnStart()
{
    m_Touch.RegisterTouchComponent(m_TouchPriority);
    m_Touch.GetTouchHandler().m_swallowsTouches = m_SwallowsTouches;
    m_Touch.GetTouchHandler().m_HandleMultipleTouch = m_HandleMultipleTouch;
    m_Camera = CameraManager::Instance()->MainCamera();
    Fingers(Owner()->Parent());
}

void TransformableController::OnDestroy()
{
    Super::OnDestroy();
    Reset();
    m_Touch.UnregisterTouchComponent();
}

void TransformableController::SetTouchPriority(eTouchPriority priority)
{
    // Sets the field too, as OnStart registers with it; so this works before the start and after.
    m_Touch.GetTouchHandler().m_Priority = m_TouchPriority = priority;
}

void TransformableController::SetSounds(Ref<AudioClip> touchBegin, Ref<AudioClip> touchEnd)
{
    m_SFXTouchBegin = touchBegin;
    m_SFXTouchEnd = touchEnd;
}

// One finger

bool TransformableController::OnTouchBegan(const TouchEvent& event)
{
    if (!m_IsEnabled || *s_Held)
        return false;
    *s_Held = this;
    // Keeps the grabbed point under the finger: an object at 3, 2 touched at 2, 2 has the offset
    // 1, 0 and goes to 6, 4 when the finger is at 5, 4.
    m_Offset = Flat(Owner()->Position()) - Flat(m_Camera->ScreenToWorld({event.m_Position.x, event.m_Position.y, 0}));
    const Ref<FingerController> fingers = Fingers(Owner()->Parent());
    // This touch may be newer than the controller's last frame and have no marker yet. If it gets
    // none, the object can still be dragged, but fingers can't scale or turn it.
    fingers->UpdateFingers();
    m_FirstFinger = fingers->GetFinger(event.m_Finger);
    if (m_FirstFinger)
    {
        m_FirstFinger->InitPosition();
        FindSecondFinger();
    }
    const bool isTaken = !m_DraggableObject || m_DraggableObject->OnTouchBegan(event);
    if (!isTaken)
        Reset();
    PlaySound(m_SFXTouchBegin);
    NotifyObservers(eTouchState::TOUCH_START);
    return isTaken;
}

void TransformableController::OnTouchMoved(const TouchEvent& event)
{
    if (!m_IsEnabled)
        return;
    if (Is(eTransformType::DRAGGABLE))
    {
        const Vector3 finger = m_Camera->ScreenToWorld({event.m_Position.x, event.m_Position.y, 0}) + m_Offset;
        Owner()->SetPosition({finger.x, finger.y, Owner()->Position().z});
    }
    if (m_DraggableObject)
        m_DraggableObject->OnTouchMoved(event);
    NotifyObservers(eTouchState::TOUCH_MOVE);
}

void TransformableController::OnTouchEnded(const TouchEvent& event)
{
    PlaySound(m_SFXTouchEnd);
    // Lets go first, so those told afterwards find no second finger on it and can have another
    // object picked up.
    Reset();
    if (m_DraggableObject)
        m_DraggableObject->OnTouchEnded(event);
    NotifyObservers(eTouchState::TOUCH_END);
}

void TransformableController::Reset()
{
    // The second finger may still be down, so its marker goes back for others. The controller is
    // not made here if it is missing, as this also runs on destruction.
    if (m_SecondFinger && *s_Fingers)
        (*s_Fingers)->SetFingerAvailable(m_SecondFinger);
    m_FirstFinger = m_SecondFinger = nullptr;
    if (*s_Held == Ref(this))
        *s_Held = nullptr;
}

// Two fingers

void TransformableController::FindSecondFinger()
{
    if (m_SecondFinger || !(*s_Fingers)->FingerIsAvailable())
        return;
    m_SecondFinger = (*s_Fingers)->GetAvailableFinger();
    m_SecondFinger->SetOnFingerEnded(Bind(this, &TransformableController::OnFingerEnded));
    m_SecondFinger->InitPosition();
    m_InitialWay = FromFirstToSecond();
    // Goes on from the clamped ratio, so the size doesn't jump when another finger comes.
    m_InitialScaleRatio = m_CurrentScaleRatio;
    m_InitialTurn = Owner()->LocalAngles().z;
}

// EndFinger has already freed the marker, so nothing is given back. OnFrame can then take another
// finger.
void TransformableController::OnFingerEnded() { m_SecondFinger = nullptr; }

Vector3 TransformableController::FromFirstToSecond() const { return m_SecondFinger->Position() - m_FirstFinger->Position(); }

void TransformableController::OnFrame()
{
    if (!m_FirstFinger || !m_IsEnabled)
        return;
    FindSecondFinger();
    if (!m_SecondFinger || m_Type == eTransformType::NONE)
        return;
    // Fingers that began 2 apart and are now 3 apart give 1.5; with an initial ratio of 1.5 that
    // makes 2.25, which the default limits clamp to 2.
    const Vector3 way = FromFirstToSecond();
    // Both may have begun at one place.
    if (const float distance = m_InitialWay.Length(); distance > 0)
        SetClampedScaleRatio(way.Length() / distance * m_InitialScaleRatio);
    if (Is(eTransformType::SCALABLE))
        ApplyScale();
    if (!Is(eTransformType::ROTATABLE) || !(m_FirstFinger->IsMoving(false) || m_SecondFinger->IsMoving(false)))
        return;
    const float turn = Vector2::SignedAngle({m_InitialWay.x, m_InitialWay.y}, {way.x, way.y});
    const Vector3 angles = Owner()->LocalAngles();
    // Added to the turn at the beginning, not to the present one: 30 and an angle of 45 make 75,
    // however many frames it took.
    Owner()->SetLocalAngles({angles.x, angles.y, m_InitialTurn + turn});
}

void TransformableController::SetClampedScaleRatio(float ratio)
{
    m_UnclampedScaleRatio = ratio;
    m_CurrentScaleRatio = std::clamp(ratio, m_MinScaleRatio, m_MaxScaleRatio);
}

void TransformableController::SetTransformableScale(float ratio)
{
    SetClampedScaleRatio(ratio);
    ApplyScale();
}

void TransformableController::ApplyScale()
{
    if (m_UseLossyScale)
        Owner()->SetScale(m_StartingScale * m_CurrentScaleRatio);
    else
        Owner()->SetLocalScale(m_StartingScale * m_CurrentScaleRatio);
}
}
