#pragma once

#include "engine/Engine.h"
#include "engine/animation/AnimationController.h"

namespace game
{
// Clips that a state machine got while the game runs. Each takes the place of one of the controller's placeholders, which are
// called Custom000, Custom001 and so on.
class RuntimeClips
{
public:
    static constexpr std::string_view NAME_PREFIX = "Custom";

    void SetController(Held<OverrideController> controller);

    // How many there can be.
    int MaxCount() const;
    // False, and a warning, when all places are taken.
    bool Add(Held<AnimationClip> clip);
    void Remove(std::string_view name);
    // By its own name, or by that of its placeholder. None of this name.
    Ref<AnimationClip> Find(std::string_view name) const;
    // The state that plays the clip of this name: its placeholder's, else its own.
    std::string StateOf(const std::string& name) const;

private:
    struct sPlace
    {
        std::string m_State;
        Held<AnimationClip> m_Clip;
    };

    Held<OverrideController> m_Controller;
    std::map<std::string, sPlace, std::less<>> m_Places;
};
}
