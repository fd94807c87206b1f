#pragma once

#include "core/notifications/Observer.h"
#include "engine/tween/Tween.h"

namespace game
{
class AutoLoader;

// Turns one wheel of a car.
class TrainWheelAnimator : public Observer
{
    ENGINE_CLASS(TrainWheelAnimator, Observer)

public:
    bool IsWheelLoaded() const { return m_WheelLoaded; }
    void OnWheelLoadedManually(Ref<SceneObject> wheel);
    // In turns a second. 0 stops it where it is.
    void RotateWheel(float speedRatio);

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    static constexpr float ONE_ROTATION_DURATION = 1;

    // 1 or -1: wheels on the other side are turned around.
    float m_ForwardRotationSign = 1;
    Ref<AutoLoader> m_AutoLoader;
    Ref<SceneObject> m_WheelTransform;

    bool m_WheelLoaded = false;
    Tween m_RotationTweener;
};
}
