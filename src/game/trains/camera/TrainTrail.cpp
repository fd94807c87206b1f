#include "game/trains/camera/TrainTrail.h"

#include "game/trains/driving/BasicTrain.h"

namespace game
{
ENGINE_FIELDS(TrainTrail, m_Train, m_Follower, m_Distance, m_Height, m_LowestHeight)

void TrainTrail::OnLateFrame()
{
    Remember(m_Train->Owner()->Position());
    const Vector3 place = PlaceBehind() + Vector3{0, m_Height, 0};
    m_Follower->SetPosition({place.x, std::max(place.y, m_LowestHeight), place.z});
}

void TrainTrail::Remember(Vector3 place)
{
    // After a turn it has come from the other side.
    const bool isNew =
        m_Points.empty() || Vector3::Distance(m_Points.front(), place) > JUMP || m_Train->CurrentState() == eTrainState::TURN;
    if (isNew)
        m_Points.assign(1, place);
    else if (Vector3::Distance(m_Points.front(), place) > STEP)
        m_Points.push_front(place);
    while (float(m_Points.size()) * STEP > m_Distance + 1)
        m_Points.pop_back();
}

// Where the way is too short, it goes on straight.
Vector3 TrainTrail::PlaceBehind() const
{
    Vector3 last = m_Train->Owner()->Position();
    float left = m_Distance;
    for (const Vector3& point : m_Points)
    {
        const float length = Vector3::Distance(last, point);
        if (length >= left)
            return Lerp(last, point, left / length);
        left -= length;
        last = point;
    }
    const Vector3 back = m_Points.size() > 1 ? m_Points.back() - m_Points[m_Points.size() - 2] : -m_Train->Owner()->Forward();
    return last + back.Normalized() * left;
}
}
