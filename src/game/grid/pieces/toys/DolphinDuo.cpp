/*
 * Sends the dolphins off one by one, counts the finished jumps, and after the last starts a timer
 * of random length that begins the next round.
 */
#include "game/grid/pieces/toys/DolphinDuo.h"

#include "engine/base/Random.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(DolphinDuo, m_Dolphins)

namespace
{
constexpr float JUMP_SECONDS = 1.25f;
}

void DolphinDuo::Init()
{
    m_JumpDelay.m_OnDone = [this] { Jump(); };
    m_JumpDelay.m_IsHandlingPauseManager = true;
    Jump();
}

void DolphinDuo::Jump()
{
    StopJumps();
    // Dolphin i waits i times 0.5 seconds: the second leaps from 0.5 to 1.75, while the first is
    // still turning until 1.25.
    for (std::size_t i = 0; i < m_Dolphins.size(); ++i)
        m_JumpTweeners.push_back(TurnBy(m_Dolphins[i], {360, 0, 0}, JUMP_SECONDS)
                                     .Ease(eEase::LINEAR)
                                     .Delay(DELAY_BETWEEN_DOLPHINS * float(i))
                                     .OnComplete(this, &DolphinDuo::OnJumpDone));
}

void DolphinDuo::StopJumps()
{
    for (const Tween& jump : std::exchange(m_JumpTweeners, {}))
        jump.Kill();
}

void DolphinDuo::OnJumpDone()
{
    // Each jump reports its end, and only the last one goes on.
    if (++m_CompletedJump < m_Dolphins.size())
        return;
    m_CompletedJump = 0;
    ResetTimer();
}

void DolphinDuo::ResetTimer() { m_JumpDelay.Start(GlobalRandom().Float(MIN_DELAY, MAX_DELAY)); }
}
