#pragma once

#include "engine/animation/AnimationClip.h"

namespace engine
{
struct sAnimationState
{
    // That of its clip, if it has none of its own.
    std::string m_Name;
    Held<AnimationClip> m_Clip;
    ENGINE_RECORD(m_Name, m_Clip)
};

// A way from one state to another.
struct sAnimationTransition
{
    // Empty for any state.
    std::string m_From;
    std::string m_To;
    // What sets it off. Without one it is taken when the clip of `m_From` has ended.
    std::string m_Trigger;
    float m_FadeSeconds = 0;
    ENGINE_RECORD(m_From, m_To, m_Trigger, m_FadeSeconds)
};

// States of which one is active at a time. The first is where it begins.
struct sAnimationLayer
{
    std::vector<sAnimationState> m_States;
    std::vector<sAnimationTransition> m_Transitions;
    ENGINE_RECORD(m_States, m_Transitions)
};

// What an Animator can do: states with a clip each, and what leads from one to the next. A trigger that has the name of a state
// always leads there.
class AnimationController : public Asset
{
    ENGINE_CLASS(AnimationController, Asset)

public:
    static Held<AnimationController> Make(std::string name, std::vector<sAnimationLayer> layers);

    virtual const std::vector<sAnimationLayer>& Layers() const { return m_Layers; }
    // What a state plays. None for one that does nothing.
    virtual Ref<AnimationClip> ClipOf(const sAnimationState& state) const { return state.m_Clip; }
    // Each once, in the order of the states.
    std::vector<Ref<AnimationClip>> Clips() const;

private:
    std::vector<sAnimationLayer> m_Layers;
};

// Another controller in which some clips are replaced. Animators notice when they are rebound.
class OverrideController : public AnimationController
{
    ENGINE_CLASS(OverrideController, AnimationController)

public:
    static Held<OverrideController> Make(Held<AnimationController> base, std::string name = {});

    Ref<AnimationController> Base() const { return m_Base; }
    // In place of the base's clip of this name; none brings that back.
    void SetClip(std::string_view original, Held<AnimationClip> clip);

    const std::vector<sAnimationLayer>& Layers() const override;
    Ref<AnimationClip> ClipOf(const sAnimationState& state) const override;

private:
    Held<AnimationController> m_Base;
    std::map<std::string, Held<AnimationClip>, std::less<>> m_Clips;
};
}
