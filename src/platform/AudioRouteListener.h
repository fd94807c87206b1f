#pragma once

#include "core/singletons/SingletonComponent.h"

namespace game
{
// Remembers where the device's sound goes, for devices that say so.
class AudioRouteListener : public SingletonComponent<AudioRouteListener>
{
    ENGINE_CLASS(AudioRouteListener, SingletonComponent<AudioRouteListener>)

public:
    static constexpr const char *SPEAKER_ROUTE = "Speaker", *HEADPHONES_ROUTE = "Headphones", *AIRPLAY_ROUTE = "Airplay";

    // "Unknown" until the device has told.
    const std::string& CurrentAudioRoute() const { return m_CurrentAudioRoute; }
    // Hears of each change.
    std::function<void(const std::string& newAudioRoute)> m_OnAudioRouteChanged;

private:
    // From the device.
    void AudioRouteChangedCallback(const std::string& newAudioRoute);

    std::string m_CurrentAudioRoute = "Unknown";
};
}
