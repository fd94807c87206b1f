#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
// Turns, rests, and turns again. Its carts hang level.
class FerrisWheel : public Component
{
    ENGINE_CLASS(FerrisWheel, Component)

public:
    // Seconds between two rides.
    static constexpr float SPIN_DELAY = 5;

    void Init();
    void Spin();
    void OnSpinDone() { ResetTimer(); }
    void ResetTimer() { m_SpinDelay.Start(SPIN_DELAY); }
    void OnSpinUpdate();

protected:
    void OnFrame() override { m_SpinDelay.Update(); }
    void OnDestroy() override { m_SpinTweener.Kill(); }

private:
    // Each cart hangs from the pivot at its place in the list.
    std::vector<Ref<SceneObject>> m_Carts, m_CartPivots;
    Ref<SceneObject> m_WheelPivot;
    Timer m_SpinDelay;
    Tween m_SpinTweener;
};
}
