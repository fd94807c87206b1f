#pragma once

#include "audio/VoiceoverResource.h"
#include "engine/audio/AudioSource.h"

namespace game
{
// What the one who asks for a line wants to hear of it. Each call is given the copy of the resource that is played.
struct sVoiceoverCallbacks
{
    using Callback = std::function<void(Ref<VoiceoverResource>)>;

    // Also those that were never heard, for whatever reason, report a start and an end; so whoever waits for a line goes on.
    Callback m_OnStart, m_OnEnd;
    Callback m_OnPause, m_OnResume;
    // Another one has cut it off; the end follows.
    Callback m_OnInterrupt;
    // It won't be heard; the start and the end follow.
    Callback m_OnIgnore;
};

// A line that somebody has asked for, on its way from the request to its end.
class ManagedVoiceover
{
public:
    ManagedVoiceover(Held<VoiceoverResource> resource, Ref<AudioSource> audioSource, sVoiceoverCallbacks callbacks);

    Ref<VoiceoverResource> Resource() const { return m_Resource; }
    // Whether they say the same.
    bool operator==(const ManagedVoiceover& other) const { return VoiceoverResource::AreEqual(m_Resource, other.m_Resource); }

    // Lines share a source as a rule, so it may be another one that is heard.
    bool IsPlaying() const { return m_AudioSource && m_AudioSource->IsPlaying(); }
    void Play();
    void Stop();
    void Pause();
    void Resume();

    // Measured when it starts, since a collection has moved on by the time that its line ends.
    float PlaybackDuration();
    void ResetTimers();

    using Moment = sVoiceoverCallbacks::Callback sVoiceoverCallbacks::*;
    void Tell(Moment moment) const;
    void SetCallbacks(Ref<AudioSource> audioSource, sVoiceoverCallbacks callbacks);
    // Those added later are called later. The number is for RemoveCallbacks.
    int AddCallbacks(sVoiceoverCallbacks callbacks);
    void RemoveCallbacks(int id) { m_Callbacks.erase(id); }
    // But it still tells when it is ignored.
    void ClearCallbacks();

    // Seconds on the clock of the sound: since it was asked for, since it can't be said again, and since it began.
    float m_DelayTime = 0, m_DisableTime = 0, m_PlaybackTime = 0;
    // It was asked for too soon after the last time.
    bool m_IsTooSoon = false;

private:
    void EndWithClip();

    Held<VoiceoverResource> m_Resource;
    Ref<AudioSource> m_AudioSource;
    std::map<int, sVoiceoverCallbacks> m_Callbacks;
    int m_LastCallbacks = 0;
    float m_PlaybackDuration = 0;
};
}
