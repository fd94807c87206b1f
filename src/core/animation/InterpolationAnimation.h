#pragma once

#include "core/time/PausableBehaviour.h"
#include "engine/render/Camera.h"

namespace game
{
// How a movement spends its time. Some do something else than their names say; the screens were tuned with what they do.
enum class eEaseInOutType
{
    LINEAR,
    // A cosine: slow at both ends.
    QUAD,
    // The square.
    EXPO,
    CUBIQUE,
    QUAD_EASE_OUT,
};

// Moves an object or a camera from where it is to somewhere else, then destroys itself. Made by InterpolateObject or
// InterpolateCamera, it waits for StartAnimation.
class InterpolationAnimation : public PausableBehaviour
{
    ENGINE_CLASS(InterpolationAnimation, PausableBehaviour)

public:
    // Gets what was moved.
    using InterpolationCompleteDelegate = std::function<void(Ref<SceneObject>)>;

    // How far a movement has come, from 0 to 1. The end lies above the start.
    static float GetInterpolationRatio(float startValue, float endValue, float currentValue, eEaseInOutType type);

    // Angles are in degrees and turn the short way. Only one that can pause stands still with the game.
    static Ref<InterpolationAnimation> InterpolateObject(Ref<SceneObject> animatedObj, Vector3 newPosition, Vector3 newAngle,
                                                         Vector3 newScale, float duration,
                                                         eEaseInOutType easeInOutType = eEaseInOutType::LINEAR,
                                                         InterpolationCompleteDelegate onComplete = {}, bool canPause = false,
                                                         bool useUnscaledTime = false);
    // The size is its field of view as well as the half height of an orthographic one.
    static Ref<InterpolationAnimation> InterpolateCamera(Ref<Camera> animatedCamera, Vector3 newPosition, Vector3 newAngle, float newSize,
                                                         float duration, eEaseInOutType easeInOutType = eEaseInOutType::LINEAR,
                                                         InterpolationCompleteDelegate onComplete = {}, bool canPause = false);

    // Whether position and angles are those under the parent. They are unless this says otherwise before the start.
    void SetLocal(bool isLocal) { m_IsLocal = isLocal; }
    void StartAnimation();
    // Leaves the object where it is.
    void StopAnimation(bool callCompleteDelegate);
    // Does nothing to one that cannot pause.
    void Pause(bool isPaused);
    bool IsPaused() const { return m_IsPaused; }

protected:
    void OnPaused() override;
    void OnResumed() override;
    void OnDestroy() override;

private:
    struct sPlace
    {
        Vector3 m_Position, m_Angles, m_Scale;
        // Of a camera.
        float m_HalfHeight = 0, m_FieldOfView = 0;

        bool operator==(const sPlace&) const = default;
    };

    static Ref<InterpolationAnimation> Make(Ref<SceneObject> animatedObj);
    Routine Run();
    sPlace Present() const;
    void Place(const sPlace& place);
    void End(bool callCompleteDelegate);

    InterpolationCompleteDelegate m_OnComplete;
    Ref<SceneObject> m_AnimatedObj;
    Ref<Camera> m_AnimatedCamera;
    sPlace m_Goal;
    float m_Duration = 0;
    eEaseInOutType m_EaseInOutType = eEaseInOutType::LINEAR;
    bool m_IsLocal = true;
    bool m_IsStarted = false;
    bool m_IsStopped = false;
    bool m_IsPaused = false;
    bool m_IsPausedByGame = false;
    bool m_CanPause = false;
    bool m_IsUsingUnscaledTime = false;
};
}
