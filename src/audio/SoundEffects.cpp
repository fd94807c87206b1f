/*
 * Plays short effects on a small ring of audio sources, and taps on a separate one, m_UISFX. The
 * PlaySFX() overloads come down to PlaySFXOnAudioSource(), at once or through a routine that
 * waits. Both groups have a pause flag of their own; PauseAllSFX() switches them together with the
 * voices. MakeUISource() has to run before the functions that use m_UISFX.
 */
#include "audio/SoundEffects.h"

#include "audio/AudioManager.h"
#include "engine/base/Random.h"

namespace game
{
void SoundEffects::MakeUISource() { m_UISFX = m_Manager.Owner()->AddComponent<AudioSource>(); }

void SoundEffects::PlaySFX(Ref<AudioClip> clip, float delay, float volume)
{
    if (!clip || m_IsSFXPaused)
        return;
    if (delay <= 0)
        return PlaySFXOnAudioSource(clip, volume);
    m_DelayedSFX.Stop();
    m_DelayedSFX = m_Manager.Start(PlaySFXWithDelay(clip, delay, volume));
}

void SoundEffects::PlaySFX(std::string_view path, bool isLocalized, float delay, float volume)
{
    // Asked here too, so that no clip is loaded for a sound that would be dropped.
    if (!m_IsSFXPaused)
        PlaySFX(AudioClips::LoadSFXClip(path, isLocalized), delay, volume);
}

Routine SoundEffects::PlaySFXWithDelay(Ref<AudioClip> clip, float delay, float volume)
{
    co_yield Seconds(delay);
    PlaySFXOnAudioSource(clip, volume);
}

void SoundEffects::PlaySFXOnAudioSource(Ref<AudioClip> clip, float volume)
{
    // m_Current moves one place at a time, so a missing source is always the one just past the
    // end. With three sources and number 2 busy it becomes 3 and a fourth is made; after a busy
    // number 9 it goes back to 0.
    if (m_Current < 0 || IsAudioSourcePlaying(m_Sources[m_Current]))
        m_Current = (m_Current + 1) % SOURCE_COUNT;
    if (m_Current == int(m_Sources.size()))
        m_Sources.push_back(m_Manager.Owner()->AddComponent<AudioSource>());

    const Ref<AudioSource> source = m_Sources[m_Current];
    // After a full round this source may still be playing or paused.
    source->Stop();
    source->SetClip(clip);
    source->SetPitch(1);
    // A muted sound runs on silently, so it still takes up its source.
    source->SetVolume(m_Manager.IsSFXMuted() ? 0 : volume);
    source->Play();
}

void SoundEffects::PlayRandomSFX(const std::vector<Ref<AudioClip>>& clips)
{
    if (!clips.empty())
        PlaySFX(clips[GlobalRandom().Int(0, int(clips.size()))]);
}

void SoundEffects::PlayRandomSFX(const std::vector<std::string>& paths, bool isLocalized, float delay)
{
    if (!paths.empty())
        PlaySFX(paths[GlobalRandom().Int(0, int(paths.size()))], isLocalized, delay);
}

void SoundEffects::TryPlaySFX(const std::string& name)
{
    const auto isPlaying = [&](const Ref<AudioSource>& source) { return source->IsPlaying() && source->Clip()->Name() == name; };
    if (std::ranges::none_of(m_Sources, isPlaying))
        PlaySFX(name);
}

bool SoundEffects::IsSFXPlaying(Ref<AudioClip> clip) const
{
    return std::ranges::any_of(m_Sources, [&](const Ref<AudioSource>& source) { return source->IsPlaying() && source->Clip() == clip; });
}

bool SoundEffects::IsAudioSourcePlaying(Ref<AudioSource> source) { return source && (source->IsPlaying() || source->IsPaused()); }

Ref<AudioSource> SoundEffects::GetCurrentSFXAudioSource() const { return m_Current < 0 ? Ref<AudioSource>() : m_Sources[m_Current]; }

void SoundEffects::StopSFX()
{
    for (const Ref<AudioSource>& source : m_Sources)
        source->Stop();
}

void SoundEffects::StopSFX(Ref<AudioClip> clip)
{
    for (const Ref<AudioSource>& source : m_Sources)
        if (source->Clip() == clip)
            source->Stop();
}

void SoundEffects::StopSFX(const std::string& name)
{
    for (const Ref<AudioSource>& source : m_Sources)
        if (const Ref<AudioClip> clip = source->Clip(); clip && clip->Name() == name)
            source->Stop();
}

void SoundEffects::PauseSFX()
{
    // A second pause changes nothing, and ResumeSFX() acts only after a pause: calls aren't
    // counted.
    if (std::exchange(m_IsSFXPaused, true))
        return;
    for (const Ref<AudioSource>& source : m_Sources)
        source->Pause();
}

void SoundEffects::ResumeSFX()
{
    if (!std::exchange(m_IsSFXPaused, false))
        return;
    for (const Ref<AudioSource>& source : m_Sources)
        source->Unpause();
}

void SoundEffects::PauseUISFX()
{
    if (!std::exchange(m_IsUISFXPaused, true))
        m_UISFX->Pause();
}

void SoundEffects::ResumeUISFX()
{
    if (std::exchange(m_IsUISFXPaused, false))
        m_UISFX->Unpause();
}

void SoundEffects::PauseAllSFX(bool isPaused)
{
    if (isPaused)
    {
        PauseSFX();
        PauseUISFX();
        m_Manager.PauseVOSFX();
    }
    else
    {
        ResumeSFX();
        m_Manager.ResumeVOSFX();
        ResumeUISFX();
    }
}

// It plays at the volume its source has, which SetVolumeOfAllSFX() sets, and not at m_SFXVolume.
void SoundEffects::PlayUISFX(Ref<AudioClip> clip, bool isOneShot)
{
    if (!clip)
        return;
    m_UISFX->SetClip(clip);
    isOneShot ? m_UISFX->PlayOneShot(clip) : m_UISFX->Play();
}

void SoundEffects::StopUISFX()
{
    m_UISFX->Stop();
    m_UISFX->SetClip({});
}

void SoundEffects::SetSFXVolume(float volume)
{
    // 1.2 isn't cut down to 1 but ignored, and so is NaN, which fails both comparisons.
    if (volume >= 0 && volume <= 1)
        m_SFXVolume = volume;
}

// Overrides what each sound was started with, also of those under way; the next sound on a source
// brings its own volume again.
void SoundEffects::SetVolumeOfAllSFX(float volume, float uiVolume)
{
    m_UISFX->SetVolume(uiVolume);
    for (const Ref<AudioSource>& source : m_Sources)
        source->SetVolume(volume);
}
}
