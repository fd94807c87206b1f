#pragma once

#include "core/time/Timer.h"
#include "engine/Engine.h"

namespace game
{
// Points at something to touch, once or again and again, until its owner stops it: a hand that taps, a toy that pulses, a button
// that glows. After a delay it runs its animation; each kind of hint has its own, and says when that is over.
class BaseHint : public Component
{
    ENGINE_CLASS(BaseHint, Component)

public:
    // At the beginning of each run, and at the end of the last. A hint that is stopped says nothing.
    std::function<void()> m_OnHintStarted, m_OnHintEnded;

    virtual void StartHint();
    virtual void StopHint();
    virtual void EndHint();
    bool IsStarted() const { return m_IsStarted; }
    // Moves the way that it shows, if it shows one.
    virtual void SetHintPosition(Vector3) {}

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

    // Once, before the first start.
    virtual void InitializeHint();
    // The animation. Its last step calls OnHintBehaviourEnded.
    virtual void StartHintBehaviour();
    virtual void OnHintBehaviourEnded();
    bool IsInitialized() const { return m_IsInitialized; }

    bool m_PlayOnAwake = false;
    // So many runs, or without end.
    bool m_IsLooping = false, m_IsInfinitlyLooping = false;

    // Before the next run.
    Timer m_LoopDelayTimer;

private:
    int m_NumberOfLoop = 1;
    // After each run but the last, too.
    bool m_CallEndDelegateOnLoop = false;
    // Seconds between two runs, and before the first.
    float m_LoopingDelay = 1, m_FirstDelay = 0;

    int m_CurrentLoop = 0;
    bool m_IsStarted = false, m_IsInitialized = false;
};
}
