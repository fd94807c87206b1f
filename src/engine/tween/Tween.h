#pragma once

#include "engine/base/Bind.h"
#include "engine/scene/World.h"
#include "engine/tween/TweenState.h"

namespace engine
{
// A change that goes on by itself, such as a tile that grows or a bag that flies into its place:
//
//     m_Flight = MoveTo(bag, place, 0.3f).Ease(eEase::OUT_BACK).OnComplete(this, &RewardScreen::Open);
//
// What such a function gives is the tween, to be stopped by it later; copies are the same tween. One that is over, or none,
// can be asked and stopped like any other, and nothing happens. It starts from the values that hold when it begins to move,
// and ends by itself, without a callback, when its target is destroyed. Without an ease it ends gently (OUT_QUAD).
class Tween
{
public:
    Tween() = default;
    explicit Tween(std::shared_ptr<TweenState> state) : m_State(std::move(state)) {}

    const Tween& Ease(engine::Ease ease) const;
    const Tween& Ease(eEase ease, float overshoot = engine::Ease::OVERSHOOT, float period = engine::Ease::PERIOD) const;
    // Once, before the first pass.
    const Tween& Delay(float seconds) const;
    // So many passes in all.
    const Tween& Loops(int passes, eLoop loop = eLoop::RESTART) const;
    const Tween& Forever(eLoop loop = eLoop::RESTART) const { return Loops(-1, loop); }
    // The time that it was given is a speed, in units a second.
    const Tween& AtSpeed() const;
    // Not slowed down by long frames.
    const Tween& InRealTime() const;
    // To be stopped with others, by whoever has started them.
    const Tween& Of(Ref<Object> owner) const;

    // Callbacks are lambdas, or an object and one of its functions, which is left out once the object is gone. They may stop
    // this and other tweens, start new ones and destroy objects.
    //
    // When it begins to move, and after each step.
    template <class... Call>
    const Tween& OnStart(const Call&... call) const
    {
        return Set(&TweenState::m_OnStart, Bind(call...));
    }
    template <class... Call>
    const Tween& OnStep(const Call&... call) const
    {
        return Set(&TweenState::m_OnStep, Bind(call...));
    }
    // Once, after all passes, with the end value set.
    template <class... Call>
    const Tween& OnComplete(const Call&... call) const
    {
        return Set(&TweenState::m_OnComplete, Bind(call...));
    }
    // Once at any end, before OnComplete.
    template <class... Call>
    const Tween& OnKill(const Call&... call) const
    {
        return Set(&TweenState::m_OnKill, Bind(call...));
    }

    // Leaves the value where it is.
    void Kill() const;
    // Jumps to the end, as if it had got there.
    void Complete() const;
    void Pause() const;
    void Resume() const;
    // False while it is paused, also by the game.
    bool IsPlaying() const;
    bool IsOver() const { return !m_State || m_State->IsOver(); }
    // None for one that changes a plain value; it tests false when it is destroyed.
    Ref<Object> Target() const { return m_State ? m_State->m_Target : nullptr; }
    // For a routine: `co_yield tween.ToEnd();`
    Wait ToEnd() const;

protected:
    friend class Tweens;
    friend class Sequence;

    static TweenState::SharedCall Bind(TweenState::Call call);
    template <class Target, class Method>
        requires std::is_member_function_pointer_v<Method>
    static TweenState::SharedCall Bind(const Target& target, Method method)
    {
        return Bind(engine::Bind(target, method));
    }
    const Tween& Set(TweenState::SharedCall TweenState::* call, TweenState::SharedCall value) const;

    std::shared_ptr<TweenState> m_State;
};

// All that run.
class Tweens
{
public:
    // Begins in the next tween phase.
    static Tween Start(Ref<Object> target, std::unique_ptr<Motion> motion, float seconds, const Ease& ease = eEase::OUT_QUAD);

    // All that change this object, component or material, or one property of it; also steps of sequences.
    static void Kill(Ref<Object> target);
    // All that were given to this owner.
    static void KillOf(Ref<Object> owner);
    static bool IsPlaying(Ref<Object> target);

    // The game-wide pause stops those that run at that moment, and later resumes just those.
    static void PauseAll();
    static void ResumeAll();
};
}
