/*
 * Builds controllers and answers which clips they play. Clips() goes through the virtual Layers()
 * and ClipOf(), so on an OverrideController it lists the clips after replacement. With a base,
 * that class hands on the base's layers as they are and swaps a clip only at the moment ClipOf()
 * is asked for it.
 */
#include "engine/animation/AnimationController.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(AnimationController, m_Layers)
ENGINE_FIELDS(OverrideController, m_Base)

Held<AnimationController> AnimationController::Make(std::string name, std::vector<sAnimationLayer> layers)
{
    const Held<AnimationController> controller = MakeAsset<AnimationController>(std::move(name));
    controller->m_Layers = std::move(layers);
    return controller;
}

std::vector<Ref<AnimationClip>> AnimationController::Clips() const
{
    std::vector<Ref<AnimationClip>> clips;
    for (const sAnimationLayer& layer : Layers())
        for (const sAnimationState& state : layer.m_States)
            if (const Ref<AnimationClip> clip = ClipOf(state); clip && std::find(clips.begin(), clips.end(), clip) == clips.end())
                clips.push_back(clip);
    return clips;
}

Held<OverrideController> OverrideController::Make(Held<AnimationController> base, std::string name)
{
    const Held<OverrideController> controller = MakeAsset<OverrideController>(std::move(name));
    controller->m_Base = std::move(base);
    return controller;
}

void OverrideController::SetClip(std::string_view original, Held<AnimationClip> clip)
{
    if (clip)
        m_Clips[std::string(original)] = std::move(clip);
    else if (const auto found = m_Clips.find(original); found != m_Clips.end())
        m_Clips.erase(found);
}

const std::vector<sAnimationLayer>& OverrideController::Layers() const { return m_Base ? m_Base->Layers() : AnimationController::Layers(); }

Ref<AnimationClip> OverrideController::ClipOf(const sAnimationState& state) const
{
    // The base answers first, so entries go by the names that it gives out: if the base is itself
    // an override that turns Walk into Limp, only an entry for Limp works here. A state without a
    // clip cannot be given one.
    const Ref<AnimationClip> original = m_Base ? m_Base->ClipOf(state) : AnimationController::ClipOf(state);
    const auto replaced = original ? m_Clips.find(original->Name()) : m_Clips.end();
    return replaced != m_Clips.end() && replaced->second ? Ref<AnimationClip>(replaced->second) : original;
}
}
