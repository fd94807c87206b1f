#include "game/trains/driving/TrainTurn.h"

#include "audio/PlaySound.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/Global.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/track/TrackPath.h"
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
        m_TurnsAllTheWay = false;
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
    if (!m_TurnsAllTheWay)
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
    const int times = m_TurnsAllTheWay ? 2 : 1;
    const Vector3 spin{0, isBumper && isEngine ? 540.0f : 180.0f * float(times), 0};
    const float height = !isBumper ? 0.3f : isEngine ? 0.5f : 0.1f;

    // Neither goes on without the car.
    const auto end = [this] { End(); };
    if (IsTrainUnderSolidObject())
        m_Spin = TurnBy(m_Car.Owner(), spin, DURATION_UNDER_ROOF * float(times)).OnComplete(end);
    else
    {
        m_Spin = TurnBy(m_Car.Owner(), spin, DURATION * float(times));
        m_Hop = MoveLocalBy(m_Car.Owner(), {0, height, 0}, DURATION);
        m_Hop.Ease(eEase::OUT_CUBIC).Loops(2 * times, eLoop::YOYO).OnComplete(end);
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

// Twice the area that lies to the right of the way ahead: more than 0 where that comes round clockwise, and 0 where it ends. A ramp is no
// end: whoever leaps lands on the way back.
float TrainTurn::AreaToTheRight() const
{
    constexpr float STEP = 1, LONGEST_RING = 60;
    const Ref<Board> board = m_Car.GetBoard();
    if (!board)
        return 0;
    const BasicTrain& train = *m_Car.GetFrontTrain();
    const Vector3 start = board->Owner()->ToLocal(train.Owner()->Position());
    float area = 0;
    Vector3 last;
    for (float way = STEP; way < LONGEST_RING; way += STEP)
    {
        const auto ahead = train.GetAheadPosition(way);
        const Ref<GridObject> piece = ahead ? ahead->m_Path->Owner()->GetAbove<GridObject>() : nullptr;
        if (!piece || (ahead->m_IsEnd && !TrackPieceCatalogue::IsRamp(piece)))
            return 0;
        const Vector3 next = board->Owner()->ToLocal(ahead->m_Position) - start;
        area += last.z * next.x - last.x * next.z;
        last = next;
        if (ahead->m_IsEnd || (way > 2 && ahead->m_Path == train.CurrentTrackPath()))
            break;
    }
    return area;
}

// On a ring they would meet for ever. Whoever runs clockwise turns all the way round, and from then on both do. Where that is hard to tell,
// as on a figure of eight, it is still one of the two; and nobody who runs into one that turns already, or they would spin on the spot.
bool TrainTurn::KeepsWay(const BasicTrain& other, bool isSecondToHear) const
{
    if (isSecondToHear)
        return !other.m_Turn.m_TurnsAllTheWay && AreaToTheRight() != 0;
    return other.CurrentState() != eTrainState::TURN && AreaToTheRight() > 0;
}

void TrainTurn::MeetHeadOn(Ref<BasicTrain> other)
{
    // The cosine up to which a car stands upright enough to turn.
    constexpr float UPRIGHT = 0.85f;
    const bool isSecondToHear = other && other->m_Turn.HasJustMet(&m_Car);
    // A wreck lies beside the track, unless it has crashed in this very meeting.
    if (other && other->IsWreck() && !isSecondToHear)
        return;
    if (!isSecondToHear)
        PlaySoundAt(&m_Car, "QVBX_Nav_EngineHit");
    const bool turnsAllTheWay = other && KeepsWay(*other, isSecondToHear);
    const Ref<BasicTrain> front = m_Car.GetFrontTrain();
    for (const Ref<BasicTrain>& car : m_Car.GetAllTrains())
    {
        car->m_Turn.m_LastMet = other;
        car->m_Turn.m_LastMeetingTime = GameTime();
        car->m_Turn.m_TurnsAllTheWay = turnsAllTheWay;
    }
    if (m_Car.CurrentState() == eTrainState::ACTION || m_Car.Owner()->Up().y < UPRIGHT)
        return m_Car.CrashTrain();
    // Were only this car to turn, it would tear its train apart.
    front->TurnAround(TrainEvents::FACEOFF_EVENT);
}
}
