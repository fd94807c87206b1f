/*
 * Finds the markers between two places by testing the ratio of each anchor that stands on one of
 * the two paths.
 */
#include "game/track/events/TrackAttachedEventController.h"

#include "game/track/TrackPath.h"

namespace game
{
ENGINE_FIELDS(TrackAttachedEventController)

std::vector<Ref<TrackAttachedEvent>> TrackAttachedEventController::GetAllTrackAttachedEventBetweenRatios(Ref<TrackPath> startPath,
                                                                                                         float startRatio,
                                                                                                         Ref<TrackPath> endPath,
                                                                                                         float endRatio) const
{
    const auto isPassed = [&](const TrackAttachedEvent& event)
    {
        const float ratio = event.RatioOnPath();
        // Forwards from 0.2 to 0.5, a marker at 0.2 counts and one at 0.5 doesn't; backwards from
        // 0.5 to 0.2 it is the other way round. Two steps that follow each other in one direction
        // thus don't both report the marker where they meet.
        if (startPath == endPath)
            return startRatio <= endRatio ? startRatio <= ratio && ratio < endRatio : endRatio < ratio && ratio <= startRatio;
        // Each of the two places tells by which end the path was left, or entered.
        const float border = event.GetTrackPath() == startPath ? startRatio : endRatio;
        // Going from 0.9 on one path to 0.1 on the next takes the markers above 0.9 and those
        // below 0.1.
        return border >= 0.5f ? ratio >= border : ratio <= border;
    };
    std::vector<Ref<TrackAttachedEvent>> passed;
    // Each car asks in each frame, and nearly all markers stand elsewhere.
    for (const Ref<TrackAttachedAnchor>& anchor : TrackAttachedAnchor::All())
        if (anchor->GetTrackPath() == startPath || anchor->GetTrackPath() == endPath)
            if (const auto event = Cast<TrackAttachedEvent>(anchor); event && isPassed(*event))
                passed.push_back(event);
    return passed;
}
}
