/*
 * Joins music, effects, looping and positional sounds in one manager and plays voice-over and
 * video through sources of its own. OnCreate claims the single instance and makes the sources, on
 * which the other methods rely. Losing the focus pauses the channels that were running and notes
 * them, and regaining it works through those notes. Mute, pause and the voice-over switch are
 * separate flags, so one can change without losing the others.
 */
#include "audio/AudioManager.h"

#include "core/singletons/SingletonComponent.h"
#include "core/time/PauseManager.h"

namespace game
{
ENGINE_FIELDS(AudioManager)

namespace
{
PerRun<Ref<AudioManager>> s_Instance;
// Nothing makes it anew in the same run.
PerRun<bool> s_IsDestroyed;
}

// Each row has the test for paused, the call that pauses, the call that resumes, and whether the
// channel has to stay silent while the game is paused. Focus changes, PauseAll and ResumeAll all
// go through these rows, so a channel that is added here takes part in each of them.
const AudioManager::sChannel AudioManager::CHANNELS[] = {
    {&AudioManager::AreLoopingSFXPaused, &AudioManager::PauseAllLoopingSFX, &AudioManager::ResumeAllLoopingSFX, true},
    {&AudioManager::MusicPaused, &AudioManager::PauseMusic, &AudioManager::PlayMusic, false},
    {&AudioManager::IsSFXPaused, &AudioManager::PauseSFX, &AudioManager::ResumeSFX, true},
    {&AudioManager::IsUIMusicSilent, &AudioManager::PauseUIMusic, &AudioManager::PlayUIMusic, false},
    {&AudioManager::IsUISFXPaused, &AudioManager::PauseUISFX, &AudioManager::ResumeUISFX, false},
    {&AudioManager::IsVOSFXPaused, &AudioManager::PauseVOSFX, &AudioManager::ResumeVOSFX, true},
};

AudioManager::AudioManager()
    : AudioFades(*this), Music(*this), BackgroundMusic(*this), SoundEffects(*this), LoopingSounds(*this), PositionalSounds(*this)
{
}

bool AudioManager::IsInstanceNull() { return !*s_Instance; }

Ref<AudioManager> AudioManager::Instance()
{
    // The result of the call is not needed, because OnCreate of the manager sets the instance.
    // After destruction or quitting none is made, so callers get null for the rest of the run.
    if (IsInstanceNull() && !*s_IsDestroyed)
        FindOrMakeSingleton(StaticClass());
    return *s_Instance;
}

void AudioManager::OnCreate()
{
    // A second one does nothing.
    if (!IsInstanceNull())
        return SetEnabled(false);
    *s_Instance = this;
    MakeMusicSources();
    m_VOSFX = Owner()->AddComponent<AudioSource>();
    MakeUISource();
    m_Narrator = Owner()->AddComponent<AudioSource>();
    m_Video = Owner()->AddComponent<AudioSource>();
    m_Narrator->SetSpeech(true);
    Owner()->KeepAcrossScenes();
    MakePools();
}

void AudioManager::OnStart() { LoadTileClips(); }

void AudioManager::OnFrame() { FollowSwitches(m_IsSFXMuted, IsSFXPaused(), AreLoopingSFXPaused()); }

void AudioManager::OnAppFocus(bool isFocused)
{
    m_IsFocused = isFocused;
    FollowFocus();
}

// The player may have left or come back while it was off.
void AudioManager::SetShouldHandleFocusChange(bool shouldHandle)
{
    m_ShouldHandleFocusChange = shouldHandle;
    FollowFocus();
}

void AudioManager::FollowFocus()
{
    // A second manager left OnCreate before making its sources, so it must not touch the channels.
    if (!m_ShouldHandleFocusChange || *s_Instance != this)
        return;
    // The notes are emptied before anything resumes, so a repeated call finds nothing to do. A
    // channel held back by a pause leaves the notes as well, so whatever ends the pause has to
    // resume it.
    if (m_IsFocused)
    {
        // If the game was paused meanwhile, its own sounds wait for its end.
        for (const sChannel* const channel : std::exchange(m_PausedByFocus, {}))
            if (!channel->m_IsOfGame || !PauseManager::IsPaused())
                (this->*channel->m_Resume)();
    }
    else if (!PauseManager::IsPaused())
        for (const sChannel& channel : CHANNELS)
            if (!(this->*channel.m_IsPaused)())
            {
                (this->*channel.m_Pause)();
                // Only a channel that was running is noted. One that was already paused for
                // another reason stays so when the focus returns.
                m_PausedByFocus.push_back(&channel);
            }
}

void AudioManager::OnAppQuit()
{
    if (*s_Instance != this)
        return;
    *s_IsDestroyed = true;
    *s_Instance = nullptr;
    RemoveAllLoopingSFX();
}

void AudioManager::OnDestroy()
{
    if (*s_Instance != this)
        return;
    *s_IsDestroyed = true;
    // Routines end first, so no fade goes on while the sounds are being stopped.
    StopRoutines();
    StopAllLoopingSFX();
    StopVOSFX();
    *s_Instance = nullptr;
}

void AudioManager::PauseAll()
{
    // Notes nothing for the focus, so channels paused here while the game has the focus stay
    // paused when it goes and comes back.
    for (const sChannel& channel : CHANNELS)
        (this->*channel.m_Pause)();
}

void AudioManager::ResumeAll()
{
    for (const sChannel& channel : CHANNELS)
        (this->*channel.m_Resume)();
}

void AudioManager::StopAllAudio()
{
    // Voice-over and video are not stopped from here; they have StopVOSFX and StopVideoSource.
    StopAllLoopingSFX();
    StopSFX();
    StopMusic(false);
    StopUIMusic(false);
}

void AudioManager::ResetVolume()
{
    ResetMusicVolume();
    if (!m_IsSFXMuted)
    {
        m_VOSFX->SetVolume(m_VOSFXVolume);
        SetVolumeOfAllSFX(SFXVolume(), SFXVolume());
    }
    m_Narrator->SetVolume(SFXVolume());
    // Comes last, since the calls before set volumes anew and a source in the middle of a fade has
    // to go back to where its ramp is.
    ApplyFades();
}

void AudioManager::MuteSFX(bool isMuted)
{
    // Without a change no volume is touched and no event is raised.
    if (isMuted == m_IsSFXMuted)
        return;
    m_IsSFXMuted = isMuted;
    // The chosen volume is kept in m_VOSFXVolume, so 0.8 goes to 0 when muted and back to 0.8
    // afterwards.
    m_VOSFX->SetVolume(isMuted ? 0 : m_VOSFXVolume);
    SetVolumeOfAllSFX(isMuted ? 0 : SFXVolume(), isMuted ? 0 : 1);
    MuteLoopingSFX(isMuted);
    ApplyFades();
    OnSFXStatusChanged.Raise(isMuted);
}

void AudioManager::PlayVOSFX(std::string_view path)
{
    // The overload tests the same, but testing here first saves looking up a clip that would not
    // be played.
    if (!m_IsVOSFXPaused && m_IsVOEnabled)
        PlayVOSFX(FindVO(path, m_UseLocalizedVO));
}

void AudioManager::PlayVOSFX(Ref<AudioClip> clip, float volumeFactor)
{
    if (!clip || m_IsVOSFXPaused || !m_IsVOEnabled)
        return;
    // Listeners hear that the line before has ended before the next begins. The event also comes
    // when nothing was playing.
    StopVOSFX();
    m_VOSFX->SetClip(clip);
    m_VOSFX->SetVolume(m_VOSFXVolume * volumeFactor);
    m_VOSFX->Play();
}

void AudioManager::StopVOSFX()
{
    m_VOSFX->Stop();
    m_VOSFX->SetClip({});
    OnVOSFXStopped.Raise();
}

void AudioManager::PauseVOSFX()
{
    // The exchange sets the flag and gives its old value, so a second pause does nothing. While it
    // is set, PlayVOSFX drops new lines and does not keep them for later.
    if (!std::exchange(m_IsVOSFXPaused, true))
        m_VOSFX->Pause();
}

void AudioManager::ResumeVOSFX()
{
    // Without a pause before it, this does nothing. Otherwise the line goes on from where it was
    // paused.
    if (std::exchange(m_IsVOSFXPaused, false))
        m_VOSFX->Unpause();
}

void AudioManager::EnableVO(bool isEnabled)
{
    if (isEnabled == m_IsVOEnabled)
        return;
    // Set before the line is stopped, so a listener of OnVOSFXStopped that asks for another line
    // at once is turned away.
    m_IsVOEnabled = isEnabled;
    if (!isEnabled && IsAudioSourcePlaying(m_VOSFX))
        StopVOSFX();
    m_VOSFX->SetVolume(isEnabled ? m_VOSFXVolume : 0);
}

void AudioManager::PlayVideoSource(Ref<AudioClip> clip, bool isLooping)
{
    // Without a source, as on a second manager, the call does nothing.
    if (!m_Video)
        return;
    m_Video->SetClip(clip);
    m_Video->SetLooping(isLooping);
    // The position belongs to the clip, so it is set after it. A clip that is played again starts
    // from its beginning.
    m_Video->SetSamplePosition(0);
    m_Video->Play();
}

void AudioManager::StopVideoSource()
{
    if (m_Video)
        m_Video->Stop();
}

void AudioManager::PauseVideoSource()
{
    if (m_Video)
        m_Video->Pause();
}

void AudioManager::ResumeVideoSource()
{
    if (m_Video)
        m_Video->Unpause();
}
}
