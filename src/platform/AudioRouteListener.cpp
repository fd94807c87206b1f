/*
 * Turns the device's reports into one call per change, leaving out a route that is the same as
 * before.
 */
#include "platform/AudioRouteListener.h"

#include "core/extensions/DelegateExtensions.h"

namespace game
{
ENGINE_FIELDS(AudioRouteListener, &AudioRouteListener::AudioRouteChangedCallback)

void AudioRouteListener::AudioRouteChangedCallback(const std::string& newAudioRoute)
{
    if (newAudioRoute == m_CurrentAudioRoute)
        return;
    // Set before the call, so that a listener who asks for the current route gets the new one.
    m_CurrentAudioRoute = newAudioRoute;
    SafeInvoke(m_OnAudioRouteChanged, newAudioRoute);
}
}
