#pragma once

#include "core/notifications/Subject.h"
#include "core/touch/TouchableComponent.h"

namespace engine
{
class AudioClip;
class Camera;
}

namespace game
{
class FingerComponent;
class FingerController;

// An object that the child picks up: one finger moves it, a second one makes it larger or smaller and turns it. Only one is held
// at a time. Observers are told an eTouchState.
class TransformableController : public Subject, public ITouchable
{
    ENGINE_CLASS(TransformableController, Subject)

public:
    // What fingers may do with it.
    enum class eTransformType
    {
        DRAGGABLE,
        ROTATABLE,
        SCALABLE,
        ALL,
        NONE,
    };

    // Of the size that it had at first; within its limits, and as the fingers would have it.
    float CurrentScaleRatio() const { return m_CurrentScaleRatio; }
    float UnclampedScaleRatio() const { return m_UnclampedScaleRatio; }
    void SetTransformableScale(float ratio);
    bool IsUsingTwoFingers() const { return bool(m_SecondFinger); }

    // How it is touched.
    void SetTouchPriority(eTouchPriority priority);
    void SetSounds(Ref<AudioClip> touchBegin, Ref<AudioClip> touchEnd);

    bool OnTouchBegan(const TouchEvent& event) override;
    void OnTouchMoved(const TouchEvent& event) override;
    void OnTouchEnded(const TouchEvent& event) override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    bool Is(eTransformType type) const { return m_Type == type || m_Type == eTransformType::ALL; }
    static Ref<FingerController> Fingers(Ref<SceneObject> parent);
    void FindSecondFinger();
    void OnFingerEnded();
    void Reset();
    void SetClampedScaleRatio(float ratio);
    void ApplyScale();
    Vector3 FromFirstToSecond() const;

    float m_MinScaleRatio = 0.5f, m_MaxScaleRatio = 2;
    eTransformType m_Type = eTransformType::ALL;
    bool m_IsEnabled = true;
    // Gets the same touches, and may refuse them.
    Ref<ITouchable> m_DraggableObject;
    Ref<AudioClip> m_SFXTouchBegin, m_SFXTouchEnd;
    eTouchPriority m_TouchPriority = eTouchPriority::MEDIUM;
    bool m_SwallowsTouches = true, m_HandleMultipleTouch = true;
    // In the world, not under its parent.
    bool m_UseLossyScale = false;

    TouchableComponent m_Touch{this, true};
    Ref<Camera> m_Camera;
    Ref<FingerComponent> m_FirstFinger, m_SecondFinger;
    // From the finger to the object.
    Vector3 m_Offset;
    Vector3 m_StartingScale{1, 1, 1};
    float m_CurrentScaleRatio = 1, m_UnclampedScaleRatio = 1;
    // When the second finger came: from the first one to it, the size and the turn of the object.
    Vector3 m_InitialWay;
    float m_InitialScaleRatio = 1, m_InitialTurn = 0;
};
}
