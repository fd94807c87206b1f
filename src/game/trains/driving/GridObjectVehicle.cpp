/*
 * Ties a car to the board and to the child's finger. A touch goes through OnTouchBegan,
 * OnTouchMoved, which takes the car off the track once, and OnTouchEnded, which turns away an
 * engine too many or leaves the drop to the base class. SnapToGrid attaches the car to the track
 * below and then enters it with the TrainController; a refused snap takes it out again, as
 * DestroyGridObject does with an engine. The spawning methods load a car by its name.
 */
#include "game/trains/driving/GridObjectVehicle.h"

#include "core/extensions/ListExtensions.h"
#include "game/catalogue/GenericFunctions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PlayState.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/Grid.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/BuilderItemLoader.h"
#include "game/grid/pieces/Surroundings.h"
#include "game/reports/InGameTelemetry.h"
#include "game/track/RideComponent.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/Wagon.h"
#include "game/trains/looks/TrainBuilder.h"

namespace game
{
ENGINE_FIELDS(GridObjectVehicle, m_Vehicle, m_TrainBuilder)

namespace
{
// Each piece once, however many tiles it covers.
std::vector<Ref<TrackPieceComponent>> AllTrackOf(const Board& board)
{
    std::vector<Ref<TrackPieceComponent>> track;
    if (const Ref<Grid> grid = board.GetGrid())
        for (const Ref<Tile>& tile : grid->TileList())
            AddIfNewAndValid(track, TrackPieceComponent::On(tile));
    return track;
}

// At the very end of a line the next tile may begin already.
Ref<Tile> FindTileWithTrack(const GridHandler& board, const SceneObject& car)
{
    // The places are tried in this order: a car at 1.0 that faces along the axis looks at 1.0,
    // 1.05 and 0.95. The first tile with track wins, and without one the result is empty.
    constexpr float ASIDE = 0.05f;
    for (const float step : {0.0f, ASIDE, -ASIDE})
        if (const Ref<Tile> tile = board.GetTileFromWorldPosition(car.Position() + car.Forward() * step); TrackPieceComponent::On(tile))
            return tile;
    return {};
}
}

void GridObjectVehicle::InitializeTrain(const std::string& trainId)
{
    // The builder gets the name back from the vehicle, so the vehicle has to have it first.
    m_Vehicle->SetTrainId(trainId);
    m_TrainBuilder->Initialize(m_Vehicle->TrainId());
}

bool GridObjectVehicle::HasTrainPhysicallyMoved() const { return m_Vehicle && m_Vehicle->HasTrainPhysicallyMoved(); }

// On the track

bool GridObjectVehicle::SnapToGrid(bool force, bool consideredAsPreplaced)
{
    const Ref<TrainController> trains = Board::PartOf<TrainController>(BoardOrCurrent());
    const Ref<Tile> tile = GetGridHandler() ? FindTileWithTrack(*GetGridHandler(), *Owner()) : nullptr;
    const Ref<GridObject> below = tile ? tile->SnappedObject() : nullptr;
    // A wagon that is put down in the middle of a stunt could not follow it.
    const auto refusesWagons = [](const Ref<RideComponent>& stunt) { return stunt->RefusesWagons(); };
    // Only a wagon in the child's hand is turned away. An engine, or a wagon that is placed
    // without dragging, may lie on such a piece.
    const bool isInStunt =
        below && m_IsDragged && Cast<Wagon>(m_Vehicle) && std::ranges::any_of(below->GetGridComponents<RideComponent>(), refusesWagons);
    const Ref<TrackPieceComponent> track = isInStunt ? nullptr : TrackPieceComponent::On(tile);
    if (!track)
    {
        // A car without track must not stay on the controller's lists, where it may still stand
        // from its former place.
        if (trains)
        {
            trains->RemoveTrain(m_Vehicle);
            trains->RemoveTrainOnGrid(m_Vehicle);
        }
        return Refuse();
    }

    // Turned before it is attached, so that it joins the track with its old heading. One from the
    // tray has no former place to compare with.
    if (m_IsDragged && !m_IsDraggedOutOfTray && IsBackWhereItWas())
        LookAsBefore();
    m_Vehicle->AttachVehicleToTrack(track, [this] { StartDeletionProcess(false, false); });
    if (trains)
    {
        trains->AddTrain(m_Vehicle);
        trains->AddTrainOnGrid(m_Vehicle, consideredAsPreplaced);
    }
    if (const Ref<PhysicsComponent> physics = m_Vehicle->PhysicComponent())
        physics->TriggerSpecialPhysicsBehaviour(Global::EventData::TrackEvents::DROPPED_ON_TRACK);
    // A forced snap is not reported as the use of an item.
    if (!force)
        SendTelemetryEventItemUsed(consideredAsPreplaced);
    return true;
}

void GridObjectVehicle::SnapVehicleToNearestTrack()
{
    // Only attaches: the controller's lists and the telemetry are left alone, and where no track
    // lies the car stays as it is.
    if (const auto track =
            TrackPieceComponent::On(GetGridHandler() ? GetGridHandler()->GetTileFromWorldPosition(Owner()->Position()) : nullptr))
        m_Vehicle->AttachVehicleToTrack(track);
}

void GridObjectVehicle::TakeOffTrack()
{
    // Not passed on, so the cars behind keep their state when this one is lifted out. DRAGGED also
    // makes Move refuse any way from now on.
    m_Vehicle->SetState(eTrainState::DRAGGED, false);
    m_Vehicle->DetachFromTrain();
    m_Vehicle->DetachFromTrackPath();
    m_Vehicle->DeactivateAllVFX();
}

bool GridObjectVehicle::GoHome()
{
    // One from the tray has no earlier place on the board to return to.
    if (m_IsDraggedOutOfTray)
        return false;
    TakeOffTrack();
    // The saved place is still the one from before the drag, because it is updated in OnFrame only
    // while the car is DRIVING. Place and heading come before SnapToGrid, which looks for the
    // track under the car.
    Owner()->SetPosition(BoardOrCurrent()->Owner()->ToWorld(m_Vehicle->LastSavablePosition()));
    LookAsBefore();
    return SnapToGrid(false, true);
}

// About there: it drove on until it was lifted.
bool GridObjectVehicle::IsBackWhereItWas() const
{
    // Measured on the board's plane, without the height: 1.2 and 0.8 aside make about 1.44 and
    // count as back, 1.2 and 1.0 make about 1.56 and don't.
    const Vector3 way = BoardOrCurrent()->Owner()->ToLocal(Owner()->Position()) - m_Vehicle->LastSavablePosition();
    return Vector2{way.x, way.z}.Length() < 1.5f;
}

// The other way round it would run into the other trains.
void GridObjectVehicle::LookAsBefore()
{
    // The saved angle is relative to the board, so the board's rotation is put in front of it
    // again. Any tilt that the car had is dropped.
    Owner()->SetRotation(BoardOrCurrent()->Owner()->Rotation() * Quaternion::Around({0, 1, 0}, m_Vehicle->LastSavableEulerRotation()));
}

Ref<GridObjectVehicle> GridObjectVehicle::SpawnNewTrainOnGrid(const std::string& trainId, Ref<TrackPieceComponent> place)
{
    const Ref<Board> board = Board::Current();
    const std::vector<Ref<TrackPieceComponent>> track = board ? AllTrackOf(*board) : std::vector<Ref<TrackPieceComponent>>();
    // Without a board or any track there is nowhere to put a train, and the result is empty.
    if (track.empty())
        return {};
    if (!place)
        place = AnyOf(track);
    const auto vehicle = Cast<GridObjectVehicle>(
        BuilderItemLoader::LoadGridObject(trainId, Global::TrayItemData::TRAY_ITEM_PATHS.at(eGridObjectType::TRAIN).TemplateFolderPath()));
    if (!vehicle)
        return {};
    vehicle->SetBoard(board);
    vehicle->SetInDraggingMode(true, true, false);
    vehicle->InitializeTrain(trainId);

    // As if a finger had let it go there.
    const Vector3 position = place->Owner()->Position() + PieceInHand::DRAG_OFFSET;
    vehicle->Owner()->SetPosition(position);
    TouchEvent release;
    release.m_Position = {position.x, position.y};
    // The release takes the usual way, so the limit on engines holds here too: the vehicle
    // returned may already have begun its deletion.
    vehicle->OnTouchEnded(release);
    return vehicle;
}

Ref<GridObjectVehicle> GridObjectVehicle::SpawnTrain(const std::string& trainId)
{
    const auto train = Cast<GridObjectVehicle>(BuilderItemLoader::LoadGridObject(trainId, Global::TrainData::BASE_TRAIN_PATH));
    if (!train)
        return {};
    train->InitializeTrain(trainId);
    // After InitializeTrain, so that what the builder has made by then gets the layer as well.
    GenericFunctions::SetLayerRecursively(train->Owner(), LayerNumber("UI"));
    return train;
}

// Fingers

bool GridObjectVehicle::OnTouchBegan(const TouchEvent& event)
{
    const bool isClaimed = Super::OnTouchBegan(event);
    // Nobody would tell it of the end of another touch. The tray does, whatever it answers.
    if (isClaimed || m_IsDraggedOutOfTray)
        m_TrainBuilder->SetHighLightLayerStatus(true);
    // Cleared for each touch, so that the first real move takes the car off the track again.
    m_HandledTouchMoved = false;
    return isClaimed;
}

void GridObjectVehicle::OnTouchMoved(const TouchEvent& event)
{
    Super::OnTouchMoved(event);
    // Asked after the base class, which may have changed these flags. A car from the tray is on no
    // track yet, and one already lifted needs it no second time.
    if (IsDestroyed() || m_HandledTouchMoved || !m_IsDragged || m_IsDraggedOutOfTray)
        return;
    TakeOffTrack();
    m_HandledTouchMoved = true;
}

void GridObjectVehicle::OnTouchEnded(const TouchEvent& event)
{
    if (IsDestroyed() || m_Destroyed)
        return Super::OnTouchEnded(event);
    m_TrainBuilder->SetHighLightLayerStatus(false);
    const Ref<Board> board = BoardOrCurrent();
    const Ref<TrainController> trains = Board::PartOf<TrainController>(board);
    const Ref<Engine> engine = Cast<Engine>(m_Vehicle);
    // Empty for a wagon or without a controller, so the limit below concerns engines only.
    const std::vector<eEngineId> present = engine && trains ? trains->EnginesOnGridIds() : std::vector<eEngineId>();
    // With the limit reached, an engine whose id is on the grid already may still be put down,
    // since it adds no new one.
    if (present.size() < Global::TrainData::MAX_NUMBER_OF_TRAINS || std::ranges::find(present, engine->EngineId()) != present.end())
        return Super::OnTouchEnded(event);

    // The base class is not called on this branch, so the board is told here that the drag and the
    // hold are over.
    board->OnGridObjectDragEnded(this);
    StartDeletionProcess(false, false);
    VOController::PlayTooManyEnginesOnTrackVO();
    board->OnGridObjectReleased(this);
    InGameTelemetry::OnTooManyTrainsSpawned();
}

// Also in the middle of a turn: on a short line a train hardly does anything else.
bool GridObjectVehicle::CanBeCarried() const { return !m_Vehicle || m_Vehicle->CurrentState() != eTrainState::CRASHED; }

void GridObjectVehicle::OnHeld()
{
    if (const Ref<TrainController> trains = Board::PartOf<TrainController>(BoardOrCurrent()); trains && Cast<Engine>(m_Vehicle))
        trains->NotifyObserversOnTrainListUpdate(false);
}

void GridObjectVehicle::CelebrateLanding()
{
    const Ref<Engine> engine = Cast<Engine>(m_Vehicle);
    if (!engine)
        return Super::CelebrateLanding();
    const std::string_view name = NameOf(engine->EngineId());
    // The voice names an engine only when it comes from the tray; the sound plays also when it is
    // just moved.
    if (m_IsDraggedOutOfTray)
        VOController::PlayTrainOnGridVO(name);
    Global::SFXData::PlayCreationSFX(m_GridObjectType, name);
}

void GridObjectVehicle::ScaleUpOnTouch()
{
    // Only the first call scales, until the flag is cleared. The factor applies to the initial
    // scale, so it can't pile up.
    if (std::exchange(m_WasItemScaledUpOnTouch, true))
        return;
    const bool isPhone = Global::Device::BuilderTrayLayoutMode() == eBuilderTrayLayoutMode::IPHONE_MODE;
    Owner()->SetLocalScale(m_InitialLocalScale * (isPhone ? IPHONE_TRAIN_SCALE : DEFAULT_TRAIN_SCALE));
}

// Its end

void GridObjectVehicle::DestroyGridObject()
{
    const std::string trainId = m_Vehicle->TrainId();
    const Ref<TrainController> trains = Board::PartOf<TrainController>(BoardOrCurrent());
    // The check of m_Destroyed keeps a second call from reporting the removal again or spawning
    // another engine.
    if (!m_Destroyed && trains && Cast<Engine>(m_Vehicle))
    {
        trains->NotifyObserversTrainRemove(trainId);
        // Both removals come before the new spawn, whose release counts the engines on the grid
        // and might otherwise still count this one.
        trains->RemoveTrain(m_Vehicle);
        trains->RemoveTrainOnGrid(m_Vehicle);
        // The tutorial needs its engine.
        const eBuilderModeFTUXType step = PlayState::Now().m_TutorialStep;
        if (step != eBuilderModeFTUXType::NONE && step != eBuilderModeFTUXType::PLACE_ENGINE &&
            step != eBuilderModeFTUXType::THIRD_PLACE_TRACKS)
            SpawnNewTrainOnGrid(trainId);
        else if (!m_InGhostState)
        {
            InGameTelemetry::OnPieceRemoved(m_GridObjectType, false, false);
            InGameTelemetry::OnTrainRemoved(m_Vehicle->CurrentState() == eTrainState::DRAGGED);
        }
    }
    else if (trains && Cast<Wagon>(m_Vehicle))
        trains->RemoveTrainOnGrid(m_Vehicle);
    Super::DestroyGridObject();
}

void GridObjectVehicle::SendTelemetryEventItemUsed(bool consideredAsPreplaced)
{
    const Ref<Engine> engine = Cast<Engine>(m_Vehicle);
    // A car that GoHome brings back is marked as preplaced, so its return is not reported as a new
    // placement.
    if (!consideredAsPreplaced && engine && m_GridObjectType == eGridObjectType::TRAIN && GenericFunctions::IsTutorialOver() &&
        IsInGameScene())
        InGameTelemetry::OnTrainPlaced(NameOf(engine->EngineId()), false);
}
}
