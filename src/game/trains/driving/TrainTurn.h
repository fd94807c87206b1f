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
    // Both trains hear of it, one after the other.
    void MeetHeadOn(Ref<BasicTrain> other);

private:
    bool WouldFallOffRamp() const;
    bool IsTrainUnderSolidObject() const;
    void HopAndSpin(const std::string& trigger);
    void End();
    Routine TurnOnceMore();
    void AgreeOnWay(BasicTrain& other);
    // Whether that was the last train it ran into, and not longer ago.
    bool HasMet(const Ref<BasicTrain>& other, double seconds) const;

    BasicTrain& m_Car;
    Tween m_Spin, m_Hop;
    // It turns back once more as soon as it has turned.
    bool m_TurnsTwice = false;
    Ref<BasicTrain> m_LastMet;
    double m_LastMeetingTime = -INFINITY;
    // Of whom it has heard, not only its own.
    double m_LastBufferTime = -INFINITY;
};
}
