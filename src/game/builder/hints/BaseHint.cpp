/*
 * Counts the runs of a hint and times the delays before them. StartHint starts the timer, whose
 * end calls StartHintBehaviour; the derived class animates and reports through
 * OnHintBehaviourEnded, which starts the timer again or ends the hint.
 */
#include "game/builder/hints/BaseHint.h"

namespace game
{
ENGINE_FIELDS(BaseHint, m_PlayOnAwake, m_IsLooping, m_NumberOfLoop, m_CallEndDelegateOnLoop, m_LoopingDelay, m_FirstDelay,
              m_IsInfinitlyLooping)

namespace
{
// Whoever is called may set another callback.
void Call(std::function<void()> callback)
{
    if (callback)
        callback();
}
}

void BaseHint::OnCreate()
{
    if (!m_IsInitialized)
        InitializeHint();
    if (m_PlayOnAwake)
        StartHint();
}

void BaseHint::OnFrame()
{
    if (m_IsStarted)
        m_LoopDelayTimer.Update();
}

void BaseHint::OnDestroy()
{
    m_OnHintStarted = m_OnHintEnded = {};
    m_LoopDelayTimer.Stop();
}

void BaseHint::InitializeHint()
{
    m_LoopDelayTimer.SetStartTime(m_FirstDelay);
    m_LoopDelayTimer.m_OnDone = [this] { StartHintBehaviour(); };
    m_IsInitialized = true;
}

void BaseHint::StartHint()
{
    m_IsStarted = true;
    if (!m_IsInitialized)
        InitializeHint();
    m_CurrentLoop = 0;
    m_LoopDelayTimer.Start();
}

void BaseHint::StopHint()
{
    m_IsStarted = false;
    m_LoopDelayTimer.Stop();
}

void BaseHint::EndHint()
{
    // The qualified call skips overrides of StopHint, so a derived class can leave its object in
    // another state at an end than at a stop.
    BaseHint::StopHint();
    Call(m_OnHintEnded);
}

void BaseHint::StartHintBehaviour() { Call(m_OnHintStarted); }

void BaseHint::OnHintBehaviourEnded()
{
    if (!m_IsStarted || (!m_IsLooping && !m_IsInfinitlyLooping))
        return EndHint();
    if (m_CallEndDelegateOnLoop)
        Call(m_OnHintEnded);
    // Counts finished runs: with m_NumberOfLoop at 3, the third end makes the counter 3 and ends
    // the hint.
    if (m_IsLooping && ++m_CurrentLoop >= m_NumberOfLoop && !m_IsInfinitlyLooping)
    {
        m_IsLooping = false;
        return EndHint();
    }
    m_LoopDelayTimer.Start(m_LoopingDelay);
}
}
