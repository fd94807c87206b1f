#pragma once

#include "engine/tween/Tween.h"

namespace engine
{
// Tweens one after another or side by side, which are delayed, repeated and stopped like one:
//
//     Sequence().Append(ScaleTo(gear, 1.2f, 0.1f)).Join(TurnBy(gear, {0, 360, 0}, 0.1f)).Call(this, &Gear::Land).Interval(0.5f);
//
// It ends early when all that its steps still have to change has been stopped or destroyed. Steps call back as they do by
// themselves, in each pass.
class Sequence : public Tween
{
public:
    Sequence();

    // After all that is there.
    const Sequence& Append(const Tween& step) const;
    // Together with what was added last.
    const Sequence& Join(const Tween& step) const;
    // At a time since the beginning.
    const Sequence& Insert(float seconds, const Tween& step) const;
    const Sequence& Interval(float seconds) const;
    template <class... What>
    const Sequence& Call(const What&... call) const
    {
        return AddCall(-1, Bind(call...));
    }
    template <class... What>
    const Sequence& CallAt(float seconds, const What&... call) const
    {
        return AddCall(seconds, Bind(call...));
    }

private:
    const Sequence& Add(double start, const Tween& step) const;
    // At the end when the time is below 0.
    const Sequence& AddCall(double start, TweenState::SharedCall call) const;
    class SequenceSteps& Steps() const;
};
}
