#pragma once

#include "engine/base/Object.h"
#include "engine/tween/Ease.h"

#include <memory>

namespace engine
{
enum class eLoop
{
    // Each pass begins where the first did.
    RESTART,
    // There and back; two passes bring it home.
    YOYO,
    // Each pass goes on from the end of the last.
    INCREMENTAL,
};

// What a tween does to its target.
class Motion
{
public:
    virtual ~Motion() = default;

    // The start is taken when the tween really begins, after its delay.
    virtual void Begin() {}
    // The same way once more, from where it has led to.
    virtual void BeginAgain() { Begin(); }
    // 0 is the start and 1 the end, which is set exactly. When passes go on from one another, so many whole ways are behind it.
    virtual void Apply(double ratio, double passes) = 0;
    // From start to end, for tweens that are given a speed.
    virtual float Distance() const { return 1; }

    // For sequences: a pass is over and another begins; all is over.
    virtual void NextPass(eLoop) {}
    virtual void Stop() {}
};

// One run of a motion, from its delay to its end. Sequences are made of these; the handles that the game holds are Tween.
class TweenState
{
public:
    using Call = std::function<void()>;
    // Also held by whoever runs it, since it may set another in its own place.
    using SharedCall = std::shared_ptr<const Call>;

    TweenState(Ref<Object> target, std::unique_ptr<Motion> motion, double seconds, Ease ease);

    // To a time since its beginning. True once the end has been reached; the callbacks of the end are not called yet.
    bool GoTo(double time);
    // Sets the values of a time before the end again, without any callback.
    void Show(double time);

    // Stays where it is.
    void Kill();
    void Complete();
    // Without a callback, as when the target is gone.
    void Drop();
    // Once it is over: of what the callbacks hold. Handles may be kept for long.
    void LetGo();
    // The next time it moves, it goes on from where it is.
    void GoOnFromHere() { m_IsToGoOn = m_HasBegun; }
    bool IsOver() const { return m_IsOver; }
    bool IsTargetGone() const { return m_HasTarget && !m_Target; }
    // With its delay and all passes.
    double Length() const;

    // Calls back, unless the target is gone. What it throws ends that call only.
    void Tell(SharedCall call) const;

    Ref<Object> m_Target;
    // Several tweens that are stopped together: the id of the component that has started them.
    std::uint64_t m_Group = 0;
    bool m_HasTarget;
    std::unique_ptr<Motion> m_Motion;
    double m_Delay = 0, m_Seconds;
    // 0 when it has a duration.
    float m_Speed = 0;
    // Below 0 without an end.
    int m_Passes = 1;
    eLoop m_Loop = eLoop::RESTART;
    Ease m_Ease;
    bool m_IsInRealTime = false;
    SharedCall m_OnStart, m_OnStep, m_OnComplete, m_OnKill;

    double m_Time = 0;
    bool m_IsPaused = false, m_IsPausedByGame = false;
    bool m_IsInSequence = false;

private:
    // Of those without a delay.
    struct sPlace
    {
        double m_Pass, m_Ratio;
        bool m_IsEnd;
    };
    sPlace PlaceAt(double time) const;
    void Apply(const sPlace& place);
    void Begin();

    bool m_HasBegun = false, m_IsToGoOn = false, m_IsOver = false, m_IsKillTold = false;
    double m_Pass = 0;
};
}
