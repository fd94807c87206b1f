#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
// Dolphins that leap one after the other, and again after a while.
class DolphinDuo : public Component
{
    ENGINE_CLASS(DolphinDuo, Component)

public:
    // In seconds: between two rounds, and from one dolphin to the next.
    static constexpr float MIN_DELAY = 4, MAX_DELAY = 8;
    static constexpr float DELAY_BETWEEN_DOLPHINS = 0.5f;

    void Init();
    void Jump();
    void OnJumpDone();
    void ResetTimer();

protected:
    void OnFrame() override { m_JumpDelay.Update(); }
    void OnDestroy() override { StopJumps(); }

private:
    void StopJumps();

    std::vector<Ref<SceneObject>> m_Dolphins;
    Timer m_JumpDelay;
    std::size_t m_CompletedJump = 0;
    std::vector<Tween> m_JumpTweeners;
};
}
