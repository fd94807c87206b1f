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
    if (trigger == TrackEvents::BUMPER_TRIGGER)
        m_LastBufferTime = GameTime();
    m_Car.SetState(eTrainState::TURN, false);
    m_Car.m_CurrentActionType = eActionType::NONE;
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
        m_Hop.Ease(eEase::OUT_CUBIC).Loops(2, eLoop::YOYO).OnComplete(end);
    }
    m_Car.OnTrainEventStartVFX(eTrainVFXType::FACE_COLLISION);
}

void TrainTurn::End()
{
    const bool turnsAgain = std::exchange(m_TurnsTwice, false);
    // The child may have taken it meanwhile.
    if (m_Car.CurrentState() != eTrainState::TURN)
        return;
    m_Car.TryAttachToTrack();
    // When the whole train has turned.
    if (turnsAgain)
        m_Car.Start(TurnOnceMore());
}

Routine TrainTurn::TurnOnceMore()
{
    co_yield NextFrame();
    // It may stand at the foot of a ramp by now.
    if (std::ranges::all_of(m_Car.GetAllTrains(), [](const Ref<BasicTrain>& car) { return car->CurrentState() == eTrainState::DRIVING; }))
        m_Car.GetFrontTrain()->TurnAround(TrainEvents::FACEOFF_EVENT);
}

// Meetings

bool TrainTurn::HasMet(const Ref<BasicTrain>& other, double seconds) const
{
    return other && m_LastMet && m_LastMet->GetFrontTrain() == other->GetFrontTrain() && GameTime() - m_LastMeetingTime <= seconds;
}

namespace
{
// The same whichever way it drives.
std::string FirstEngineOf(BasicTrain& train)
{
    std::string first;
    for (const Ref<BasicTrain>& car : train.GetAllTrains())
        if (Cast<Engine>(car) && (first.empty() || car->TrainId() < first))
            first = car->TrainId();
    return first;
}
}

// On a ring they would meet for ever: one turns all the way round, and from then on both go its way. It is always the same one, or three
// would never agree. On a line both would end at one buffer, so who has turned at a buffer tells all that it meets.
void TrainTurn::AgreeOnWay(BasicTrain& other)
{
    constexpr double SOON = 12, A_WHILE = 60;
    const double lastMeeting = std::max(m_LastMeetingTime, other.m_Turn.m_LastMeetingTime);
    const double lastBuffer = std::max(m_LastBufferTime, other.m_Turn.m_LastBufferTime);
    const bool isOnRing = GameTime() - lastMeeting <= SOON && GameTime() - lastBuffer > A_WHILE;
    const bool isLeader = FirstEngineOf(m_Car) < FirstEngineOf(other);
    m_Car.GetFrontTrain()->m_Turn.m_TurnsTwice = isOnRing && isLeader;
    other.GetFrontTrain()->m_Turn.m_TurnsTwice = isOnRing && !isLeader;
    for (BasicTrain* const train : {&m_Car, &other})
        for (const Ref<BasicTrain>& car : train->GetAllTrains())
            car->m_Turn.m_LastBufferTime = lastBuffer;
}

void TrainTurn::MeetHeadOn(Ref<BasicTrain> other)
{
    // The cosine up to which a car stands upright enough to turn.
    constexpr float UPRIGHT = 0.85f;
    constexpr double SAME_MEETING = 0.3;
    const bool isSecondToHear = other && other->m_Turn.HasMet(&m_Car, SAME_MEETING);
    // A wreck lies beside the track, unless it has crashed in this very meeting.
    if (other && other->IsWreck() && !isSecondToHear)
        return;
    if (!isSecondToHear)
        PlaySoundAt(&m_Car, "QVBX_Nav_EngineHit");
    if (other && !isSecondToHear)
        AgreeOnWay(*other);
    const Ref<BasicTrain> front = m_Car.GetFrontTrain();
    for (const Ref<BasicTrain>& car : m_Car.GetAllTrains())
    {
        car->m_Turn.m_LastMet = other;
        car->m_Turn.m_LastMeetingTime = GameTime();
    }
    if (m_Car.CurrentState() == eTrainState::ACTION || m_Car.Owner()->Up().y < UPRIGHT)
        return m_Car.CrashTrain();
    // Were only this car to turn, it would tear its train apart.
    front->TurnAround(TrainEvents::FACEOFF_EVENT);
}
}
