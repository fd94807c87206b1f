/*
 * Drives up to three sources as one sound. Play starts the beginning and schedules the loop behind
 * it, Stop silences both and plays the end, and Kill silences all three. Pausing and volume reach
 * each source that exists, while m_Volume keeps the volume asked for, so that it can be restored
 * after Mute.
 */
#include "audio/LoopingSFX.h"

namespace game
{
LoopingSFX::LoopingSFX(std::string tag, Ref<AudioSource> begin, Ref<AudioSource> loop, Ref<AudioSource> end, float volume)
    : m_Tag(std::move(tag)), m_Sources{begin, loop, end}, m_Volume(volume)
{
}

void LoopingSFX::Play()
{
    const auto& [begin, loop, end] = m_Sources;
    if (!loop)
        return;
    if (!begin || !begin->Clip())
        return loop->Play();
    if (begin->IsPlaying() || loop->IsPlaying())
        return;
    begin->Play();
    // Scheduled now instead of started once the beginning is over, so that waiting for a frame
    // can't open a gap.
    loop->PlayAt(begin->EndTime());
}

void LoopingSFX::Pause()
{
    for (const Ref<AudioSource>& source : m_Sources)
        if (source)
            source->Pause();
}

void LoopingSFX::Resume()
{
    for (const Ref<AudioSource>& source : m_Sources)
        if (source)
            source->Unpause();
}

void LoopingSFX::Stop()
{
    const auto& [begin, loop, end] = m_Sources;
    // Asked before the sources stop, since afterwards the beginning and the loop no longer count.
    const bool wasHeard = IsPlaying();
    // Paused ones too, or they would be heard again after the pause.
    for (const Ref<AudioSource>& source : {begin, loop})
        if (source)
            source->Stop();
    if (wasHeard && end && !end->IsPlaying())
        end->Play();
}

void LoopingSFX::Kill()
{
    for (const Ref<AudioSource>& source : m_Sources)
        if (source)
            source->Stop();
}

bool LoopingSFX::IsPlaying() const
{
    return std::ranges::any_of(m_Sources, [](const Ref<AudioSource>& source) { return source && source->IsPlaying(); });
}

bool LoopingSFX::IsPaused() const
{
    return std::ranges::any_of(m_Sources, [](const Ref<AudioSource>& source) { return source && source->IsPaused(); });
}

void LoopingSFX::SetVolume(float volume)
{
    m_Volume = volume;
    SetVolumes(volume);
}

void LoopingSFX::SetVolumes(float volume)
{
    for (const Ref<AudioSource>& source : m_Sources)
        if (source)
            source->SetVolume(volume);
}
}
