#include "game/trains/driving/TrainTurn.h"

#include "audio/PlaySound.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/track/TrackPieceCatalogue.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/TrainEventHandler.h"

namespace game
{
using TrackEvents = Global::EventData::TrackEvents;
using TrainEvents = Global::EventData::TrainEvents;

void TrainTurn::Begin(const std::string& trigger)
{
    const eTrainState state = m_Car.CurrentState();
    if (state == eTrainState::CRASHED || state == eTrainState::TURN)
        return;
    if ((state == eTrainState::ACTION && m_Car.CurrentActionType() == eActionType::JUMP) || WouldFallOffRamp())
        return m_Car.CrashTrain();

    const bool isDriver = m_Car.IsDriver();
    m_Car.SetState(eTrainState::TURN, false);
    m_Car.m_LastValidPath = m_Car.CurrentTrackPath();
    m_Car.DetachFromTrackPath();
    m_Car.m_Speed.ForgetTrack();
    // The child may ride behind another car than the one that has met something.
    m_Car.GetTrainEventHandler()->HandleEvent(TrainEvents::TURN_STARTED);
    HopAndSpin(trigger);
    if (!isDriver)
        return;

    for (const Ref<BasicTrain>& car : m_Car.GetAllTrains())
        if (car && &*car != &m_Car)
            car->TurnAround(trigger);
    m_Car.ReverseConvoy(m_Car.GetAllTrains());
}

void TrainTurn::Stop()
{
    m_Spin.Kill();
    m_Hop.Kill();
}

// On a ramp only an engine keeps its feet.
bool TrainTurn::WouldFallOffRamp() const
{
    const Ref<Tile> tile = m_Car.TileBelow();
    const Ref<GridObject> piece = tile ? tile->SnappedObject() : nullptr;
    return piece && TrackPieceCatalogue::IsRamp(piece) && !(m_Car.IsDriver() && Cast<Engine>(Ref(&m_Car)));
}

bool TrainTurn::IsTrainUnderSolidObject() const
{
    const Ref<Board> board = m_Car.GetBoard();
    const auto isUnderRoof = [&](Ref<TrainCoupler> end)
    {
        const Ref<Tile> tile = end ? board->GetGridHandler()->GetTileFromWorldPosition(end->Owner()->Position()) : nullptr;
        const auto& roofs = Global::GridObjectData::Get().ROOFTOP_GRID_OBJECTS;
        return tile && tile->SnappedObject() && std::ranges::find(roofs, tile->SnappedObject()->ObjectID()) != roofs.end();
    };
    return board && (isUnderRoof(m_Car.FrontTrainCoupler()) || isUnderRoof(m_Car.RearTrainCoupler()));
}

// Engines hop high and spin one and a half times before a buffer; where there is a roof they only turn, and take twice as long.
void TrainTurn::HopAndSpin(const std::string& trigger)
{
    constexpr float DURATION = 0.333f, DURATION_UNDER_ROOF = 0.666f;
    const bool isBumper = trigger == TrackEvents::BUMPER_TRIGGER, isEngine = bool(Cast<Engine>(Ref(&m_Car)));
    const Vector3 spin{0, isBumper && isEngine ? 540.0f : 180.0f, 0};
    const float height = !isBumper ? 0.3f : isEngine ? 0.5f : 0.1f;

    // Neither goes on without the car.
    const auto end = [this] { End(); };
    if (IsTrainUnderSolidObject())
        m_Spin = TurnBy(m_Car.Owner(), spin, DURATION_UNDER_ROOF).OnComplete(end);
    else
    {
        m_Spin = TurnBy(m_Car.Owner(), spin, DURATION);
        m_Hop = MoveLocalBy(m_Car.Owner(), {0, height, 0}, DURATION);
        m_Hop.Ease(isBumper ? eEase::OUT_CUBIC : eEase::OUT_QUAD).Loops(2, eLoop::YOYO).OnComplete(end);
    }
    m_Car.OnTrainEventStartVFX(eTrainVFXType::FACE_COLLISION);
}

void TrainTurn::End()
{
    // The child may have taken it meanwhile.
    if (m_Car.CurrentState() == eTrainState::TURN)
        m_Car.TryAttachToTrack();
}

// Meetings

bool TrainTurn::HasJustMet(const Ref<BasicTrain>& other) const
{
    constexpr double SAME_MEETING = 0.3;
    return other && m_LastMet && m_LastMet->GetFrontTrain() == other->GetFrontTrain() && GameTime() - m_LastMeetingTime <= SAME_MEETING;
}

namespace
{
// In a long frame they have run into each other. Were they to turn there, one would find its place taken.
void BackOut(BasicTrain& train, const BasicTrain& other)
{
    constexpr float DEEP = 0.2f, FACING = -0.8f;
    const float depth = (train.Length() + other.Length()) / 2 - Vector3::Distance(train.Owner()->Position(), other.Owner()->Position());
    if (depth > DEEP && Vector3::Dot(train.Owner()->Forward(), other.Owner()->Forward()) < FACING)
        for (const Ref<BasicTrain>& car : train.GetAllTrains())
            car->PlaceBehind(*car, depth);
}
}

bool TrainTurn::HasFooting() const
{
    // The cosine up to which a car stands upright enough to turn.
    constexpr float UPRIGHT = 0.85f;
    return m_Car.CurrentState() != eTrainState::ACTION && m_Car.Owner()->Up().y >= UPRIGHT;
}

void TrainTurn::MeetHeadOn(Ref<BasicTrain> other)
{
    const bool isSecondToHear = other && other->m_Turn.HasJustMet(&m_Car);
    // A wreck lies beside the track, unless it has crashed in this very meeting.
    if (other && other->IsWreck() && !isSecondToHear)
        return;
    if (!isSecondToHear)
        PlaySoundAt(&m_Car, "QVBX_Nav_EngineHit");
    const Ref<BasicTrain> front = m_Car.GetFrontTrain();
    for (const Ref<BasicTrain>& car : m_Car.GetAllTrains())
    {
        car->m_Turn.m_LastMet = other;
        car->m_Turn.m_LastMeetingTime = GameTime();
    }
    if (!HasFooting())
        return m_Car.CrashTrain();
    if (other)
        BackOut(m_Car, *other);
    // Were only this car to turn, it would tear its train apart.
    front->TurnAround(TrainEvents::FACEOFF_EVENT);
}
}
