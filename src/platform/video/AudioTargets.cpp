/*
 * Passes the steps of a film's playback on to an audio source. Each step asks GetAudioSource anew,
 * so AudioManagerTarget changes only where the source comes from and inherits the rest. Without a
 * source, the steps do nothing.
 */
#include "platform/video/AudioTargets.h"

#include "audio/AudioManager.h"

namespace game
{
ENGINE_FIELDS(AudioTarget, m_Volume)
ENGINE_FIELDS(AudioSourceTarget, m_AudioSource)
ENGINE_FIELDS(AudioManagerTarget)
ENGINE_FIELDS(AudioDeviceTarget)

void AudioSourceTarget::OnPlaybackStarted()
{
    if (const Ref<AudioSource> source = GetAudioSource(); source && !source->IsPlaying())
        source->Play();
}

void AudioSourceTarget::OnPlaybackPaused()
{
    if (const Ref<AudioSource> source = GetAudioSource())
        source->Pause();
}

void AudioSourceTarget::OnPlaybackResumed()
{
    if (const Ref<AudioSource> source = GetAudioSource())
        source->Unpause();
}

void AudioSourceTarget::OnPlaybackStopped()
{
    if (const Ref<AudioSource> source = GetAudioSource())
        source->Stop();
}

void AudioSourceTarget::OnPlaybackPositionModified(float ratio)
{
    // A ratio of 0.25 in a clip of length 80 gives 20; 1.5 is held to 1, the clip's end.
    if (const Ref<AudioSource> source = GetAudioSource(); source && source->Clip())
        source->SetPosition(source->Clip()->Length() * std::clamp(ratio, 0.0f, 1.0f));
}

Ref<AudioSource> AudioManagerTarget::GetAudioSource() const
{
    const Ref<AudioManager> manager = AudioManager::Instance();
    return manager ? manager->VideoAudioSource() : Ref<AudioSource>();
}
}
