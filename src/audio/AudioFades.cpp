/*
 * Runs volume fades as routines that take one step a frame. FadeIn and FadeOut each own a Ramp,
 * which enters itself in m_Ramps when it is made and leaves when it is destroyed. The queries,
 * StopFade and ApplyFades work on that list. Taking a ramp out of it is how a fade is stopped: the
 * routine notices at its next step and ends.
 */
#include "audio/AudioFades.h"

#include "audio/AudioManager.h"

namespace game
{
// Known to the manager from the beginning of a fade to its end, also when that comes early.
class AudioFades::Ramp
{
public:
    // The source's former ramp is taken out before this one is entered, so a source has one entry
    // at most. The initial volume is applied at once, before playing starts or a frame passes.
    Ramp(AudioFades& fades, const AudioFadeParams& fade, bool isOut)
        : m_Fade(fade), m_IsOut(isOut), m_Fades(fades), m_Volume(fade.m_InitialVolume)
    {
        m_Fades.StopFade(fade.m_Source);
        m_Fades.m_Ramps.push_back(this);
        Apply();
    }
    // The list holds the ramp's address, and a copy would not be entered in it.
    Ramp(const Ramp&) = delete;
    Ramp& operator=(const Ramp&) = delete;
    ~Ramp() { std::erase(m_Fades.m_Ramps, this); }

    // One frame further. False once the end is reached, or when it was stopped.
    bool Step()
    {
        if (IsStopped())
            return false;
        m_Elapsed += FrameTime();
        // A source that has gone ends the fade too. The end volume is then taken as it is instead
        // of being worked out: from 0 to 0.8 in 1 second, 0.5 seconds give 0.4 and 1.02 seconds
        // give 0.8.
        const bool isOver = m_Elapsed >= m_Fades.m_FadeTime || !m_Fade.m_Source;
        m_Volume = isOver ? m_Fade.m_EndVolume : Lerp(m_Fade.m_InitialVolume, m_Fade.m_EndVolume, m_Elapsed / m_Fades.m_FadeTime);
        Apply();
        return !isOver;
    }
    bool IsStopped() const { return std::ranges::find(m_Fades.m_Ramps, this) == m_Fades.m_Ramps.end(); }

    void Apply() const
    {
        const AudioManager& manager = m_Fades.m_Manager;
        const bool isMuted = m_Fade.m_Tag.empty() ? manager.IsMusicMuted() : manager.IsSFXMuted();
        if (m_Fade.m_Source)
            m_Fade.m_Source->SetVolume(isMuted ? 0 : m_Volume);
    }

    // Refers to the routine's own parameter. That outlives the ramp, since a coroutine destroys
    // its locals before its parameters.
    const AudioFadeParams& m_Fade;
    const bool m_IsOut;

private:
    AudioFades& m_Fades;
    float m_Volume;
    float m_Elapsed = 0;
};

void AudioFades::SetFadeTime(float seconds)
{
    if (seconds > 0)
        m_FadeTime = seconds;
}

const AudioFades::Ramp* AudioFades::Find(Ref<AudioSource> source) const
{
    const auto found = std::ranges::find_if(m_Ramps, [&](const Ramp* ramp) { return ramp->m_Fade.m_Source == source; });
    return found == m_Ramps.end() ? nullptr : *found;
}

// Without a fade Find gives null, which is not in the list, so nothing is erased.
void AudioFades::StopFade(Ref<AudioSource> source) { std::erase(m_Ramps, Find(source)); }

bool AudioFades::IsFadingOut(Ref<AudioSource> source) const
{
    const Ramp* const ramp = Find(source);
    return ramp && ramp->m_IsOut;
}

float AudioFades::VolumeAfterFade(Ref<AudioSource> source) const
{
    const Ramp* const ramp = Find(source);
    // Without a fade the source itself is read, so it must not be null.
    return ramp ? ramp->m_Fade.m_EndVolume : source->Volume();
}

void AudioFades::ApplyFades()
{
    for (const Ramp* const ramp : m_Ramps)
        ramp->Apply();
}

Routine AudioFades::FadeIn(AudioFadeParams fade)
{
    if (!fade.m_Source || !fade.m_Source->Clip())
        co_return;
    Ramp ramp(*this, fade, false);
    if (fade.m_StopOnEnd)
        fade.m_Source->PlayOneShot(fade.m_Source->Clip());
    else if (!fade.m_Source->IsPlaying())
        fade.m_Source->Play();
    while (ramp.Step())
        co_yield NextFrame();
    m_Manager.RemoveLoopingSFXRoutine(fade.m_Tag);
}

Routine AudioFades::FadeOut(AudioFadeParams fade)
{
    if (!fade.m_Source || !fade.m_Source->Clip())
        co_return;
    Ramp ramp(*this, fade, true);
    while (ramp.Step())
        co_yield NextFrame();
    // A stopped fade must leave the source alone, since another fade may have it now or it is
    // meant to play on. A fade that ran to its end is still in the list here, because the ramp
    // leaves only when it is destroyed.
    if (ramp.IsStopped())
        co_return;
    if (fade.m_Source && !fade.m_StopOnEnd)
        fade.m_Source->Pause();
    else if (fade.m_Source)
    {
        fade.m_Source->Stop();
        fade.m_Source->SetClip({});
        if (!fade.m_Tag.empty())
            m_Manager.RemoveLoopingSFX(fade.m_Tag);
    }
    m_Manager.RemoveLoopingSFXRoutine(fade.m_Tag);
}
}
