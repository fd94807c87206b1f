#pragma once

#include "core/singletons/SingletonComponent.h"
#include "game/track/events/TrackAttachedEvent.h"

namespace game
{
class TrackPath;

// Knows which markers on paths a vehicle has just passed.
class TrackAttachedEventController : public SingletonComponent<TrackAttachedEventController>
{
    ENGINE_CLASS(TrackAttachedEventController, SingletonComponent<TrackAttachedEventController>)

public:
    // Those between two places, in the order in which they were made. The first place counts, the second doesn't: a vehicle that stops
    // on a marker sets it off when it goes on. Between two paths lie the nearer ends of both.
    std::vector<Ref<TrackAttachedEvent>> GetAllTrackAttachedEventBetweenRatios(Ref<TrackPath> startPath, float startRatio,
                                                                               Ref<TrackPath> endPath, float endRatio) const;
    // Of each marker that has one of this kind, the first.
    template <class T>
    std::vector<Ref<T>> GetTrackAttachedEventComponent() const
    {
        std::vector<Ref<T>> components;
        for (const Ref<TrackAttachedAnchor>& anchor : TrackAttachedAnchor::All())
            if (const auto event = Cast<TrackAttachedEvent>(anchor))
                if (const Ref<T> component = event->GetTrackAttachedEventComponent<T>())
                    components.push_back(component);
        return components;
    }
};
}
