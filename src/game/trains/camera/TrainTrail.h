#pragma once

#include "engine/Engine.h"

#include <deque>

namespace game
{
class BasicTrain;

// Keeps the places of the driving camera: above the way that the engine has come, so that it follows around toys as the engine did and
// never dives below the board.
class TrainTrail : public Component
{
    ENGINE_CLASS(TrainTrail, Component)

public:
    // After the engine, before the cameras.
    static constexpr int LATE_ORDER = -5;

    // How far the way between camera and engine leaves the straight line: beside it, things may stand between the two.
    float Bow() const;
    // How much higher than usual it is, to look over another train.
    float Rise() const { return m_Rise * HIGHEST_RISE; }
    // Whether rails between the two climb a wall or stand on their head.
    bool IsSteep() const;

protected:
    void OnEnable() override { m_Points.clear(); }
    void OnLateFrame() override;

private:
    // Points lie at least so far apart; one that is further away than a jump means that the engine was put elsewhere.
    static constexpr float STEP = 0.05f, JUMP = 0.5f;
    // Over a crest the camera comes closer, so that the engine is never further below the rails under the camera.
    static constexpr float DEEPEST_DROP = 0.35f;

    // Seconds to go around an engine that has turned.
    static constexpr float SWING = 1.5f;
    // It looks over other trains that come between: so much higher, after so many seconds.
    static constexpr float HIGHEST_RISE = 1.1f, STEP_UP = 0.6f;

    // A place on the rails, and which way is up there.
    struct sPoint
    {
        Vector3 m_Place, m_Up;
    };
    sPoint FindHere() const;
    void Remember(const sPoint& here);
    void StartAnew(const sPoint& here);
    sPoint FindBehind(const sPoint& here) const;
    Vector3 FindPlace(const sPoint& here);
    bool IsTrainBetween(Vector3 place) const;

    Ref<BasicTrain> m_Train;
    Ref<SceneObject> m_Follower, m_FarFollower;
    // So far back on the way, so high above it that it looks over any load, and so high at least.
    float m_Distance = 1.8f, m_Height = 1.25f, m_LowestHeight = 0.35f;
    // For leaps and grinds: so far back and up, however the engine tilts.
    float m_FarDistance = 2.4f, m_FarHeight = 2.5f;

    // From behind the engine to before it, on either side: -1 to 1.
    float m_Swing = 0;
    // 0 to 1.
    float m_Rise = 0;

    // The newest first.
    std::deque<sPoint> m_Points;
};
}
