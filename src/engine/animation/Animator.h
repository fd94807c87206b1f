#pragma once

#include "engine/animation/Animated.h"
#include "engine/animation/AnimationController.h"
#include "engine/animation/ClipRun.h"

namespace engine
{
// A state machine that plays clips on its object: what a controller describes, in the state in which this one is.
class Animator : public Animated
{
    ENGINE_CLASS(Animator, Animated)

public:
    // Scales the speed of everything; below 0 clips run backwards. 1 at first.
    static constexpr std::string_view SPEED = "__Speed__";

    Ref<AnimationController> Controller() const { return m_Controller; }
    // Begins anew.
    void SetController(Held<AnimationController> controller);
    // Begins anew, after clips were replaced or objects below have changed.
    void Rebind();

    // Leads to the state of this name, or whatever else the controller says, in the next frame. It stays set until it is used.
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    float GetNumber(std::string_view name) const;
    void SetNumber(std::string_view name, float number) { m_Numbers[std::string(name)] = number; }

    // At once, on the first layer that has such a state, from a part of its clip on. False when there is none.
    bool Play(std::string_view state, float part = 0);
    // Blends over from what is shown now.
    bool CrossFade(std::string_view state, float seconds);
    // Until something is played or a trigger is set. Everything stays as it is.
    void Stop();

    // The name of the present state; empty without one.
    std::string_view State(std::size_t layer = 0) const;
    bool IsInState(std::string_view state) const;

protected:
    void OnCreate() override;
    void Animate(float seconds) override;

private:
    struct sLayer
    {
        std::string m_State;
        ClipRun m_Run;
        // What it is leaving.
        ClipRun m_Before;
        float m_FadeSeconds = 0, m_FadeTime = 0;
        // Another number for each state that is entered, so that whoever is in the middle of one notices.
        int m_Serial = 0;
    };

    bool Enter(std::string_view state, float part, float fadeSeconds);
    void Enter(std::size_t layer, const sAnimationState& state, float part, float fadeSeconds);
    void FollowTriggers();
    void FollowEnd(std::size_t layer);
    void AnimateLayer(std::size_t layer, float seconds);

    Held<AnimationController> m_Controller;

    std::vector<sLayer> m_Layers;
    int m_LastSerial = 0;
    std::vector<std::string> m_Triggers;
    std::map<std::string, float, std::less<>> m_Numbers{{std::string(SPEED), 1.0f}};
    bool m_IsStopped = false;
};
}
