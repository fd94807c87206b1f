#include "engine/tween/SequenceSteps.h"

#include <algorithm>

namespace engine
{
namespace
{
constexpr double TOLERANCE = 1e-6;
}

void SequenceSteps::Add(sStep step)
{
    m_LastStart = step.m_Start;
    m_Length = std::max(m_Length, step.End());
    // In the order in which they begin; those that begin together, as they were added.
    const auto later =
        std::upper_bound(m_Steps.begin(), m_Steps.end(), step.m_Start, [](double start, const sStep& s) { return start < s.m_Start; });
    m_Steps.insert(later, std::move(step));
}

// Each step knows by itself where it goes on from.
void SequenceSteps::Apply(double ratio, double)
{
    EndWhenLost();
    if (m_Owner->IsOver())
        return;
    const double exactTime = ratio * m_Length, time = exactTime > TOLERANCE ? exactTime : 0;
    // Back at its beginning it may be asked to go there once more, after steps that are later than all of its own.
    const bool isBack = time < m_Time - TOLERANCE || (m_IsHome && time <= 0);
    if (isBack)
        GoBack(time);
    else
        GoOn(time);
    m_IsHome = isBack && time <= 0;
    m_Time = time;
}

void SequenceSteps::GoOn(double time)
{
    // By index: a callback may still add steps.
    for (std::size_t i = 0; i < m_Steps.size() && m_Steps[i].m_Start <= time + TOLERANCE && !m_Owner->IsOver(); ++i)
    {
        if (m_Steps[i].m_IsDone)
            continue;
        if (const std::shared_ptr<TweenState> tween = m_Steps[i].m_Tween; !tween)
        {
            m_Steps[i].m_IsDone = true;
            m_Owner->Tell(m_Steps[i].m_Call);
        }
        else if (!tween->IsOver() && !tween->IsTargetGone() && tween->GoTo(time - m_Steps[i].m_Start))
        {
            m_Steps[i].m_IsDone = true;
            tween->Complete();
        }
    }
}

// The last first, so that each value ends where the first step found it. Nobody hears of beginnings and ends.
void SequenceSteps::GoBack(double time)
{
    for (std::size_t i = m_Steps.size(); i-- > 0;)
        if (sStep& step = m_Steps[i]; step.End() > time || time <= 0)
        {
            step.m_IsDone = false;
            if (!step.m_Tween)
                continue;
            step.m_Tween->Show(time - step.m_Start);
            if (time > step.m_Start)
                step.m_Tween->Tell(step.m_Tween->m_OnStep);
        }
}

void SequenceSteps::NextPass(eLoop loop)
{
    // The rest of the pass that is over.
    const bool wasBack = std::exchange(m_IsBack, loop == eLoop::YOYO && !m_IsBack);
    Apply(wasBack ? 0 : 1, 0);
    if (loop == eLoop::YOYO || m_Owner->IsOver())
        return;
    if (loop == eLoop::RESTART)
        GoBack(0);
    for (sStep& step : m_Steps)
    {
        step.m_IsDone = false;
        if (loop == eLoop::INCREMENTAL && step.m_Tween)
            step.m_Tween->GoOnFromHere();
    }
    m_Time = 0;
}

void SequenceSteps::Stop()
{
    for (const sStep& step : m_Steps)
        if (step.m_Tween)
            step.m_Tween->Kill();
}

void SequenceSteps::EndWhenLost()
{
    bool isCut = false, isStopped = false;
    for (const sStep& step : m_Steps)
    {
        // What has come to its end, and does not come again, may be gone.
        if (!step.m_Tween || (step.m_IsDone && m_Owner->m_Passes == 1))
            continue;
        if (!step.m_Tween->IsOver() && !step.m_Tween->IsTargetGone())
            return;
        isCut = true;
        isStopped |= step.m_Tween->IsOver();
    }
    if (isCut)
        isStopped ? m_Owner->Kill() : m_Owner->Drop();
}
}
