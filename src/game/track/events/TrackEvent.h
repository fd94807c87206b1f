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

    // For cars that come and go, in place of those before. Either may be missing. Observers hear only of what has a callback.
    virtual void Initialize(OnTrackEvent onTriggerEnter, OnTrackEvent onTriggerExit = {});
    virtual void ClearCallBacks();
    // While it is switched off it notices nothing, and keeps its callbacks.
    virtual void Enable();
    virtual void Disable();
    void SetDeviation(float deviation) { m_Deviation = deviation; }

protected:
    void OnStart() override;
    void OnDestroy() override;
    void OnTriggerEnter(Ref<Collider> other) override;
    void OnTriggerExit(Ref<Collider> other) override;

    virtual bool IsCollisionValid(const SceneObject& object) const;
    virtual bool IsDirectionValid(const SceneObject& object) const;

private:
    void Report(const OnTrackEvent& callback, const char* key, const SceneObject& object);

    // Cars count when they head where one of these looks; all do when there are none.
    std::vector<Ref<SceneObject>> m_Directions;

    OnTrackEvent m_OnTriggerEnter, m_OnTriggerExit;
    int m_Layer = 0;
    float m_Deviation = DEVIATION;
};
}
