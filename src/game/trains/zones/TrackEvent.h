#pragma once

#include "core/notifications/SubjectObserver.h"

namespace game
{
class BasicTrain;

// A zone on the track that notices cars: stunts, boosters, stations, bumpers and gears begin here. Whose it is says what happens.
class TrackEvent : public SubjectObserver
{
    ENGINE_CLASS(TrackEvent, SubjectObserver)

public:
    using OnTrackEvent = std::function<void(Ref<BasicTrain>, Ref<TrackEvent>)>;

    static constexpr const char* TRIGGER_ENTER_KEY = "TriggerEnter";
    static constexpr const char* TRIGGER_EXIT_KEY = "TriggerExit";
    // A car may head so far aside of an allowed direction: the cosine must be above this.
    static constexpr float DEVIATION = 0.2f;

    // For cars that come and go, in place of those before. Either may be missing. Observers hear only of what has a callback. Whoever
    // stands still inside hasn't gone, until he is taken off the track.
    void Initialize(OnTrackEvent onTriggerEnter, OnTrackEvent onTriggerExit = {});
    void ClearCallBacks() { Initialize({}); }
    // While it is switched off it notices nothing, and keeps its callbacks.
    void Enable() { Owner()->SetActive(true); }
    void Disable() { Owner()->SetActive(false); }

protected:
    void OnDisable() override { m_Standing.clear(); }
    void OnDestroy() override;
    void OnTriggerEnter(Ref<Collider> other) override;
    void OnTriggerExit(Ref<Collider> other) override;

private:
    void Report(OnTrackEvent callback, const char* key, Ref<BasicTrain> train);
    void OnTakenOffTrack(Ref<BasicTrain> train);
    bool IsDirectionValid(const BasicTrain& train) const;

    // Cars count when they head where one of these looks; all do when there are none.
    std::vector<Ref<SceneObject>> m_Directions;

    OnTrackEvent m_OnTriggerEnter, m_OnTriggerExit;
    // Cars that have stopped inside. When they go on they haven't come anew.
    std::vector<Ref<BasicTrain>> m_Standing;
};
}
