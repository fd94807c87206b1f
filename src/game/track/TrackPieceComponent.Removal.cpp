#include "game/track/TrackPieceComponent.h"

#include "engine/base/Enum.h"
#include "game/builder/BuilderMode.h"
#include "game/builder/ToolProvider.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/pieces/MultiGridObject.h"
#include "game/stunts/trackside/Bumper.h"
#include "game/track/CustomTrackPath.h"
#include "game/track/TrackController.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainController.h"
#include "settings/UserPreferences.h"
#include "telemetry/PemboTelemetry.h"

#include <algorithm>

// What happens when a piece of track is taken away.

namespace game
{
void TrackPieceComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler)
{
    const Ref<BuilderMode> builderMode = ToolProvider::GetCurrentBuilderMode();
    if (!builderMode || !builderMode->GetTrainController())
        return;
    if (std::exchange(m_IsOnBoard, false))
        DropTrains(*builderMode->GetTrainController());
    Super::OnGridObjectRemoved(gridHandler);
    DetachTrackPiece();
    if (m_TrackPiece)
        for (const Ref<TrackAnchor>& anchor : m_TrackPiece->AnchorPoints())
            RemoveBumper(anchor);
}

void TrackPieceComponent::DropTrains(const TrainController& trains)
{
    const auto isHere = [this](const BasicTrain& train)
    {
        const auto path = Cast<CustomTrackPath>(train.CurrentTrackPath());
        return path && path->GetTrackPieceComponent() == this;
    };
    // Falling cars leave the list.
    for (const Ref<BasicTrain>& train : std::vector(trains.TrainsOnGrid()))
        if (train && (isHere(*train) || TrainWillReachTrackIfTrackIsRemoved(*train)))
        {
            train->DetachFromTrain();
            train->DetachFromTrackPath();
            train->DeactivateAllVFX();
            train->PhysicComponent()->TriggerSpecialPhysicsBehaviour(Global::EventData::TrainEvents::FALL_TRIGGER);
        }
}

// In the next frame it would stand on nothing. A piece whose ends can't be told apart keeps the car, and reports it.
bool TrackPieceComponent::TrainWillReachTrackIfTrackIsRemoved(const BasicTrain& train) const
try
{
    const Vector3 next = train.Owner()->Position() + train.Owner()->Forward() * (train.CurrentSpeed() * FrameTime());
    return std::ranges::any_of(
        m_TrackPiece->AnchorPoints(), [next](const Ref<TrackAnchor>& anchor)
        { return Vector3::Distance(next, anchor->AnchorPosition()->Position()) <= TRACK_REMOVAL_TRAIN_FALL_THRESHOLD; });
}
catch (const MissingReference& error)
{
    LogError(std::string("Can't tell whether a train falls: ") + error.what());
    PemboTelemetry::LogEvent("TrackPieceComponentFallback",
                             {{"Train State", std::string(NameOf(train.CurrentState()))},
                              {"Current Train Action Type", std::string(NameOf(train.CurrentActionType()))},
                              {"Failure Reason", m_TrackPiece ? "Anchors is null" : "TrackPiece is null"},
                              {"HardwareManager Level", std::to_string(UserPreferences::Load("ANDROID_QUALITY", 0))}});
    return false;
}

// The neighbours forget its paths. Their ends that looked at it are open again.
void TrackPieceComponent::DetachTrackPiece()
{
    const Ref<BuilderMode> builderMode = m_AssociatedGridObject ? m_AssociatedGridObject->GetBuilderMode() : nullptr;
    const Ref<GridHandler> gridHandler = builderMode ? builderMode->GetGridHandler() : nullptr;
    const Ref<TrackController> controller = TrackController::Instance();
    if (!gridHandler || !controller)
        return;
    const std::vector<int> tiles = CoveredTiles(*gridHandler);

    for (const Ref<TrackAnchor>& anchor : m_TrackPiece->AnchorPoints())
        for (const Ref<TrackPath>& path : anchor->Paths())
            for (const std::string& id : std::vector(path->ConnectingPaths()))
            {
                const Ref<TrackPath> other = controller->GetTrackPath(id);
                if (!other)
                    continue;
                const auto neighbour = Cast<CustomTrackPath>(other);
                if (other->RemoveConnectingPath(path->Id()) && neighbour && neighbour->GetTrackPieceComponent())
                    neighbour->GetTrackPieceComponent()->CloseEndsTowards(*gridHandler, tiles);
                path->RemoveConnectingPath(id);
            }
}

void TrackPieceComponent::CloseEndsTowards(const GridHandler& gridHandler, const std::vector<int>& tiles)
{
    for (const ConnectingAnchors& end : m_Anchors)
        if (std::ranges::find(tiles, gridHandler.GetTileIndexFromWorldPosition(end.m_GridConnector->Position())) != tiles.end())
            AddBumper(end.m_TrackAnchor);
}

std::vector<int> TrackPieceComponent::CoveredTiles(const GridHandler& gridHandler) const
{
    std::vector<int> tiles{gridHandler.GetTileIndexFromWorldPosition(Owner()->Position())};
    if (const auto large = Cast<MultiGridObject>(m_AssociatedGridObject))
        for (const Ref<Tile>& tile : large->AssociatedTiles())
            tiles.push_back(tile->TileIndex());
    return tiles;
}
}
