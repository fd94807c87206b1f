#pragma once

#include "engine/Engine.h"
#include "engine/tween/Tween.h"

namespace game
{
class BasicTrain;

// How a car turns back, after a buffer or when two trains meet head-on: it hops and spins on the spot, its whole convoy with it, and the
// last car leads from then on.
class TrainTurn
{
public:
    explicit TrainTurn(BasicTrain& car) : m_Car(car) {}

    // The trigger is the news that made it turn. It decides how high the car hops.
    void Begin(const std::string& trigger);
    void Stop();
    // Not in a stunt, nor on a slope. There it would crash.
    bool HasFooting() const;
    // Both trains hear of it, one after the other.
    void MeetHeadOn(Ref<BasicTrain> other);

private:
    bool WouldFallOffRamp() const;
    bool IsTrainUnderSolidObject() const;
    void HopAndSpin(const std::string& trigger);
    void End();
    // Whether it has run into that train in this very meeting.
    bool HasJustMet(const Ref<BasicTrain>& other) const;

    BasicTrain& m_Car;
    Tween m_Spin, m_Hop;
    Ref<BasicTrain> m_LastMet;
    double m_LastMeetingTime = -INFINITY;
};
}
