/*
 * Plays one clip of a list at a time, chosen by name, through a ClipRun that Play() makes anew.
 * Animate() advances it, which calls events, then applies the pose and ends playing once a clip
 * that does not loop has arrived. Events and hooks may call Play() or Stop(); both change the
 * serial, by which Animate() sees that its run is no longer the one to go on with.
 */
#include "engine/animation/ClipPlayer.h"

#include <algorithm>

namespace engine
{
ENGINE_FIELDS(ClipPlayer, m_Clips, m_PlaysAutomatically, m_Wrap)

void ClipPlayer::OnEnable()
{
    Super::OnEnable();
    // Only the first enabling starts the clip by itself. Play() sets the flag too, so a clip
    // played and stopped before that is not started again.
    if (!std::exchange(m_HasBegun, true) && m_PlaysAutomatically && !m_IsPlaying)
        Play();
}

Ref<AnimationClip> ClipPlayer::Find(std::string_view clip) const
{
    const auto found = std::find_if(m_Clips.begin(), m_Clips.end(), [&](const auto& one) { return one && one->Name() == clip; });
    return found == m_Clips.end() ? nullptr : Ref<AnimationClip>(*found);
}

void ClipPlayer::AddClip(Held<AnimationClip> clip)
{
    std::erase_if(m_Clips, [&](const auto& one) { return one && one->Name() == clip->Name(); });
    m_Clips.push_back(std::move(clip));
}

bool ClipPlayer::Play() { return !m_Clips.empty() && m_Clips[0] && Play(m_Clips[0]->Name()); }

bool ClipPlayer::Play(std::string_view name)
{
    const Ref<AnimationClip> clip = Find(name);
    if (!clip)
    {
        LogWarning(Describe() + " has no clip \"" + std::string(name) + "\"");
        return false;
    }
    ++m_Serial;
    m_HasBegun = m_IsPlaying = true;
    const bool isLooping = m_Wrap == eWrap::DEFAULT ? clip->IsLooping() : m_Wrap == eWrap::LOOP;
    // The speed decides the starting place only here: a later change of sign turns the clip round
    // where it is.
    m_Run = ClipRun(Owner(), clip, isLooping, Speed(name) < 0 ? clip->Length() : 0);
    return true;
}

void ClipPlayer::Stop()
{
    ++m_Serial;
    m_IsPlaying = false;
}

bool ClipPlayer::IsPlaying(std::string_view clip) const { return m_IsPlaying && m_Run.Clip() && m_Run.Clip()->Name() == clip; }

float ClipPlayer::Length(std::string_view clip) const
{
    const Ref<AnimationClip> found = Find(clip);
    return found ? found->Length() : 0;
}

float ClipPlayer::Speed(std::string_view clip) const
{
    const auto found = m_Speeds.find(clip);
    return found == m_Speeds.end() ? 1 : found->second;
}

void ClipPlayer::SetSpeed(std::string_view clip, float speed) { m_Speeds[std::string(clip)] = speed; }

void ClipPlayer::Animate(float seconds)
{
    if (!m_IsPlaying)
        return;
    if (!m_Run.Clip())
        return Stop();
    const Ref<ClipPlayer> self = this;
    const int serial = m_Serial;
    // Read once for the frame. SetSpeed() in an event leaves the serial alone, so the rest of this
    // step still runs at the old speed.
    const float speed = Speed(m_Run.Clip()->Name());
    const auto isStillSo = [&] { return self && serial == m_Serial; };
    m_Run.Advance(seconds * speed, std::ref(isStillSo));
    if (!isStillSo())
        return;
    m_Run.Apply();
    if (isStillSo() && m_Run.IsAtEnd(speed < 0))
        m_IsPlaying = false;
}
}
