/*
 * Plays pieces of music on two sources, so that in a crossfade the next comes up on one while the
 * last goes down on the other. MakeMusicSources has to run first, since the rest uses the sources
 * without a check. PlayMusic chooses the way, Prepare makes the chosen source m_Current, and Leave
 * lets the other go; volume changes and ducking then work on m_Current. Fades and the ducking
 * routine run in m_Manager. The muted and paused flags decide whether a new piece fades, waits or
 * stays silent.
 */
#include "audio/Music.h"

#include "audio/AudioManager.h"

namespace game
{
void Music::MakeMusicSources()
{
    const Ref<SceneObject> sources = World::Current().Create("MusicSources", m_Manager.Owner());
    const auto makeSource = [&](const char* name) { return World::Current().Create(name, sources)->AddComponent<AudioSource>(); };
    m_First = makeSource("Music1");
    m_Second = makeSource("Music2");
    m_Current = m_First;
    m_UIMusic = makeSource("UIMusic");
    m_UIMusic->SetLooping(true);
}

void Music::PlayMusic(Ref<AudioClip> clip, bool isCrossfading, float volume, bool isOneShot, int startSample)
{
    if (!clip)
        return;
    // A muted source stands at 0 and can't tell what to come back to, so the volume is kept here;
    // MuteMusic and DuckMusic get it through VolumeOfPiece.
    m_IsPlayingCustomMusicVolume = volume != m_MusicVolume;
    if (m_IsPlayingCustomMusicVolume)
        m_CustomMusicVolume = volume;
    if (m_Current->IsPlaying() && m_Current->Clip() == clip && !m_Manager.IsFadingOut(m_Current))
        return;
    // It would bring the new piece to the volume of the old one.
    m_DuckingRoutine.Stop();
    const sPiece piece{clip, volume, isOneShot, startSample};
    if (!isCrossfading || m_IsMusicPaused || m_IsMusicMuted)
        PlayAtOnce(piece);
    else
        Crossfade(piece);
}

void Music::PlayAtOnce(const sPiece& piece)
{
    // While muted the source keeps its 0; MuteMusic gives it the volume of the piece later.
    if (!m_IsMusicMuted)
        m_First->SetVolume(piece.m_Volume);
    Prepare(m_First, piece);
    if (piece.m_IsOneShot)
        m_First->PlayOneShot(piece.m_Clip);
    else
        m_First->Play();
    // So that it begins when the pause ends.
    if (m_IsMusicPaused)
        m_First->Pause();
    Leave(m_Second, false);
}

void Music::Crossfade(const sPiece& piece)
{
    // When two are heard, the quieter one makes room at once.
    const auto loudness = [](const Ref<AudioSource>& source) { return source->IsPlaying() ? source->Volume() : 0; };
    // With 0.8 on m_First and 0.3 on m_Second, m_First fades out and m_Second is taken over. When
    // neither plays it is 0 against 0, and m_First gets the piece.
    const auto [last, next] = loudness(m_First) > loudness(m_Second) ? std::pair(m_First, m_Second) : std::pair(m_Second, m_First);
    Prepare(next, piece);
    Leave(last, true);
    StartFadeIn({{}, next, 0, piece.m_Volume, piece.m_IsOneShot});
}

void Music::Prepare(Ref<AudioSource> source, const sPiece& piece)
{
    m_Current = source;
    m_Manager.StopFade(source);
    source->Stop();
    source->SetClip(piece.m_Clip);
    source->SetSamplePosition(piece.m_StartSample);
}

void Music::StartFadeIn(AudioFadeParams fade) { m_Manager.Start(m_Manager.FadeIn(std::move(fade))); }

void Music::Leave(Ref<AudioSource> source, bool isFading)
{
    // A source that isn't heard has nothing to fade, so its clip is dropped at once. One that is
    // already fading out is left to that fade.
    if (!isFading || !source->IsPlaying())
    {
        m_Manager.StopFade(source);
        source->Stop();
        source->SetClip({});
    }
    else if (!m_Manager.IsFadingOut(source))
        m_Manager.Start(m_Manager.FadeOut({{}, source, source->Volume(), 0, true}));
}

void Music::PlayMusicAtTime(std::string_view path, float seconds)
{
    // The start is counted in samples: 2.5 seconds at 44100 a second are sample 110250. The volume
    // is 1, whatever m_MusicVolume is.
    if (const Ref<AudioClip> clip = AudioClips::GetMusicClip(path))
        PlayMusic(clip, false, 1, false, int(clip->SampleRate() * seconds));
}

void Music::PlayMusicInSync(Ref<AudioClip> clip, bool isCrossfading)
{
    // Has to be read first, since PlayMusic may make the other source m_Current.
    const float time = m_Current->IsPlaying() ? m_Current->Position() : 0;
    PlayMusic(clip, isCrossfading);
    if (clip && time <= clip->Length())
        m_Current->SetPosition(time);
}

void Music::PlayMusicClipOnce(std::string_view path) { m_Manager.PlaySFX(AudioClips::GetMusicClip(path)); }

void Music::StopMusic(bool isFading)
{
    Leave(m_First, isFading && !m_IsMusicMuted);
    Leave(m_Second, isFading && !m_IsMusicMuted);
}

void Music::PauseMusic()
{
    m_IsMusicPaused = true;
    m_First->Pause();
    m_Second->Pause();
}

void Music::PlayMusic()
{
    m_IsMusicPaused = false;
    m_First->Unpause();
    m_Second->Unpause();
}

void Music::SetMusicAsLooping(bool isLooping)
{
    m_First->SetLooping(isLooping);
    m_Second->SetLooping(isLooping);
}

std::string Music::PlayingMusicClipName() const
{
    const Ref<AudioClip> clip = PlayingMusicClip();
    return clip ? clip->Name() : "";
}

bool Music::IsMusicStaying(std::string_view name) const { return PlayingMusicClipName() == name && !m_Manager.IsFadingOut(m_Current); }

void Music::SetBaseMusicVolume(float volume)
{
    if (volume >= 0 && volume <= 1)
        m_MusicVolume = volume;
}

void Music::SetMusicVolume(float volume)
{
    // A piece on its way out must not be brought back, and a muted one must stay silent. Ducking
    // comes through here each frame and relies on it.
    if (m_IsMusicMuted || m_Manager.IsFadingOut(m_Current))
        return;
    m_Manager.StopFade(m_Current);
    m_Current->SetVolume(volume);
}

void Music::FadeMusicVolume(float from, float to)
{
    if (!m_IsMusicMuted && !m_IsMusicPaused && !m_Manager.IsFadingOut(m_Current))
        StartFadeIn({{}, m_Current, from, to});
}

void Music::MuteMusic(bool isMuted)
{
    if (isMuted == m_IsMusicMuted)
        return;
    m_IsMusicMuted = isMuted;
    for (const Ref<AudioSource>& source : {m_First, m_Second, m_UIMusic})
        source->SetVolume(isMuted ? 0 : VolumeOfPiece());
    m_Manager.ApplyFades();
    OnMusicStatusChanged.Raise(isMuted);
}

void Music::ResetMusicVolume()
{
    if (m_IsMusicMuted)
        return;
    m_First->SetVolume(m_MusicVolume);
    m_Second->SetVolume(m_MusicVolume);
    m_UIMusic->SetVolume(1);
}

void Music::PlayUIMusic(Ref<AudioClip> clip, bool isFadingIn)
{
    if (!clip)
        return;
    const bool isNew = !m_UIMusic->Clip() || m_UIMusic->Clip()->Name() != clip->Name();
    if (isNew)
        m_UIMusic->SetClip(clip);
    if (isNew || m_Manager.IsFadingOut(m_UIMusic))
    {
        // Music caught while fading out turns round where it is: at 0.4 it rises from 0.4 to 1,
        // while a new clip rises from 0.
        if (isFadingIn && !m_IsMusicMuted)
            return StartFadeIn({{}, m_UIMusic, isNew ? 0 : m_UIMusic->Volume(), 1});
        // A fade may have left it silent.
        m_Manager.StopFade(m_UIMusic);
        SetUIMusicVolume(1);
    }
    PlayUIMusic();
}

void Music::PlayUIMusic()
{
    if (m_UIMusic->Clip() && !m_UIMusic->IsPlaying())
        m_UIMusic->Play();
}

void Music::StopUIMusic(bool isFading) { Leave(m_UIMusic, isFading); }

void Music::SetUIMusicVolume(float volume)
{
    if (!m_IsMusicMuted)
        m_UIMusic->SetVolume(volume);
}

void Music::DuckMusic(float duckedVolume, float seconds, float volumeChangePerSecond)
{
    // Read before the cancelling, which jumps to the restored volume; the new ducking then goes
    // down from here without a leap.
    const float presentVolume = m_Current->Volume();
    // Brings back the volume that is to be restored.
    CancelMusicDuckingRoutine();
    // The volume to come back to. A muted source stands at 0, so there it is taken from the piece.
    const float volume = m_IsMusicMuted ? VolumeOfPiece() : m_Manager.VolumeAfterFade(m_Current);
    // From 1 to 0.2 at 2 per second takes 0.4 seconds each way; of 3 seconds in all, 2.2 are left
    // for staying down.
    const float transition = (volume - duckedVolume) / volumeChangePerSecond;
    StartDucking({volume, transition, seconds - 2 * transition, duckedVolume}, m_IsMusicMuted ? volume : presentVolume);
}

void Music::DuckMusic(DuckMusicParams ducking)
{
    CancelMusicDuckingRoutine();
    StartDucking(ducking, ducking.m_InitialVolume);
}

void Music::StartDucking(DuckMusicParams ducking, float presentVolume)
{
    m_Ducking = ducking;
    m_DuckingRoutine = m_Manager.Start(Duck(ducking, presentVolume));
}

// It goes down from where the music is, which may still be on its way up, and comes back to the volume that it is to have.
Routine Music::Duck(DuckMusicParams ducking, float presentVolume)
{
    // When the time is too short for both transitions m_DuckedTime is negative. It counts as 0,
    // and the ways down and up keep their full length.
    const float end = std::max(ducking.m_DuckedTime, 0.0f) + 2 * ducking.m_TransitionTime;
    for (float elapsed = FrameTime(); elapsed < end; elapsed += FrameTime())
    {
        // Goes beyond 1 between the two transitions, where the volume stays down.
        const float depth = std::min(elapsed, end - elapsed) / ducking.m_TransitionTime;
        // The way down and the way up may have different outer volumes. In the middle depth is at
        // least 1, so the change isn't heard.
        const float outside = elapsed < end / 2 ? presentVolume : ducking.m_InitialVolume;
        // From 1 to 0.2, with transitions of 0.4 seconds and 3 in all: at 0.2 seconds depth is 0.5
        // and the volume 0.6; at 1.5 depth is 3.75 and Lerp has to hold 0.2; at 2.8 it is 0.6
        // again.
        SetMusicVolume(Lerp(outside, ducking.m_DuckedVolume, depth));
        co_yield NextFrame();
    }
    SetMusicVolume(ducking.m_InitialVolume);
}

void Music::PlaySFXWithMusicDucking(Ref<AudioClip> clip, float duckedVolume, float volumeChangePerSecond)
{
    if (!clip)
        return LogWarning("Requested to play null clip!");
    DuckMusic(duckedVolume, clip->Length(), volumeChangePerSecond);
    m_Manager.PlaySFX(clip);
}

void Music::CancelMusicDuckingRoutine()
{
    // Otherwise the volume of a ducking long over would be set, or 0 before the first one.
    if (m_DuckingRoutine.IsOver())
        return;
    m_DuckingRoutine.Stop();
    SetMusicVolume(m_Ducking.m_InitialVolume);
}
}
