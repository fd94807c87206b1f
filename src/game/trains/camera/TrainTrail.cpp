#include "game/trains/camera/TrainTrail.h"

#include "game/grid/board/Board.h"
#include "game/track/TrackPath.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainController.h"

namespace game
{
ENGINE_FIELDS(TrainTrail, m_Train, m_Follower, m_FarFollower, m_Distance, m_Height, m_LowestHeight, m_FarDistance, m_FarHeight)

namespace
{
constexpr Vector3 UP{0, 1, 0};
}

void TrainTrail::OnLateFrame()
{
    const sPoint here = FindHere();
    Remember(here);
    m_Follower->SetPosition(FindPlace(here));
    const Vector3 forward = m_Train->Owner()->Forward();
    m_FarFollower->SetPosition(here.m_Place - Vector3{forward.x, 0, forward.z}.Normalized() * m_FarDistance + UP * m_FarHeight);
}

TrainTrail::sPoint TrainTrail::FindHere() const
{
    const Ref<SceneObject> train = m_Train->Owner();
    // On rails that wind around themselves the camera would be whirled below them.
    return {train->Position(), m_Train->CurrentActionType() == eActionType::SPIN ? UP : train->Up()};
}

Vector3 TrainTrail::FindPlace(const sPoint& here)
{
    const sPoint behind = FindBehind(here);
    // Above the rails as they lie between the two: so it sees over the load on a crest, and the cars on a climb don't lean into it. The
    // deeper the engine is below them, the higher.
    constexpr float LIFT = 1.5f;
    const float drop = std::max(Vector3::Dot(behind.m_Up, behind.m_Place - here.m_Place), 0.0f);
    Vector3 place = behind.m_Place + Slerp(behind.m_Up, here.m_Up, 0.5f) * (m_Height + drop * LIFT);
    place.y = std::max(place.y, m_LowestHeight);

    // Not before the camera has flown there: it would fall behind, and rush past the engine.
    const Ref<TrainController> trains = m_Train->GetController();
    if (m_Train->CurrentState() != eTrainState::TURN && !(trains && trains->Frozen()))
        m_Swing = MoveTowards(m_Swing, 0, FrameTime() / SWING);
    place = here.m_Place + Quaternion::Around(UP, m_Swing * 180) * (place - here.m_Place);

    // Stunts have views of their own.
    const bool isHigh = m_Train->CurrentState() != eTrainState::ACTION && IsTrainBetween(place);
    m_Rise = MoveTowards(m_Rise, isHigh ? 1 : 0, FrameTime() / STEP_UP);
    return place + UP * Rise();
}

bool TrainTrail::IsSteep() const
{
    constexpr float STEEP = 0.5f;
    return std::ranges::any_of(m_Points, [](const sPoint& point) { return point.m_Up.y < STEEP; });
}

bool TrainTrail::IsTrainBetween(Vector3 place) const
{
    constexpr float ASIDE = 0.8f;
    const Ref<TrainController> trains = Board::PartOf<TrainController>(Board::Current());
    const Vector3 engine = m_Train->Owner()->Position(), way = place - engine;
    const auto isBetween = [&](const Ref<BasicTrain>& train)
    {
        if (!train || train->GetFrontTrain() == m_Train->GetFrontTrain())
            return false;
        const Vector3 off = train->Owner()->Position() - engine;
        const float part = Vector3::Dot(off, way) / Vector3::Dot(way, way);
        return part > 0 && part < 1 && Vector3::Cross(off, way.Normalized()).Length() < ASIDE;
    };
    return trains && std::ranges::any_of(trains->TrainsOnGrid(), isBetween);
}

void TrainTrail::Remember(const sPoint& here)
{
    // It hops as it turns, and has then come from the other side: what was behind the engine is before it.
    if (m_Train->CurrentState() == eTrainState::TURN)
    {
        if (!m_Points.empty())
            m_Swing += m_Swing > 0 ? -1 : 1;
        return m_Points.clear();
    }
    if (m_Points.empty() || Vector3::Distance(m_Points.front().m_Place, here.m_Place) > JUMP)
        StartAnew(here);
    else if (Vector3::Distance(m_Points.front().m_Place, here.m_Place) > STEP)
        m_Points.push_front(here);
    while (float(m_Points.size()) * STEP > m_Distance + 1)
        m_Points.pop_back();
}

// An engine that is put halfway up a tower has come from below, not out of the wall.
void TrainTrail::StartAnew(const sPoint& here)
{
    m_Points.assign(1, here);
    const Ref<TrackPath> path = m_Train->CurrentTrackPath();
    if (!path)
        return;
    for (float way = m_Train->CurrentDistance() - STEP; way > 0 && float(m_Points.size()) * STEP < m_Distance; way -= STEP)
    {
        const float part = way / path->Length(), ratio = m_Train->IsTowardEnd() ? part : 1 - part;
        m_Points.push_back({path->GetPointOnPath(ratio), path->GetWorldUp(ratio)});
    }
}

float TrainTrail::Bow() const
{
    if (m_Points.empty())
        return 0;
    const Vector3 engine = m_Points.front().m_Place;
    const Vector3 line = (FindBehind(m_Points.front()).m_Place - engine).Normalized();
    float bow = 0, way = 0;
    for (std::size_t i = 1; i < m_Points.size() && way < m_Distance; ++i)
    {
        way += Vector3::Distance(m_Points[i - 1].m_Place, m_Points[i].m_Place);
        bow = std::max(bow, Vector3::Cross(m_Points[i].m_Place - engine, line).Length());
    }
    return bow;
}

// Where the way is too short, it goes on straight.
TrainTrail::sPoint TrainTrail::FindBehind(const sPoint& here) const
{
    sPoint last = here;
    float left = m_Distance, lastDrop = 0;
    for (const sPoint& point : m_Points)
    {
        const float length = Vector3::Distance(last.m_Place, point.m_Place);
        // How far the engine has sunk below the rails as they lie there. Too far, and the crest between hides it.
        const float drop = Vector3::Dot(point.m_Up, point.m_Place - here.m_Place);
        float part = length > left ? left / length : 1;
        if (drop > DEEPEST_DROP)
            part = std::min(part, (DEEPEST_DROP - lastDrop) / (drop - lastDrop));
        if (part < 1)
            return {Lerp(last.m_Place, point.m_Place, part), Slerp(last.m_Up, point.m_Up, part)};
        left -= length;
        last = point;
        lastDrop = drop;
    }
    const Vector3 back =
        m_Points.size() > 1 ? m_Points.back().m_Place - m_Points[m_Points.size() - 2].m_Place : -m_Train->Owner()->Forward();
    return {last.m_Place + back.Normalized() * left, last.m_Up};
}
}
