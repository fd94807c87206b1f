/*
 * Keeps looping sounds in a map by tag, with at most one stored routine for each tag, which fades
 * the sound or waits until its end is over. Playing adds sources to the manager's object or
 * restarts those of a known tag. Stopping fades the loop or plays the end before the sound is
 * removed. Whether effects are muted and whether all loops are paused decides how a sound starts.
 */
#include "audio/LoopingSounds.h"

#include "audio/AudioManager.h"
#include "core/time/StoppableRoutine.h"

namespace game
{
namespace
{
Ref<AudioSource> MakeSource(AudioManager& manager, Ref<AudioClip> clip, float volume, bool isLooping = false)
{
    // A part without a clip gets no source, which LoopingSFX takes as a part that it doesn't have.
    if (!clip)
        return {};
    const Ref<AudioSource> source = manager.Owner()->AddComponent<AudioSource>();
    source->SetClip(clip);
    source->SetLooping(isLooping);
    source->SetVolume(volume);
    return source;
}
}

void LoopingSounds::PlayLoopingSFX(const std::string& tag, Ref<AudioClip> begin, Ref<AudioClip> loop, Ref<AudioClip> end, float volume,
                                   bool isFadingIn)
{
    if (!loop)
        return;
    if (LoopingSFX* const present = Find(tag))
    {
        Restart(*present, volume, isFadingIn);
        return LogWarning("Can't play the looping SFX, \"" + tag + "\" already exists in the AudioManager.");
    }

    // Muted sounds run on at 0. With a volume of 0.8 the sources start at 0, but the LoopingSFX
    // keeps 0.8 to restore later.
    const float startVolume = m_Manager.IsSFXMuted() ? 0 : volume;
    const auto makeEdge = [&](Ref<AudioClip> clip) { return isFadingIn ? Ref<AudioSource>() : MakeSource(m_Manager, clip, startVolume); };
    LoopingSFX looping(tag, makeEdge(begin), MakeSource(m_Manager, loop, startVolume, true), makeEdge(end), volume);
    // The map holds a copy, but both share the same sources, so what is done to the local one
    // below reaches the stored one.
    m_LoopingSFXs.emplace(tag, looping);
    // A muted or paused sound starts without its fade: at 0 while muted, otherwise at its volume
    // and held until the pause ends.
    if (isFadingIn && !m_Manager.IsSFXMuted() && !m_IsPausedLoopingSFX)
        return StartFadeIn(looping, volume);
    looping.Play();
    if (m_IsPausedLoopingSFX)
        looping.Pause();
}

void LoopingSounds::Restart(LoopingSFX& looping, float volume, bool isFadingIn)
{
    // A restart during the pause is dropped, and the sound later goes on from where it was held.
    if (m_IsPausedLoopingSFX)
        return;
    // Stop would play the end right before the new start.
    looping.Kill();
    if (isFadingIn && !m_Manager.IsSFXMuted())
        return StartFadeIn(looping, volume);
    // A fade or a pending removal would otherwise go on and work against the restarted sound.
    // StartFadeIn needs no such call, since starting a routine stops the one before.
    StopLoopingSFXRoutine(looping.Tag());
    // A fade may have left it quiet.
    if (!m_Manager.IsSFXMuted())
        looping.RestoreVolume();
    looping.Play();
}

void LoopingSounds::StartFadeIn(const LoopingSFX& looping, float volume)
{
    StartLoopingSFXRoutine(looping.Tag(), m_Manager.FadeIn({looping.Tag(), looping.Sources()[1], 0, volume}));
}

void LoopingSounds::PlayLoopingSFX(const std::string& tag, Ref<AudioClip> loop, float volume, bool isFadingIn)
{
    PlayLoopingSFX(tag, {}, loop, {}, volume, isFadingIn);
}

void LoopingSounds::PlayLoopingSFX(const std::string& tag, std::string_view beginPath, std::string_view loopPath, std::string_view endPath,
                                   float volume, bool isFadingIn)
{
    PlayLoopingSFX(tag, AudioClips::GetSFXClip(beginPath), AudioClips::GetSFXClip(loopPath), AudioClips::GetSFXClip(endPath), volume,
                   isFadingIn);
}

void LoopingSounds::PlayLoopingSFX(const std::string& tag, std::string_view path, float volume, bool isFadingIn)
{
    PlayLoopingSFX(tag, AudioClips::GetSFXClip(path), volume, isFadingIn);
}

void LoopingSounds::StopLoopingSFX(const std::string& tag, bool isFadingOut)
{
    LoopingSFX* const looping = Find(tag);
    if (!looping)
        return;
    const auto& [begin, loop, end] = looping->Sources();
    // Stopping again lets the running fade finish instead of starting it over.
    if (m_Manager.IsFadingOut(loop))
        return;
    // Its beginning doesn't fade, and is cut off instead.
    const bool isLoopHeard = loop->IsPlaying() && !(begin && begin->IsPlaying()) && !m_Manager.IsSFXMuted();
    // Begins at the volume heard now: stopped halfway through a fade-in at 0.3, it goes from 0.3
    // to 0 without a jump.
    if (isFadingOut && isLoopHeard)
        return StartLoopingSFXRoutine(tag, m_Manager.FadeOut({tag, loop, loop->Volume(), 0, true}));
    looping->Stop();
    // At once, since the game may be paused.
    if (!looping->IsPlaying())
        return RemoveLoopingSFX(tag);
    StartLoopingSFXRoutine(tag, RemoveLoopingSFXObject(tag));
}

Routine LoopingSounds::RemoveLoopingSFXObject(std::string tag)
{
    // The tag is looked up anew in each frame, since the entry may be erased in between and a kept
    // pointer would dangle. A paused end counts as well, so that a pause doesn't cut it off.
    for (const LoopingSFX* looping; (looping = Find(tag)) && (looping->IsPlaying() || looping->IsPaused());)
        co_yield NextFrame();
    RemoveLoopingSFX(tag);
}

void LoopingSounds::RemoveLoopingSFX(const std::string& tag)
{
    // The routine goes first, so that no fade is left to work on destroyed sources.
    StopLoopingSFXRoutine(tag);
    if (const LoopingSFX* const looping = Find(tag))
        DestroySources(*looping);
    m_LoopingSFXs.erase(tag);
}

void LoopingSounds::DestroySources(const LoopingSFX& looping)
{
    for (const Ref<AudioSource>& source : looping.Sources())
        if (source)
        {
            source->Stop();
            Destroy(source);
        }
}

void LoopingSounds::RemoveAllLoopingSFX()
{
    StopAllLoopingSFXRoutines();
    for (const auto& [tag, looping] : m_LoopingSFXs)
        DestroySources(looping);
    m_LoopingSFXs.clear();
}

void LoopingSounds::PauseLoopingSFX(const std::string& tag)
{
    if (LoopingSFX* const looping = Find(tag))
        looping->Pause();
}

void LoopingSounds::ResumeLoopingSFX(const std::string& tag)
{
    if (LoopingSFX* const looping = Find(tag))
        looping->Resume();
}

void LoopingSounds::PauseAllLoopingSFX()
{
    // Pauses aren't counted: after two of them, one resume is enough.
    if (std::exchange(m_IsPausedLoopingSFX, true))
        return;
    for (auto& [tag, looping] : m_LoopingSFXs)
        looping.Pause();
}

void LoopingSounds::ResumeAllLoopingSFX()
{
    if (!std::exchange(m_IsPausedLoopingSFX, false))
        return;
    for (auto& [tag, looping] : m_LoopingSFXs)
    {
        if (!m_Manager.IsSFXMuted())
            looping.RestoreVolume();
        looping.Resume();
    }
    // RestoreVolume has put sounds in the middle of a fade at their full volume, so the fades have
    // to set theirs again.
    m_Manager.ApplyFades();
}

void LoopingSounds::ChangeLoopingSFXVolume(const std::string& tag, float volume)
{
    LoopingSFX* const looping = Find(tag);
    if (!looping || m_Manager.IsFadingOut(looping->Sources()[1]))
        return;
    // A fade-in that is still running would overwrite the new volume.
    m_Manager.StopFade(looping->Sources()[1]);
    looping->SetVolume(volume);
}

float LoopingSounds::GetLoopingSFXVolume(const std::string& tag) const
{
    // The first source with a clip answers. While effects are muted this can be 0, not the volume
    // asked for.
    if (const auto found = m_LoopingSFXs.find(tag); found != m_LoopingSFXs.end())
        for (const Ref<AudioSource>& source : found->second.Sources())
            if (source && source->Clip())
                return source->Volume();
    return -1;
}

void LoopingSounds::StartLoopingSFXRoutine(const std::string& tag, Routine routine)
{
    StopLoopingSFXRoutine(tag);
    // A routine that is over at once isn't stored, as there is nothing left to stop.
    if (const StartedRoutine started = StartStoppableRoutine(&m_Manager, std::move(routine)); !started.IsOver())
        m_LoopingSFXRoutines[tag] = started;
}

void LoopingSounds::StopLoopingSFXRoutine(const std::string& tag)
{
    if (const auto found = m_LoopingSFXRoutines.find(tag); found != m_LoopingSFXRoutines.end())
    {
        found->second.Stop();
        m_LoopingSFXRoutines.erase(tag);
    }
}

void LoopingSounds::StopAllLoopingSFXRoutines()
{
    for (auto& [tag, routine] : m_LoopingSFXRoutines)
        routine.Stop();
    m_LoopingSFXRoutines.clear();
}

void LoopingSounds::MuteLoopingSFX(bool isMuted)
{
    for (auto& [tag, looping] : m_LoopingSFXs)
        isMuted ? looping.Mute() : looping.RestoreVolume();
}

LoopingSFX* LoopingSounds::Find(const std::string& tag)
{
    const auto found = m_LoopingSFXs.find(tag);
    // The pointer holds until this tag is erased, since a std::map leaves its other elements in
    // place.
    return found == m_LoopingSFXs.end() ? nullptr : &found->second;
}
}
