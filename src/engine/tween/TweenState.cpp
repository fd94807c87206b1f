#include "engine/tween/TweenState.h"

#include <cmath>

namespace engine
{
namespace
{
// Sums of frame times miss a round number by less.
constexpr double TOLERANCE = 1e-6;
}

TweenState::TweenState(Ref<Object> target, std::unique_ptr<Motion> motion, double seconds, Ease ease)
    : m_Target(target), m_HasTarget(target), m_Motion(std::move(motion)), m_Seconds(seconds > 0 ? seconds : 0), m_Ease(std::move(ease))
{
}

double TweenState::Length() const { return m_Passes < 0 ? INFINITY : m_Delay + m_Seconds * m_Passes; }

TweenState::sPlace TweenState::PlaceAt(double time) const
{
    const bool isEndless = m_Passes < 0 && m_Seconds > 0;
    if (!isEndless && time >= m_Seconds * std::abs(m_Passes) - TOLERANCE)
        return {double(std::abs(m_Passes)) - 1, 1, true};
    const double passes = std::fmax(time, 0) / m_Seconds, pass = std::floor(passes);
    return {pass, passes - pass, false};
}

void TweenState::Apply(const sPlace& place)
{
    const bool isBack = m_Loop == eLoop::YOYO && std::fmod(place.m_Pass, 2) == 1;
    const double ratio = m_Ease.At(isBack ? 1 - place.m_Ratio : place.m_Ratio);
    m_Motion->Apply(ratio, m_Loop == eLoop::INCREMENTAL ? place.m_Pass : 0);
}

void TweenState::Begin()
{
    m_HasBegun = true;
    m_Motion->Begin();
    if (m_Speed > 0)
        m_Seconds = m_Motion->Distance() / m_Speed;
    Tell(m_OnStart);
}

bool TweenState::GoTo(double time)
{
    if (time < m_Delay - TOLERANCE)
        return false;
    if (!m_HasBegun)
        Begin();
    else if (std::exchange(m_IsToGoOn, false))
        m_Motion->BeginAgain();
    // Whoever heard of the beginning may have ended it.
    if (m_IsOver || IsTargetGone())
        return false;
    const sPlace place = PlaceAt(time - m_Delay);
    if (std::exchange(m_Pass, place.m_Pass) != place.m_Pass)
        m_Motion->NextPass(m_Loop);
    // Callbacks of a sequence's steps may have ended it.
    if (!m_IsOver)
        Apply(place);
    if (!m_IsOver)
        Tell(m_OnStep);
    return place.m_IsEnd && !m_IsOver;
}

void TweenState::Show(double time)
{
    if (!m_HasBegun || m_IsOver || IsTargetGone())
        return;
    // One without a duration has its start and its end at the same time; on the way back the start counts.
    const sPlace place = time > m_Delay + TOLERANCE ? PlaceAt(time - m_Delay) : sPlace{0, 0, false};
    m_Pass = place.m_Pass;
    Apply(place);
}

void TweenState::Tell(SharedCall call) const
{
    if (call && !IsTargetGone())
        Guarded(m_Target ? &*m_Target : nullptr, "tween callback", *call);
}

void TweenState::Kill()
{
    if (std::exchange(m_IsOver, true))
        return;
    if (!std::exchange(m_IsKillTold, true))
        Tell(m_OnKill);
    m_Motion->Stop();
}

void TweenState::Complete()
{
    // A step of a sequence comes to its end in each pass. It is over when the sequence is.
    if (!m_IsInSequence && std::exchange(m_IsOver, true))
        return;
    if (!std::exchange(m_IsKillTold, true))
        Tell(m_OnKill);
    Tell(m_OnComplete);
    if (m_IsOver)
        m_Motion->Stop();
}

void TweenState::Drop()
{
    if (!std::exchange(m_IsOver, true))
        m_Motion->Stop();
}

void TweenState::LetGo()
{
    m_OnStart = m_OnStep = m_OnComplete = m_OnKill = nullptr;
    m_Motion = nullptr;
}
}
