/*
 * Moves the running tweens once a frame and carries out what their handles ask. Tweens::Start()
 * puts a state into one list; in the tween phase Run() clears out those that are over and Step()
 * leads the others on by the frame time. Handles share that state, so a setter or a stop works on
 * it directly, and the list drops it in a later Run().
 */
#include "engine/tween/Tween.h"

#include "engine/tween/SequenceSteps.h"

#include <algorithm>

namespace engine
{
// Those that the frame moves, in the order in which they were started: where two change one value, the later one wins. The
// steps of sequences are moved by these.
struct sRunningTweens
{
    sRunningTweens()
    {
        World::Current().At(ePhase::TWEENS, [this] { Run(); });
    }
    void Run();
    static void Step(TweenState& tween);

    // Calls with each tween, steps included. A callback may start others meanwhile.
    template <class Call>
    void ForEach(Call call)
    {
        // By index and with a copy of the pointer, since a tween started by a callback may make
        // the list move.
        for (std::size_t i = 0; i < m_All.size(); ++i)
            SequenceSteps::ForEach(std::shared_ptr(m_All[i]), call);
    }

    std::vector<std::shared_ptr<TweenState>> m_All;
};

namespace
{
PerRun<sRunningTweens> s_Running;
}

void sRunningTweens::Run()
{
    const auto isOver = [](const std::shared_ptr<TweenState>& tween) { return tween->IsOver() || tween->m_IsInSequence; };
    // Handles may keep the state after it leaves the list, so its callbacks and motion are freed
    // here.
    for (const auto& tween : m_All)
        if (tween->IsOver())
            tween->LetGo();
    std::erase_if(m_All, isOver);
    // What starts now has its turn in the next frame.
    for (std::size_t i = 0, count = m_All.size(); i < count; ++i)
        if (const std::shared_ptr<TweenState> tween = m_All[i]; !isOver(tween))
            Step(*tween);
}

void sRunningTweens::Step(TweenState& tween)
{
    // Comes before the pause, so that a paused tween ends too when its target is destroyed.
    if (tween.IsTargetGone())
        return tween.Drop();
    if (tween.m_IsPaused || tween.m_IsPausedByGame)
        return;
    // Counts the delay too: with a delay of 0.5 and two passes of 1 second, the value first moves
    // at 0.5 and the end is at 2.5.
    tween.m_Time += tween.m_IsInRealTime ? RealFrameTime() : FrameTime();
    bool isAtEnd = false;
    if (!Guarded(tween.m_Target ? &*tween.m_Target : nullptr, "tween", [&] { isAtEnd = tween.GoTo(tween.m_Time); }))
        tween.Drop();
    else if (isAtEnd)
        tween.Complete();
}

// One tween

const Tween& Tween::Ease(engine::Ease ease) const
{
    if (m_State)
        m_State->m_Ease = std::move(ease);
    return *this;
}

const Tween& Tween::Ease(eEase ease, float overshoot, float period) const { return Ease(engine::Ease(ease, overshoot, period)); }

const Tween& Tween::Delay(float seconds) const
{
    if (m_State)
        m_State->m_Delay = seconds;
    return *this;
}

const Tween& Tween::Loops(int passes, eLoop loop) const
{
    if (m_State)
    {
        m_State->m_Passes = passes == 0 ? 1 : passes;
        m_State->m_Loop = loop;
    }
    return *this;
}

const Tween& Tween::AtSpeed() const
{
    // The number given as seconds becomes the speed: 5 over a distance of 20 gives 4 seconds,
    // worked out when the tween begins.
    if (m_State)
        m_State->m_Speed = float(m_State->m_Seconds);
    return *this;
}

const Tween& Tween::InRealTime() const
{
    if (m_State)
        m_State->m_IsInRealTime = true;
    return *this;
}

const Tween& Tween::Of(Ref<Object> owner) const
{
    if (m_State)
        m_State->m_Group = owner.Id();
    return *this;
}

TweenState::SharedCall Tween::Bind(TweenState::Call call)
{
    return call ? std::make_shared<const TweenState::Call>(std::move(call)) : nullptr;
}

const Tween& Tween::Set(TweenState::SharedCall TweenState::* call, TweenState::SharedCall value) const
{
    // Once it is over, a new callback would never be called, yet the handle would keep alive what
    // it holds.
    if (!IsOver())
        *m_State.*call = std::move(value);
    return *this;
}

void Tween::Kill() const
{
    if (m_State)
        m_State->Kill();
}

// Going to the end of the delay first makes the tween begin, which turns a speed into seconds;
// only then is Length() right. When that already reaches the end, the second GoTo() is left out.
// If a callback stops the tween on the way, both give false and OnComplete is not called.
void Tween::Complete() const
{
    if (IsOver())
        return;
    if (m_State->IsTargetGone())
        return m_State->Drop();
    // One without an end has none to jump to.
    if (m_State->m_Passes < 0)
        return m_State->Kill();
    // A speed becomes a duration when it begins.
    if (m_State->GoTo(m_State->m_Delay) || m_State->GoTo(m_State->Length()))
        m_State->Complete();
}

void Tween::Pause() const
{
    if (m_State)
        m_State->m_IsPaused = true;
}

void Tween::Resume() const
{
    // Clears the game's pause as well, so this tween runs on even before ResumeAll().
    if (m_State)
        m_State->m_IsPaused = m_State->m_IsPausedByGame = false;
}

bool Tween::IsPlaying() const { return !IsOver() && !m_State->IsTargetGone() && !m_State->m_IsPaused && !m_State->m_IsPausedByGame; }

Wait Tween::ToEnd() const
{
    return Until([state = m_State] { return !state || state->IsOver() || state->IsTargetGone(); });
}

// All tweens

Tween Tweens::Start(Ref<Object> target, std::unique_ptr<Motion> motion, float seconds, const Ease& ease)
{
    return Tween(s_Running->m_All.emplace_back(std::make_shared<TweenState>(target, std::move(motion), seconds, ease)));
}

// Steps are visited before their sequence. When this stops the last one that still had something
// to change, the sequence is killed as well and tells its own OnKill.
void Tweens::Kill(Ref<Object> target)
{
    s_Running->ForEach(
        [&](TweenState& tween)
        {
            if (tween.m_HasTarget && tween.m_Target == target)
                tween.Kill();
        });
}

void Tweens::KillOf(Ref<Object> owner)
{
    s_Running->ForEach(
        [&](TweenState& tween)
        {
            if (tween.m_Group == owner.Id())
                tween.Kill();
        });
}

bool Tweens::IsPlaying(Ref<Object> target)
{
    bool isAny = false;
    // Unlike Tween::IsPlaying(), this also counts paused tweens.
    s_Running->ForEach([&](TweenState& tween) { isAny |= !tween.IsOver() && tween.m_HasTarget && tween.m_Target == target; });
    return isAny;
}

void Tweens::PauseAll()
{
    // A flag of its own, so that ResumeAll() leaves alone those that were paused one by one. Steps
    // need none, as they stand still with their sequence.
    for (const auto& tween : s_Running->m_All)
        tween->m_IsPausedByGame |= !tween->m_IsPaused;
}

void Tweens::ResumeAll()
{
    for (const auto& tween : s_Running->m_All)
        tween->m_IsPausedByGame = false;
}
}
