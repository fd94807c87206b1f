#pragma once

#include "audio/ManagedVoiceover.h"
#include "core/singletons/SingletonComponent.h"

namespace game
{
// Lets one speak at a time. Whoever wants something to be said asks here, and it is said at once, in its turn or not at all.
// How long lines last is measured on the clock of the sound.
class VoiceoverManager : public SingletonComponent<VoiceoverManager>
{
    ENGINE_CLASS(VoiceoverManager, SingletonComponent<VoiceoverManager>)

public:
    // Decided in the next frame at the earliest. While the same line still waits for its delay, nothing new is asked for; a
    // collection that waits then reports to the new caller instead. Without a source of its own the line is heard from the narrator's.
    void Play(Ref<VoiceoverResource> resource, sVoiceoverCallbacks callbacks = {}, Ref<AudioSource> audioSource = {},
              const std::string& localeOverride = {});

    // All lines. Only the one that speaks ends, and it reports that to everyone but, as a rule, to who asked for it.
    void Stop();
    // Forgets it, wherever it is, without a report.
    void Stop(Ref<VoiceoverResource> resource);
    void StopCurrent();
    void Cancel(Ref<VoiceoverResource> resource);
    void CancelDelayed(Ref<VoiceoverResource> resource) { Remove(m_PendingVoiceovers, resource); }
    void CancelQueued(Ref<VoiceoverResource> resource) { Remove(m_QueuedVoiceovers, resource); }
    void ClearDelayed() { ClearBufferList(m_PendingVoiceovers); }
    void ClearQueued() { ClearBufferList(m_QueuedVoiceovers); }
    // Random lines begin anew, without regard to what was heard last.
    void ClearCached() { m_RandomVoiceovers.clear(); }
    void ClearSpecificVOFromCache(Ref<VoiceoverResource> resource);
    // Silence without any report.
    void UnloadAllVoiceovers(bool unloadUnusedAssets);

    // Time stands still for all lines. While the player is away it goes on for nobody.
    void Pause();
    void Resume();
    bool IsPaused() const { return m_IsPaused; }
    // While voices are switched off, each line starts and ends without a delay and without a sound.
    bool IsEnabled() const { return m_IsEnabled; }
    void SetEnabled(bool isEnabled) { m_IsEnabled = isEnabled; }
    // Whether somebody is heard.
    bool IsPlaying() const;
    // Whether a line isn't over yet. It may pause, and its sound ends a moment before it.
    bool IsBusy() const { return !m_ActiveVoiceovers.empty(); }

    // For the first line that has this clip. Without one its end is reported at once, and the answer is 0.
    int AddCallback(std::string_view clipName, sVoiceoverCallbacks callbacks);
    void RemoveCallback(std::string_view clipName, int id);
    // Of the line that has a clip of the same name; of a collection, those of all its lines.
    void ClearCallbacks(Ref<VoiceoverResource> resource);

    // All lines that have waited for others have had their turn.
    Event<> OnQueueEmpty;
    // Of every line, heard or not.
    static Event<const ManagedVoiceover&>& VoiceoverStarted();
    static Event<const ManagedVoiceover&>& VoiceoverEnded();

protected:
    void Initialize() override;
    void OnFrame() override;
    void OnAppPause(bool isPaused) override { OnAppAway(isPaused); }
    void OnAppFocus(bool isFocused) override { OnAppAway(!isFocused); }

private:
    using Line = std::shared_ptr<ManagedVoiceover>;
    using Lines = std::vector<Line>;

    Held<VoiceoverResource> CopyToPlay(Ref<VoiceoverResource> resource, const std::string& localeOverride);
    float PassedAudioTime();
    void OnAppAway(bool isAway);

    void UpdateActiveVoiceovers(float delta);
    void UpdateDisabledVoiceovers(float delta);
    void UpdatePendingVoiceovers(float delta);

    void ProcessVoiceover(Line line);
    void StartVoiceover(Line line);
    void IgnoreVoiceover(Line line);
    void DisableVoiceover(Line line);
    void OnVoiceoverStarted(Line line);
    void OnVoiceoverEnded(Line line, bool isStopRequested);
    void ProcessVoiceoverQueue();

    void Remove(Lines& lines, Ref<VoiceoverResource> resource);
    void ClearBufferList(Lines& lines);
    Line FindVoiceoverFromAnyCollection(std::string_view clipName) const;

    Ref<AudioSource> m_DefaultAudioSource;
    // Waiting for their delay, being said, and waiting until another one is over.
    Lines m_PendingVoiceovers, m_ActiveVoiceovers, m_QueuedVoiceovers;
    // Room for the list that is walked in each frame.
    Lines m_Checked;
    // What can't be said again yet.
    Lines m_DisabledVoiceovers;
    Line m_CurrentVoiceover;
    // Those that were asked for. They know what was heard last.
    std::vector<Held<VoiceoverResource>> m_RandomVoiceovers;

    bool m_IsEnabled = true;
    bool m_IsPaused = false;
    bool m_IsPausedByApp = false;
    bool m_HasQueued = false;
    double m_AudioTime = 0;
    // Seconds of silence that remain after the last line.
    float m_PostPlaybackDelay = 0;
};
}
