// Who is in whose way on the track, and who loses it.

#include "game/trains/driving/TrainController.h"

#include "core/extensions/ListExtensions.h"
#include "game/catalogue/GameConstants.h"
#include "game/grid/board/Tile.h"
#include "game/track/CustomTrackPath.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainCoupler.h"
#include "persistence/saving/UserPreferences.h"
#include "telemetry/PemboTelemetry.h"

namespace game
{
// It is off the track and notices nobody, so the others wait for it.
float TrainController::DistanceToTurning(const BasicTrain& car) const
{
    // A dot product above 0.5 means less than 60 degrees off the car's nose. Whatever is 0.7 or
    // more above or below is taken to be on another level.
    constexpr float AHEAD = 0.5f, HIGHEST_HOP = 0.7f;
    // Infinity stands for nobody turning ahead, so callers can compare it without a special case.
    float distance = std::numeric_limits<float>::infinity();
    for (const Ref<BasicTrain>& other : m_TrainsOnTrack)
    {
        if (!other || other->CurrentState() != eTrainState::TURN)
            continue;
        Vector3 way = other->Owner()->Position() - car.Owner()->Position();
        // Takes the height out of the way and keeps it for the test below. One that turns 2 ahead
        // and 0.3 higher is 2 away, not 2.02.
        const float height = std::exchange(way.y, 0);
        if (std::abs(height) < HIGHEST_HOP && Vector3::Dot(way.Normalized(), car.Owner()->Forward()) > AHEAD)
            distance = std::min(distance, way.Length());
    }
    return distance;
}

// Measured straight through the air, not along the rails, so cars on two neighbouring tracks can
// be close as well.
float TrainController::DistanceOnTrack(const BasicTrain& car, const BasicTrain& other)
{
    Vector3 way = other.Owner()->Position() - car.Owner()->Position();
    // The hop of a turning car would make it look further away than the place it comes down on.
    // For other pairs the height counts, which keeps a bridge apart from the track below it.
    if (other.CurrentState() == eTrainState::TURN && car.CurrentState() == eTrainState::DRIVING)
        way.y = 0;
    return way.Length();
}

// Its own train will put it in order.
bool TrainController::IsPlaceTaken(BasicTrain& car, float distance) const
{
    return std::ranges::any_of(m_TrainsOnTrack,
                               [&](const Ref<BasicTrain>& other)
                               {
                                   return other && other->GetFrontTrain() != car.GetFrontTrain() &&
                                          DistanceOnTrack(car, *other) < distance;
                               });
}

// Moves the engine back by its own length until no other train is within INSIDE. The number of
// cars on the track limits the steps, so the search ends on a full loop too: with four cars it
// moves at most four times.
void TrainController::FindRoom(BasicTrain& engine) const
{
    for (std::size_t i = 0; i < m_TrainsOnTrack.size() && IsPlaceTaken(engine, INSIDE); ++i)
        engine.PlaceBehind(engine, engine.Length());
    // Saved after the last step, so that the engine's stored place is the one it was moved to.
    engine.UpdateLastSavableCoordinates();
}

// Room for one more

namespace
{
// The paths that the convoy stands on, and those around them. None when a car stands off the track.
std::vector<Ref<TrackPath>> GetAllTracksUnderConvoy(const Convoy& convoy)
{
    // Cars share paths and have the same neighbours. Each path goes in once, or FreeTrackLength
    // would add its length twice.
    std::vector<Ref<TrackPath>> tracks;
    for (const Ref<BasicTrain>& car : convoy)
    {
        // A single car off the track empties the whole result. The free length is then 0, and
        // HasRoomForWagon refuses.
        const Ref<Tile> tile = car->TileBelow();
        if (!tile || !tile->SnappedObject())
            return {};
        const Ref<TrackPieceComponent> piece = TrackPieceComponent::On(tile);
        if (!piece)
            continue;
        AddIfNewAndValid(tracks, car->PathBelow());
        // What goes on from this piece.
        for (const std::string& id : piece->GetTrackPiece()->PathIDs())
            if (const Ref<TrackPath> path = TrackController::Instance()->GetTrackPath(id))
                for (const std::string& next : path->ConnectingPaths())
                    AddIfNewAndValid(tracks, TrackController::Instance()->GetTrackPath(next));
    }
    return tracks;
}

// Looks at the bumpers of the given piece only, with end as the point where a new wagon would
// begin.
bool IsNearBumper(const TrackPieceComponent& piece, Vector3 end)
{
    constexpr float MINIMUM_DISTANCE_TO_SPAWN_WAGON = 0.4f;
    return std::ranges::any_of(
        piece.Bumpers(), [&](const auto& bumper)
        { return Vector3::Distance(end, bumper.first->AnchorPosition()->Position()) < MINIMUM_DISTANCE_TO_SPAWN_WAGON; });
}
}

// Adds up whole paths, including those under the convoy itself, so the result must be compared
// with the length of the convoy and not with 0. A path that holds a foreign car is left out
// entirely: of paths of 2, 2 and 3 with a stranger on the last, 4 remain. Cars of the convoy and
// the ignored one don't take a path.
float TrainController::FreeTrackLength(BasicTrain& train, Ref<BasicTrain> ignored) const
{
    const Convoy convoy = train.GetAllTrains();
    const auto isTaken = [&](Ref<TrackPath> path)
    {
        return std::ranges::any_of(
            m_TrainsOnTrack, [&](const Ref<BasicTrain>& other)
            { return other && other != ignored && other->CurrentTrackPath() == path && std::ranges::find(convoy, other) == convoy.end(); });
    };
    float length = 0;
    for (const Ref<TrackPath>& path : GetAllTracksUnderConvoy(convoy))
        if (!isTaken(path))
            length += path->Length();
    return length;
}

bool TrainController::HasRoomForWagon(BasicTrain& train, const GridObjectComponent& station) const
{
    // In lengths of a car: what a wagon takes, and how close another train may follow.
    constexpr float ROOM = 1.6f, CLOSE = 1.5f;
    // A convoy of length 3 with cars of length 1 needs more than 3 + 1.6 = 4.6. With 4.5 free it
    // is refused here; with 5 the nearer obstacles are still checked.
    if (FreeTrackLength(train) <= train.TotalLength() + train.Length() * ROOM)
        return false;
    const Ref<BasicTrain> last = train.GetLastTrain();
    // The wagon is hooked on at the rear coupler of the last car, so both tests below measure from
    // there and not from the engine.
    const Vector3 end = last->RearTrainCoupler()->Owner()->Position();
    const Ref<GridObject> object = station.GetGridObject();
    // A station without a track piece has no bumpers to ask about, and that test is passed over.
    const Ref<TrackPieceComponent> piece = object ? object->GetGridComponent<TrackPieceComponent>() : nullptr;
    if (piece && IsNearBumper(*piece, end))
        return false;
    return std::ranges::none_of(m_TrainsOnTrack,
                                [&](const Ref<BasicTrain>& other)
                                {
                                    return other && other->GetFrontTrain() != train.GetFrontTrain() &&
                                           Vector3::Distance(end, other->Owner()->Position()) < last->Length() * CLOSE;
                                });
}

// Track that goes

namespace
{
// In the next frame it would stand on nothing. A piece whose ends can't be told apart keeps the car, and reports it.
bool WillReach(const BasicTrain& car, const TrackPieceComponent& piece)
try
{
    constexpr float TRACK_REMOVAL_TRAIN_FALL_THRESHOLD = 0.1f;
    // Guesses the next place in a straight line: at speed 3 and a frame of 0.02 seconds it lies
    // 0.06 ahead. Only an end of the piece within 0.1 of it counts as reached.
    const Vector3 next = car.Owner()->Position() + car.Owner()->Forward() * (car.CurrentSpeed() * FrameTime());
    return std::ranges::any_of(
        piece.GetTrackPiece()->AnchorPoints(), [next](const Ref<TrackAnchor>& anchor)
        { return Vector3::Distance(next, anchor->AnchorPosition()->Position()) <= TRACK_REMOVAL_TRAIN_FALL_THRESHOLD; });
}
catch (const MissingReference& error)
{
    LogError(std::string("Can't tell whether a train falls: ") + error.what());
    PemboTelemetry::LogEvent("TrackPieceComponentFallback",
                             {{"Train State", std::string(NameOf(car.CurrentState()))},
                              {"Current Train Action Type", std::string(NameOf(car.CurrentActionType()))},
                              {"Failure Reason", piece.GetTrackPiece() ? "Anchors is null" : "TrackPiece is null"},
                              {"HardwareManager Level", std::to_string(UserPreferences::Load(GameConstants::ANDROID_QUALITY_KEY, 0))}});
    // NeedsTrack asks for the car's own path first, so this answer concerns only a car that isn't
    // known to stand on the piece.
    return false;
}

// One that turns comes down where it stood.
bool NeedsTrack(const BasicTrain& car, const TrackPieceComponent& piece)
{
    // A path of another kind gives null here, and then only the way ahead decides.
    const auto path = Cast<CustomTrackPath>(car.CurrentTrackPath());
    return (path && &*path->GetTrackPieceComponent() == &piece) || (car.CurrentState() != eTrainState::TURN && WillReach(car, piece));
}
}

// Only notes who is affected. DropTrackless settles it in the late frame, when a new piece may lie
// there. A car touched by several removed pieces is noted once.
void TrainController::OnRailsRemoved(Ref<RailsComponent> rails)
{
    const Ref<TrackPieceComponent> track = Cast<TrackPieceComponent>(rails);
    for (const Ref<BasicTrain>& train : m_TrainsOnGrid)
        if (train && track && NeedsTrack(*train, *track))
            AddIfNewAndValid(m_Trackless, train);
}

// Another piece may have taken its place by now.
void TrainController::DropTrackless()
{
    // The list is emptied before the loop, so cars noted while others lose their track wait for
    // the next call and don't disturb this one.
    for (const Ref<BasicTrain>& train : std::exchange(m_Trackless, {}))
        if (train && !train->StayOnNewTrack())
            train->LoseTrack();
}
}
