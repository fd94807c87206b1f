#include "audio/PlaySound.h"
#include "core/extensions/ListExtensions.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"
#include "game/catalogue/PausableWaitForSeconds.h"
#include "game/catalogue/VOController.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/terrains/TerrainComponent.h"
#include "game/track/CustomTrackPath.h"
#include "game/track/TrackPath.h"
#include "game/track/TrackPiece.h"
#include "game/track/TrackPieceCatalogue.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/contacts/PhysicsComponent.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/TrainEventHandler.h"
#include "game/trains/looks/TrainBuilder.h"
#include "game/trains/looks/TrainVFXController.h"
#include "persistence/saving/UserPreferences.h"
#include "telemetry/PemboTelemetry.h"

// What can go wrong, and how a train turns back.

namespace game
{
namespace
{
using TrackEvents = Global::EventData::TrackEvents;
using TrainEvents = Global::EventData::TrainEvents;

void SayIfNoEngineIsLeft()
{
    const Ref<Board> board = Board::Current();
    if (!board || !board->Part<TrainController>() || !board->Part<TrainController>()->EnginesOnTrackIds().empty())
        return;
    // The whole explanation once is enough.
    const bool isKnown = VOController::HasNoMoreTrainBPlayedThisSession();
    VOController::SetHasNoMoreTrainBPlayedThisSession(true);
    VOController::PlayVoiceOver(isKnown ? "DRIVER_NO_MORE_ENGINE_A" : "DRIVER_NO_MORE_ENGINE_SEQUENCE");
}
}

// Off the track

bool BasicTrain::NeedsTrack(const TrackPieceComponent& piece) const
{
    const auto path = Cast<CustomTrackPath>(CurrentTrackPath());
    return (path && &*path->GetTrackPieceComponent() == &piece) || TrainWillReachTrackIfTrackIsRemoved(piece);
}

// In the next frame it would stand on nothing. A piece whose ends can't be told apart keeps the car, and reports it.
bool BasicTrain::TrainWillReachTrackIfTrackIsRemoved(const TrackPieceComponent& piece) const
try
{
    const Vector3 next = Owner()->Position() + Owner()->Forward() * (CurrentSpeed() * FrameTime());
    return std::ranges::any_of(
        piece.GetTrackPiece()->AnchorPoints(), [next](const Ref<TrackAnchor>& anchor)
        { return Vector3::Distance(next, anchor->AnchorPosition()->Position()) <= TRACK_REMOVAL_TRAIN_FALL_THRESHOLD; });
}
catch (const MissingReference& error)
{
    LogError(std::string("Can't tell whether a train falls: ") + error.what());
    PemboTelemetry::LogEvent("TrackPieceComponentFallback",
                             {{"Train State", std::string(NameOf(m_CurrentTrainState))},
                              {"Current Train Action Type", std::string(NameOf(m_CurrentActionType))},
                              {"Failure Reason", piece.GetTrackPiece() ? "Anchors is null" : "TrackPiece is null"},
                              {"HardwareManager Level", std::to_string(UserPreferences::Load("ANDROID_QUALITY", 0))}});
    return false;
}

void BasicTrain::LoseTrack()
{
    DetachFromTrain();
    DetachFromTrackPath();
    DeactivateAllVFX();
    m_PhysicComponent->TriggerSpecialPhysicsBehaviour(TrainEvents::FALL_TRIGGER);
}

// Crashes

void BasicTrain::CrashTrain()
{
    // One that lies there already has done all that.
    if (IsWreck())
        return;
    StopAll();
    const Ref<Tile> tile = TileBelow();
    if (TrackPieceComponent::On(tile))
        CrashBesideTrack();
    else
        FallOff();
    PlayCrashSound(tile);
    if (const Ref<TrainController> controller = GetController())
        controller->m_OnTrainCrashed.Raise(this);
    SayIfNoEngineIsLeft();
}

void BasicTrain::StopAll()
{
    m_TurnSpin.Kill();
    m_TurnHop.Kill();
    m_StuckCheck.StartAnew();
    m_TrainIsMoving = false;
    DetachFromTrackPath();
    DeactivateAllVFX();
    Switch({Effect::CRASH_TRAIN}, true);
    DisappearSoon();
}

void BasicTrain::CrashBesideTrack()
{
    m_CurrentTrainState = eTrainState::CRASHED;
    m_CurrentActionType = eActionType::NONE;
    if (m_TrainCollider)
        m_TrainCollider->SetEnabled(true);
    if (m_PhysicComponent)
        m_PhysicComponent->TriggerSpecialPhysicsBehaviour(TrainEvents::CRASH_TRIGGER);
    CrashChildren();
}

void BasicTrain::FallOff()
{
    DetachFromTrain();
    if (m_PhysicComponent)
        m_PhysicComponent->TriggerSpecialPhysicsBehaviour(TrainEvents::FALL_TRIGGER);
}

void BasicTrain::CrashChildren()
{
    if (const Ref<BasicTrain> rear = RearTrain())
        rear->CrashTrain();
    DetachFromTrain();
}

void BasicTrain::PlayCrashSound(Ref<Tile> tile)
{
    static const std::vector<std::string> CRASH_ON_GROUND_SFXS{"QVBX_Nav_Crash_1", "QVBX_Nav_Crash_2", "QVBX_Nav_Crash_3"};

    const Ref<GridObject> piece = tile ? tile->SnappedObject() : nullptr;
    const Ref<TerrainComponent> terrain = piece ? piece->GetTerrainComponent() : nullptr;
    const auto play = [this](Ref<AudioClip> clip, const char* name) { clip ? PlaySoundAt(this, clip) : PlaySoundAt(this, name); };
    if (!terrain)
        PlaySoundAt(this, "QVBX_Builder_TileFall");
    else if (terrain->TerrainType() == eTerrainType::WATER || terrain->TerrainType() == eTerrainType::BEACH_WATER)
        play(m_WaterCrashClip, "QVBX_Nav_CrashWater");
    else if (terrain->TerrainType() == eTerrainType::LAVA)
        play(m_LavaCrashClip, "QVBX_Nav_CrashLava");
    else if (!m_DefaultCrashClips.empty())
        PlaySoundAt(this, AnyOf(m_DefaultCrashClips));
    else
        PlaySoundAt(this, AnyOf(CRASH_ON_GROUND_SFXS));
}

// Its end

void BasicTrain::DisappearSoon()
{
    if (m_DespawnTimer.IsStarted())
        return;
    if (const Ref<TrainController> controller = GetController())
        controller->RemoveTrain(this);
    m_DespawnTimer.m_OnDone = [this] { DespawnTrain(); };
    m_DespawnTimer.Start();
}

void BasicTrain::DespawnTrain()
{
    if (!m_GridObject)
        return;
    m_GridObject->ActivateTouchCollider(false);
    StartStoppableRoutine(this, PlaySelfDestroy());
}

Routine BasicTrain::PlaySelfDestroy()
{
    // The puff hides how it goes.
    constexpr float DISAPPEAR_DURATION = 0.65f;
    if (m_TrainVFXController && m_TrainVFXController->ContainsVFX(Effect::DISAPPEAR))
    {
        Switch({Effect::DISAPPEAR}, true);
        co_yield PausableWaitForSeconds(DISAPPEAR_DURATION);
    }
    co_yield NextFrame();
    if (m_GridObject)
        m_GridObject->StartDeletionProcess(true, false);
}

// Turning back

void BasicTrain::TurnAround(const std::string& trigger)
{
    if (m_CurrentTrainState == eTrainState::CRASHED || m_CurrentTrainState == eTrainState::TURN)
        return;
    if ((m_CurrentTrainState == eTrainState::ACTION && m_CurrentActionType == eActionType::JUMP) || WouldFallOffRamp())
        return CrashTrain();

    const bool isDriver = m_IsDriver;
    SetState(eTrainState::TURN, false);
    m_CurrentActionType = eActionType::NONE;
    m_LastValidPath = CurrentTrackPath();
    DetachFromTrackPath();
    m_Speed.ForgetTrack();
    // The child may ride behind another car than the one that has met something.
    m_TrainEventHandler->HandleEvent(TrainEvents::TURN_STARTED);
    PlayTurn(trigger);
    if (!isDriver)
        return;

    for (const Ref<BasicTrain>& train : GetAllTrains())
        if (train && train != Ref<BasicTrain>(this))
            train->TurnAround(trigger);
    ReverseConvoy(GetAllTrains());
}

// On a ramp only an engine keeps its feet.
bool BasicTrain::WouldFallOffRamp() const
{
    const Ref<Tile> tile = TileBelow();
    const Ref<GridObject> piece = tile ? tile->SnappedObject() : nullptr;
    return piece && TrackPieceCatalogue::IsRamp(piece) && !(m_IsDriver && Cast<Engine>(Ref(const_cast<BasicTrain*>(this))));
}

bool BasicTrain::IsTrainUnderSolidObject() const
{
    const Ref<Board> board = GetBoard();
    const auto isUnderRoof = [&](Ref<TrainCoupler> end)
    {
        const Ref<Tile> tile = end ? board->GetGridHandler()->GetTileFromWorldPosition(end->Owner()->Position()) : nullptr;
        const auto& roofs = Global::GridObjectData::Get().ROOFTOP_GRID_OBJECTS;
        return tile && tile->SnappedObject() && std::ranges::find(roofs, tile->SnappedObject()->ObjectID()) != roofs.end();
    };
    return board && (isUnderRoof(m_FrontTrainCoupler) || isUnderRoof(m_RearTrainCoupler));
}

// Engines hop high and spin one and a half times before a buffer; where there is a roof they only turn, and take twice as long.
void BasicTrain::PlayTurn(const std::string& trigger)
{
    constexpr float DURATION = 0.333f, DURATION_UNDER_ROOF = 0.666f;
    const bool isBumper = trigger == TrackEvents::BUMPER_TRIGGER, isEngine = bool(Cast<Engine>(Ref(this)));
    const Vector3 spin{0, isBumper && isEngine ? 540.0f : 180.0f, 0};
    const float height = !isBumper ? 0.3f : isEngine ? 0.5f : 0.1f;

    if (IsTrainUnderSolidObject())
        m_TurnSpin = TurnBy(Owner(), spin, DURATION_UNDER_ROOF).OnComplete(this, &BasicTrain::EndTurn);
    else
    {
        m_TurnSpin = TurnBy(Owner(), spin, DURATION);
        m_TurnHop = MoveLocalBy(Owner(), {0, height, 0}, DURATION);
        m_TurnHop.Ease(eEase::OUT_CUBIC).Loops(2, eLoop::YOYO).OnComplete(this, &BasicTrain::EndTurn);
    }
    Switch({Effect::FACE_COLLISION}, true);
}

void BasicTrain::EndTurn()
{
    const bool turnsAgain = std::exchange(m_TurnsTwice, false);
    // The child may have taken it meanwhile.
    if (m_CurrentTrainState != eTrainState::TURN)
        return;
    TryAttachToTrack();
    // When the whole train has turned.
    if (turnsAgain)
        Start(TurnOnceMore());
}

Routine BasicTrain::TurnOnceMore()
{
    co_yield NextFrame();
    // It may stand at the foot of a ramp by now.
    if (std::ranges::all_of(GetAllTrains(), [](const Ref<BasicTrain>& car) { return car->m_CurrentTrainState == eTrainState::DRIVING; }))
        GetFrontTrain()->TurnAround(TrainEvents::FACEOFF_EVENT);
}

void BasicTrain::Instant180()
{
    const Convoy cars = GetAllTrains();
    for (const Ref<BasicTrain>& car : cars)
    {
        car->Owner()->TurnAround(car->Owner()->Position(), {0, 1, 0}, 180);
        car->ClearDestinationPathIds();
        const Ref<TrackPath> path = car->CurrentTrackPath();
        car->DetachFromTrackPath();
        car->m_LastValidPath = path;
        car->TryAttachToTrack();
    }
    ReverseConvoy(cars);
}
}
