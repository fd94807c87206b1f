#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
// Turns, rests, and turns again.
class Carousel : public Component
{
    ENGINE_CLASS(Carousel, Component)

public:
    // Seconds between two rides, and degrees of one.
    static constexpr float SPIN_DELAY = 5;
    static constexpr float ROTATION_AMOUNT = 1440;

    void Init();
    void Spin();
    void OnSpinDone() { ResetTimer(); }
    void ResetTimer() { m_SpinDelay.Start(SPIN_DELAY); }

protected:
    void OnFrame() override { m_SpinDelay.Update(); }
    void OnDestroy() override { m_SpinTweener.Kill(); }

private:
    Ref<SceneObject> m_CarouselPivot;
    Timer m_SpinDelay;
    Tween m_SpinTweener;
};
}
