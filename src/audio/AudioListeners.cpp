/*
 * Keeps one listener for each kind of camera and the current kind, both for the run. Register and
 * SetCurrent end in the same pass over the map, which enables the listener of the current kind and
 * disables the rest.
 */
#include "audio/AudioListeners.h"

namespace game
{
namespace
{
struct sListeners
{
    std::map<eAudioListenerType, Ref<Component>> m_All;
    eAudioListenerType m_Current = eAudioListenerType::NONE;
};
PerRun<sListeners> s_Listeners;
}

void AudioListeners::Register(eAudioListenerType type, Ref<Component> listener)
{
    s_Listeners->m_All[type] = listener;
    // Choosing the same kind again brings the newcomer into line with the others.
    SetCurrent(s_Listeners->m_Current);
}

Ref<Component> AudioListeners::Get(eAudioListenerType type)
{
    const auto found = s_Listeners->m_All.find(type);
    return found == s_Listeners->m_All.end() ? nullptr : found->second;
}

void AudioListeners::SetCurrent(eAudioListenerType type)
{
    s_Listeners->m_Current = type;
    // An entry stays when its listener is gone, so each is tested before use.
    for (const auto& [camera, listener] : s_Listeners->m_All)
        if (listener)
            listener->SetEnabled(camera == type);
}

eAudioListenerType AudioListeners::Current() { return s_Listeners->m_Current; }
}
