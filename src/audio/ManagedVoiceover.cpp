/*
 * Plays one spoken line on a source that is handed in, and tells sets of callbacks, kept by
 * number, when it pauses or goes on. Play and Resume set the time at which the source has to end,
 * and Pause puts it off. SetCallbacks exchanges the source and all callbacks together.
 */
#include "audio/ManagedVoiceover.h"

#include "core/extensions/DelegateExtensions.h"
#include "persistence/saving/UserPreferences.h"

namespace game
{
ManagedVoiceover::ManagedVoiceover(Held<VoiceoverResource> resource, Ref<AudioSource> audioSource, sVoiceoverCallbacks callbacks)
    : m_Resource(std::move(resource))
{
    SetCallbacks(audioSource, std::move(callbacks));
}

void ManagedVoiceover::Play()
{
    const Ref<AudioClip> clip = m_Resource->GetAudioClip();
    if (!clip || !m_AudioSource)
        return;
    m_AudioSource->Stop();
    m_AudioSource->SetClip(clip);
    // With voiceovers switched off the line still runs, at volume 0, and so takes the same time.
    m_AudioSource->SetVolume(UserPreferences::VoiceoversEnabled() ? 1 : 0);
    m_AudioSource->Play();
    EndWithClip();
}

// Also on a source that repeats its clips.
void ManagedVoiceover::EndWithClip()
{
    // At audio time 100, a clip of 5 seconds that stands at 2 ends at 103.
    if (const Ref<AudioClip> clip = m_AudioSource->Clip())
        m_AudioSource->EndAt(AudioTime() + clip->Length() - m_AudioSource->Position());
}

void ManagedVoiceover::Stop()
{
    if (m_AudioSource)
        m_AudioSource->Stop();
}

void ManagedVoiceover::Pause()
{
    if (m_AudioSource)
    {
        m_AudioSource->Pause();
        // The end set before would otherwise come during the pause. Resume works it out anew from
        // the position reached.
        m_AudioSource->EndAt(std::numeric_limits<double>::max());
    }
    Tell(&sVoiceoverCallbacks::m_OnPause);
}

void ManagedVoiceover::Resume()
{
    if (m_AudioSource)
    {
        m_AudioSource->Unpause();
        EndWithClip();
    }
    Tell(&sVoiceoverCallbacks::m_OnResume);
}

float ManagedVoiceover::PlaybackDuration()
{
    // 0 stands for not asked yet, so ResetTimers makes the next call ask the resource again.
    if (m_PlaybackDuration == 0)
        m_PlaybackDuration = m_Resource->PlaybackDuration();
    return m_PlaybackDuration;
}

void ManagedVoiceover::ResetTimers() { m_DelayTime = m_DisableTime = m_PlaybackTime = m_PlaybackDuration = 0; }

// Over a copy, since a callback may change them. One that fails, such as that of an object that is gone, must not keep the
// others from speaking.
void ManagedVoiceover::Tell(Moment moment) const
{
    for (const auto& [id, callbacks] : std::map(m_Callbacks))
        Guarded(&*m_Resource, "callback of a spoken line", [&] { SafeInvoke(callbacks.*moment, m_Resource); });
}

void ManagedVoiceover::SetCallbacks(Ref<AudioSource> audioSource, sVoiceoverCallbacks callbacks)
{
    m_AudioSource = audioSource;
    m_Callbacks.clear();
    AddCallbacks(std::move(callbacks));
}

int ManagedVoiceover::AddCallbacks(sVoiceoverCallbacks callbacks)
{
    // The count goes on after the map is cleared, so a number from before doesn't come to mean a
    // newer set.
    m_Callbacks[++m_LastCallbacks] = std::move(callbacks);
    return m_LastCallbacks;
}

void ManagedVoiceover::ClearCallbacks()
{
    // The entries keep their numbers and m_OnIgnore, while their other callbacks become empty.
    for (auto& [id, callbacks] : m_Callbacks)
        callbacks = {.m_OnIgnore = callbacks.m_OnIgnore};
}
}
