/*
 * Decides which spoken line is heard, and tells everybody concerned when it starts and ends.
 * Play() only puts a line among the pending ones; OnFrame() takes it out when its delay is over,
 * and ProcessVoiceover() then starts, queues or ignores it. OnVoiceoverEnded() moves a sequence on
 * or lets the queue start its next line. Times are counted in audio time and stand still in a
 * pause. While voices are switched off, lines take the same way without sound, so callbacks still
 * come.
 */
#include "audio/VoiceoverManager.h"

#include "audio/AudioManager.h"
#include "audio/RandomVoiceover.h"
#include "audio/VoiceoverSequence.h"
#include "core/extensions/DelegateExtensions.h"
#include "engine/base/Reused.h"

namespace game
{
ENGINE_FIELDS(VoiceoverManager)

namespace
{
PerRun<Event<const ManagedVoiceover&>> s_VoiceoverStarted, s_VoiceoverEnded;

// Compares by equality and not by identity, since a line holds a copy of the resource that was
// asked for.
auto Says(Ref<VoiceoverResource> resource)
{
    return [resource](const std::shared_ptr<ManagedVoiceover>& line) { return VoiceoverResource::AreEqual(line->Resource(), resource); };
}
}

Event<const ManagedVoiceover&>& VoiceoverManager::VoiceoverStarted() { return *s_VoiceoverStarted; }
Event<const ManagedVoiceover&>& VoiceoverManager::VoiceoverEnded() { return *s_VoiceoverEnded; }

void VoiceoverManager::Initialize()
{
    SingletonComponent::Initialize();
    m_DefaultAudioSource = AudioManager::Instance()->NarratorAudioSource();
    // Or the first frame would count all the audio time before it.
    m_AudioTime = AudioTime();
}

void VoiceoverManager::OnFrame()
{
    // Taken before the pause is looked at, so that paused time is used up frame by frame instead
    // of arriving in one piece later.
    const float delta = PassedAudioTime();
    if (m_IsPaused)
        return;
    UpdateActiveVoiceovers(delta);
    // The last one may have been stopped without a report, or during a pause.
    if (m_ActiveVoiceovers.empty() && !m_QueuedVoiceovers.empty())
        ProcessVoiceoverQueue();
    UpdateDisabledVoiceovers(delta);
    UpdatePendingVoiceovers(delta);
}

// Since it was asked for last.
float VoiceoverManager::PassedAudioTime()
{
    const double now = AudioTime();
    return float(now - std::exchange(m_AudioTime, now));
}

void VoiceoverManager::Play(Ref<VoiceoverResource> resource, sVoiceoverCallbacks callbacks, Ref<AudioSource> audioSource,
                            const std::string& localeOverride)
{
    if (!resource)
        return;
    if (!audioSource)
        audioSource = m_DefaultAudioSource;
    // An equal line waits only once. A second request for a single line is dropped together with
    // its callbacks; for a collection it replaces the source and the callbacks of the first.
    const auto waiting = std::ranges::find_if(m_PendingVoiceovers, Says(resource));
    if (waiting == m_PendingVoiceovers.end())
        m_PendingVoiceovers.push_back(
            std::make_shared<ManagedVoiceover>(CopyToPlay(resource, localeOverride), audioSource, std::move(callbacks)));
    else if (Cast<VoiceoverResourceCollection>(resource))
        (*waiting)->SetCallbacks(audioSource, std::move(callbacks));
}

Held<VoiceoverResource> VoiceoverManager::CopyToPlay(Ref<VoiceoverResource> resource, const std::string& localeOverride)
{
    // The lines of a collection are shared by its copies, and may be collections themselves.
    resource->Reset();
    const auto isSame = [&](const Held<VoiceoverResource>& random) { return VoiceoverResource::AreEqual(random, resource); };
    // The copy of a random collection is kept, for it knows what was picked before. A new one
    // would begin with a full pool and might repeat the last line at once.
    if (const auto known = std::ranges::find_if(m_RandomVoiceovers, isSame); known != m_RandomVoiceovers.end())
        return *known;
    const Held<VoiceoverResource> copy = resource->Copy(localeOverride);
    if (Cast<RandomVoiceover>(resource))
        m_RandomVoiceovers.push_back(copy);
    return copy;
}

// The passes go over copies of their lists: whoever is told of a start or an end may ask for other lines, or stop some.

void VoiceoverManager::UpdateActiveVoiceovers(float delta)
{
    Reused lines(m_Checked);
    *lines = m_ActiveVoiceovers;
    for (const Line& line : *lines)
    {
        line->m_PlaybackTime += delta;
        const bool isOver = !m_IsEnabled || line->m_PlaybackTime >= line->PlaybackDuration();
        // Somebody told of an earlier end in this pass may have stopped this one; its end must not
        // be told then.
        if (!isOver || !std::ranges::count(m_ActiveVoiceovers, line))
            continue;
        // Whoever switches voices off doesn't want to hear the rest.
        if (!m_IsEnabled)
            line->Stop();
        OnVoiceoverEnded(line, false);
    }
}

void VoiceoverManager::UpdateDisabledVoiceovers(float delta)
{
    std::erase_if(m_DisabledVoiceovers,
                  [&](const Line& line)
                  {
                      line->m_DisableTime += delta;
                      // The time runs from the start of the line: 3 seconds long with an
                      // m_DisableDuration of 10, it can be said again after 13.
                      return !m_IsEnabled || line->m_DisableTime >= line->PlaybackDuration() + line->Resource()->m_DisableDuration + delta;
                  });
}

void VoiceoverManager::UpdatePendingVoiceovers(float delta)
{
    // Pending lines don't age during this silence, so their own delay comes on top of it.
    m_PostPlaybackDelay = std::max(0.0f, m_PostPlaybackDelay - delta);
    if (m_PostPlaybackDelay > 0)
        return;
    for (const Line& line : Lines(m_PendingVoiceovers))
    {
        line->m_DelayTime += delta;
        // Time counts from the first frame that sees the line. At 0.02 a frame, a delay of 0 is
        // over in that frame; one of 0.05 in the fourth, where 0.08 reaches 0.07.
        const bool isReady = !m_IsEnabled || line->m_DelayTime >= line->Resource()->m_DelayDuration + delta;
        if (!isReady || !std::erase(m_PendingVoiceovers, line))
            continue;
        // Settled once and kept in the line. A sequence with an m_DisableDuration disables itself
        // when its first line starts, and would be refused at its second if ProcessVoiceover()
        // looked at the list again.
        line->m_IsTooSoon = std::ranges::any_of(m_DisabledVoiceovers, Says(line->Resource()));
        ProcessVoiceover(line);
    }
}

// The first rule that fits decides. While a line of priority 5 speaks, an equal line is ignored, a
// queueable one of 9 waits all the same, another of 9 cuts it off, and one of 5 is ignored unless
// it is forced.
void VoiceoverManager::ProcessVoiceover(Line line)
{
    if (line->m_IsTooSoon)
        return IgnoreVoiceover(line);
    if (!m_CurrentVoiceover || !m_CurrentVoiceover->IsPlaying())
        return StartVoiceover(line);
    const VoiceoverResource& resource = *line->Resource();
    if (*line == *m_CurrentVoiceover)
        IgnoreVoiceover(line);
    else if (resource.m_IsQueueable)
    {
        m_QueuedVoiceovers.push_back(line);
        m_HasQueued = true;
    }
    else if (resource.m_IsForced || resource.m_Priority > m_CurrentVoiceover->Resource()->m_Priority)
        StartVoiceover(line);
    else
        IgnoreVoiceover(line);
}

// Cuts off whoever speaks, but not for a line that has no sound.
void VoiceoverManager::StartVoiceover(Line line)
{
    // A kept collection still holds its last pick, so a new one is needed before the clip, the
    // listeners and the disabling look at it.
    if (const Ref<RandomVoiceover> random = Cast<RandomVoiceover>(line->Resource()))
        random->Next();
    if (!line->Resource()->GetAudioClip())
        return IgnoreVoiceover(line);

    const Line last = m_CurrentVoiceover && m_CurrentVoiceover->IsPlaying() ? m_CurrentVoiceover : nullptr;
    if (last)
    {
        last->Tell(&sVoiceoverCallbacks::m_OnInterrupt);
        last->Stop();
    }
    m_CurrentVoiceover = line;
    m_ActiveVoiceovers.push_back(line);
    // A sequence comes here again for each of its lines, and each is timed by itself.
    line->ResetTimers();
    if (m_IsEnabled)
        line->Play();
    OnVoiceoverStarted(line);
    // Only now, or the end of the last one would let the queue go on.
    if (last && std::ranges::count(m_ActiveVoiceovers, last))
        OnVoiceoverEnded(last, true);
}

// Tells of an ignored line, then of its start and its end, so that nobody who waits for the end
// waits forever.
void VoiceoverManager::IgnoreVoiceover(Line line)
{
    line->Tell(&sVoiceoverCallbacks::m_OnIgnore);
    OnVoiceoverStarted(line);
    OnVoiceoverEnded(line, false);
}

void VoiceoverManager::OnVoiceoverStarted(Line line)
{
    VoiceoverStarted().RaiseGuarded("VoiceoverStarted", *line);
    line->Tell(&sVoiceoverCallbacks::m_OnStart);
    if (line->Resource()->m_DisableDuration > 0)
        DisableVoiceover(line);
}

void VoiceoverManager::DisableVoiceover(Line line)
{
    const Ref<RandomVoiceover> random = Cast<RandomVoiceover>(line->Resource());
    if (random && random->DisableMode() == RandomVoiceover::eDisableMode::INDIVIDUAL)
    {
        if (!random->Current())
            return;
        // A copy of the line that was picked, not the collection, which may be asked for again at
        // once.
        line = std::make_shared<ManagedVoiceover>(random->Current()->Copy(), m_DefaultAudioSource, sVoiceoverCallbacks());
    }
    // The older entry stays, so a request that was ignored doesn't make the wait longer.
    if (std::ranges::none_of(m_DisabledVoiceovers, Says(line->Resource())))
        m_DisabledVoiceovers.push_back(line);
}

void VoiceoverManager::OnVoiceoverEnded(Line line, bool isStopRequested)
{
    m_PostPlaybackDelay = line->Resource()->m_PostPlaybackDelayDuration;
    std::erase(m_ActiveVoiceovers, line);
    if (m_CurrentVoiceover == line)
        m_CurrentVoiceover = nullptr;
    VoiceoverEnded().RaiseGuarded("VoiceoverEnded", *line);
    line->Tell(&sVoiceoverCallbacks::m_OnEnd);

    // The same sequence goes round again with its next line before the queue gets its turn. After
    // a stop it doesn't.
    if (const Ref<VoiceoverSequence> sequence = Cast<VoiceoverSequence>(line->Resource()))
        if (!isStopRequested && !sequence->IsCurrentLast())
        {
            sequence->MoveOn();
            return ProcessVoiceover(line);
        }
    ProcessVoiceoverQueue();
}

void VoiceoverManager::ProcessVoiceoverQueue()
{
    if (m_QueuedVoiceovers.empty())
    {
        // Told once, by the end that finds nothing left: if A speaks with B and C queued, it is
        // raised when C ends.
        if (std::exchange(m_HasQueued, false))
            OnQueueEmpty.Raise();
    }
    else if (!m_IsPaused && !IsPlaying())
    {
        const Line next = m_QueuedVoiceovers.front();
        // Out before it starts: a line without sound ends within StartVoiceover(), which leads
        // back here.
        m_QueuedVoiceovers.erase(m_QueuedVoiceovers.begin());
        StartVoiceover(next);
    }
}

bool VoiceoverManager::IsPlaying() const
{
    return std::ranges::any_of(m_ActiveVoiceovers, [](const Line& line) { return line->IsPlaying(); });
}

void VoiceoverManager::Stop()
{
    for (Lines* const lines : {&m_ActiveVoiceovers, &m_PendingVoiceovers, &m_QueuedVoiceovers})
    {
        for (const Line& line : *lines)
            line->Stop();
        ClearBufferList(*lines);
    }
    // Last, when the queue is empty, or the end of the current line would start the next one.
    StopCurrent();
}

void VoiceoverManager::Stop(Ref<VoiceoverResource> resource)
{
    if (!resource)
        return LogWarning("Passed null resource into Stop()");
    for (const Line& line : m_ActiveVoiceovers)
        if (Says(resource)(line))
            line->Stop();
    // Neither callbacks nor VoiceoverEnded() are told. m_CurrentVoiceover stays, but
    // ProcessVoiceover() asks whether it still plays.
    Remove(m_ActiveVoiceovers, resource);
    Cancel(resource);
}

void VoiceoverManager::StopCurrent()
{
    if (!m_CurrentVoiceover)
        return;
    m_CurrentVoiceover->Stop();
    OnVoiceoverEnded(m_CurrentVoiceover, true);
}

void VoiceoverManager::Cancel(Ref<VoiceoverResource> resource)
{
    CancelDelayed(resource);
    CancelQueued(resource);
}

void VoiceoverManager::Remove(Lines& lines, Ref<VoiceoverResource> resource) { std::erase_if(lines, Says(resource)); }

// Whoever asked for a collection, or for something that can't be said again yet, still hears of its end.
void VoiceoverManager::ClearBufferList(Lines& lines)
{
    for (const Line& line : lines)
        if (!Cast<VoiceoverResourceCollection>(line->Resource()) && std::ranges::none_of(m_DisabledVoiceovers, Says(line->Resource())))
            line->ClearCallbacks();
    lines.clear();
}

void VoiceoverManager::ClearSpecificVOFromCache(Ref<VoiceoverResource> resource)
{
    std::erase_if(m_RandomVoiceovers, [&](const Held<VoiceoverResource>& random) { return VoiceoverResource::AreEqual(random, resource); });
}

void VoiceoverManager::UnloadAllVoiceovers(bool unloadUnusedAssets)
{
    if (m_CurrentVoiceover)
        m_CurrentVoiceover->Stop();
    m_CurrentVoiceover = nullptr;
    for (Lines* const lines : {&m_ActiveVoiceovers, &m_PendingVoiceovers, &m_DisabledVoiceovers, &m_QueuedVoiceovers})
        lines->clear();
    ClearCached();
    if (unloadUnusedAssets)
        ReleaseUnused();
}

void VoiceoverManager::Pause()
{
    m_IsPaused = true;
    for (const Line& line : Lines(m_ActiveVoiceovers))
        line->Pause();
}

void VoiceoverManager::Resume()
{
    // While a pause by OnAppAway() lasts, nobody else can resume; it clears the flag before it
    // calls this.
    if (m_IsPausedByApp)
        return;
    // What has passed meanwhile doesn't count.
    PassedAudioTime();
    m_IsPaused = false;
    for (const Line& line : Lines(m_ActiveVoiceovers))
        line->Resume();
}

// Somebody else's pause stays when the player comes back.
void VoiceoverManager::OnAppAway(bool isAway)
{
    if (isAway && !m_IsPaused)
    {
        Pause();
        m_IsPausedByApp = true;
    }
    else if (!isAway && std::exchange(m_IsPausedByApp, false))
        Resume();
}

VoiceoverManager::Line VoiceoverManager::FindVoiceoverFromAnyCollection(std::string_view clipName) const
{
    for (const Lines* const lines : {&m_ActiveVoiceovers, &m_PendingVoiceovers, &m_QueuedVoiceovers})
        for (const Line& line : *lines)
            if (const Ref<AudioClip> clip = line->Resource()->GetAudioClip(); clip && clip->Name() == clipName)
                return line;
    return {};
}

// Gives back the number that RemoveCallback() takes. When no line has this clip, m_OnEnd comes at
// once without a resource, so nobody waits in vain, and the result is 0.
int VoiceoverManager::AddCallback(std::string_view clipName, sVoiceoverCallbacks callbacks)
{
    if (const Line line = FindVoiceoverFromAnyCollection(clipName))
        return line->AddCallbacks(std::move(callbacks));
    LogWarning("The VO: " + std::string(clipName) + " is not currently playing, pending, or queued. VO OnEnd fired immediately.");
    SafeInvoke(callbacks.m_OnEnd, Ref<VoiceoverResource>());
    return 0;
}

void VoiceoverManager::RemoveCallback(std::string_view clipName, int id)
{
    if (const Line line = FindVoiceoverFromAnyCollection(clipName))
        line->RemoveCallbacks(id);
}

void VoiceoverManager::ClearCallbacks(Ref<VoiceoverResource> resource)
{
    if (!resource)
        throw std::invalid_argument("resource");
    std::vector<Ref<VoiceoverResource>> voiceovers{resource};
    if (const auto collection = Cast<VoiceoverResourceCollection>(resource))
        voiceovers = collection->Voiceovers();
    for (const Ref<VoiceoverResource>& voiceover : voiceovers)
        if (const Line line = voiceover ? FindVoiceoverFromAnyCollection(voiceover->Name()) : Line())
            line->ClearCallbacks();
}
}
