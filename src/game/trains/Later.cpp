/*
 * Gives bodies to a few track members while BaseStation.h can't be found: two classes answer with
 * the class of another type, snapping returns 0 and 1, and the hooks do nothing.
 */
#include "game/trains/Later.h"

#if !__has_include("game/trains/pieces/BaseStation.h")
#include "game/track/TrackPieceComponent.h"
#include "game/track/events/TrackEvent.h"
#include "game/track/hints/TrackHelper.h"

namespace game
{
const Class& TrackPieceComponent::StaticClass() { return GridObjectComponent::StaticClass(); }
const Class& TrackEvent::StaticClass() { return SubjectObserver::StaticClass(); }
Vector2 TrackHelper::GetSnapRatioOnTrack(const TrackPieceComponent&, const TrackPath&) { return {0, 1}; }
void TrackHelper::OnTrainCrashed(Ref<BasicTrain>) {}
void TrackHelper::OnGearPlacedOnGrid(Ref<Gear>) {}
void TrackHelper::OnGearCollected(Ref<Gear>) {}
}
#endif
