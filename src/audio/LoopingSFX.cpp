#include "audio/LoopingSFX.h"

namespace game
{
namespace
{
bool IsUnderWay(const Ref<AudioSource>& source) { return source && source->SamplePosition() > 0; }
}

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
    const auto first = std::ranges::find_if(m_Sources, IsUnderWay);
    if (first != m_Sources.end())
        return (*first)->Unpause();
    // Paused in the very moment of its start, if at all.
    for (const Ref<AudioSource>& source : m_Sources)
        if (source)
            source->Unpause();
}

void LoopingSFX::Stop()
{
    const auto& [begin, loop, end] = m_Sources;
    // Paused ones too, or they would be heard again after the pause.
    for (const Ref<AudioSource>& source : {begin, loop})
        if (source)
            source->Stop();
    if (end && !end->IsPlaying())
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
    return std::ranges::any_of(m_Sources, [](const Ref<AudioSource>& source) { return IsUnderWay(source) && !source->IsPlaying(); });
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
