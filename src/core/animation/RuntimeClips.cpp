/*
 * Puts clips into a controller's placeholder states and records, under each clip's name, which
 * state it took. That record decides which states are free, so adding, removing and looking up all
 * rely on it. A controller has to be set first: without one there are no places.
 */
#include "core/animation/RuntimeClips.h"

#include "engine/data/Format.h"

namespace game
{
void RuntimeClips::SetController(Held<OverrideController> controller)
{
    m_Controller = std::move(controller);
    // The recorded states belong to the controller before, so they mean nothing for the new one.
    m_Places.clear();
}

int RuntimeClips::MaxCount() const
{
    if (!m_Controller)
        return 0;
    // Add expects these to be numbered from 000 without gaps: with 3 it tries Custom000 to
    // Custom002.
    const auto clips = m_Controller->Base()->Clips();
    return int(
        std::ranges::count_if(clips, [](const Ref<AnimationClip>& clip) { return clip->Name().find(NAME_PREFIX) != std::string::npos; }));
}

bool RuntimeClips::Add(Held<AnimationClip> clip)
{
    const auto isTaken = [this](const std::string& state)
    { return std::ranges::any_of(m_Places, [&](const auto& place) { return place.second.m_State == state; }); };
    // Comes before the search, so that a clip of the same name frees its place and can be replaced
    // even when all are taken.
    Remove(clip->Name());
    for (int number = 0; number < MaxCount(); ++number)
        if (const std::string state = Format("{0}{1:D3}", NAME_PREFIX, number); !isTaken(state))
        {
            m_Controller->SetClip(state, clip);
            m_Places[clip->Name()] = {state, clip};
            return true;
        }
    LogWarning(
        Format("All places for clips are taken (>= {0}). Remove those that are not needed, or give the controller more.", MaxCount()));
    return false;
}

void RuntimeClips::Remove(std::string_view name)
{
    const auto found = m_Places.find(name);
    if (found == m_Places.end())
        return;
    m_Controller->SetClip(found->second.m_State, {});
    m_Places.erase(found);
}

Ref<AnimationClip> RuntimeClips::Find(std::string_view name) const
{
    const auto isMeant = [&](const auto& place) { return place.first == name || place.second.m_State == name; };
    const auto found = std::ranges::find_if(m_Places, isMeant);
    return found == m_Places.end() ? Ref<AnimationClip>() : Ref<AnimationClip>(found->second.m_Clip);
}

std::string RuntimeClips::StateOf(const std::string& name) const
{
    const auto found = m_Places.find(name);
    return found == m_Places.end() ? name : found->second.m_State;
}
}
