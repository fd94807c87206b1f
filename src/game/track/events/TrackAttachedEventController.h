#pragma once

#include "core/singletons/SingletonComponent.h"
#include "game/track/events/TrackAttachedEvent.h"

namespace game
{
class TrackPath;

// Knows all markers on paths, and which of them a vehicle has just passed.
class TrackAttachedEventController : public SingletonComponent<TrackAttachedEventController>
{
    ENGINE_CLASS(TrackAttachedEventController, SingletonComponent<TrackAttachedEventController>)

public:
    void RegisterTrackAttachedAnchor(Ref<TrackAttachedAnchor> anchor);
    void RemoveTrackAttachedAnchor(Ref<TrackAttachedAnchor> anchor);
    std::size_t Count() const { return m_TrackAttachedAnchors.size(); }

    // Those between two places, in the order in which they were made. The first place counts, the second doesn't: a vehicle that stops
    // on a marker sets it off when it goes on. Between two paths lie the nearer ends of both.
    std::vector<Ref<TrackAttachedEvent>> GetAllTrackAttachedEventBetweenRatios(Ref<TrackPath> startPath, float startRatio,
                                                                               Ref<TrackPath> endPath, float endRatio) const;

private:
    std::vector<Ref<TrackAttachedAnchor>> m_TrackAttachedAnchors;
};
}
