#pragma once

#include "engine/tween/TweenState.h"

#include <vector>

namespace engine
{
// The steps of a sequence, led by the sequence's own time.
class SequenceSteps : public Motion
{
public:
    struct sStep
    {
        double m_Start;
        // One of the two.
        std::shared_ptr<TweenState> m_Tween;
        TweenState::SharedCall m_Call;
        bool m_IsDone = false;

        double End() const { return m_Tween ? m_Start + m_Tween->Length() : m_Start; }
    };

    void Add(sStep step);
    // Until the last step has ended.
    double Length() const { return m_Length; }
    // When the step that was added last begins.
    double LastStart() const { return m_LastStart; }
    void AddPause(double seconds) { m_Length += seconds; }

    void Apply(double ratio, double passes) override;
    void NextPass(eLoop loop) override;
    void Stop() override;

    // Calls with all steps when it is a sequence, and with the tween itself.
    template <class Call>
    static void ForEach(const std::shared_ptr<TweenState>& tween, Call& call)
    {
        if (auto* const steps = dynamic_cast<SequenceSteps*>(tween->m_Motion.get()))
        {
            for (std::size_t i = 0; i < steps->m_Steps.size(); ++i)
                if (const std::shared_ptr<TweenState> step = steps->m_Steps[i].m_Tween)
                    ForEach(step, call);
            steps->EndWhenLost();
        }
        call(*tween);
    }

    // The sequence that it is the motion of.
    TweenState* m_Owner = nullptr;

private:
    void GoOn(double time);
    void GoBack(double time);
    // Ends the sequence when there is nothing left that it could change.
    void EndWhenLost();

    std::vector<sStep> m_Steps;
    double m_Length = 0, m_LastStart = 0;
    double m_Time = 0;
    bool m_IsBack = false, m_IsHome = false;
};
}
