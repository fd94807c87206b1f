#pragma once

#include "game/trains/contacts/PhysicsBehaviour.h"

namespace game
{
class BasicTrain;

// What an engine does when it meets something: it turns around before another that comes towards it, couples one that catches
// up, is slowed down by toys, and flies off the track when it crashes.
class TrainPhysicsBehaviour : public PhysicsBehaviour
{
protected:
    PhysicsProperties Init() override;
    void OnTriggeredIn(Ref<Collider> other) override;
    void OnTriggeredOut(Ref<Collider> other) override;
    void OnSpecialBehaviourTriggered(const std::string& key) override;
    void OnReset() override;

    // Where another car is, and which way it looks.
    enum class eMeeting
    {
        HEAD_ON,
        RUNNING_AHEAD,
        BEHIND_ME,
        BESIDE_ME,
    };
    // To a car of another train, which is an engine or a wagon.
    virtual void Answer(eMeeting meeting, Ref<BasicTrain> other, bool isWagon);

    Ref<BasicTrain> m_Train;

private:
    // None when the collider belongs to no car.
    static Ref<BasicTrain> GetBasicTrainFromCollider(Ref<Collider> collider);
    bool IsInMyConvoy(Ref<BasicTrain> other) const;
    eMeeting HowIsMet(Ref<BasicTrain> other) const;
    void MeetTrain(Ref<BasicTrain> other, bool isWagon);
    void MeetToy(Ref<Collider> other);

    void SetToCrashMode(bool isFreeFall);
    bool IsInDraggingSituation(Ref<BasicTrain> other);
    void HandleDraggedCollisions();
    std::vector<Ref<BasicTrain>> NearestCollidedTrains() const;
    bool HasRoomBeside(Ref<BasicTrain> train) const;
    void JoinBeside(Ref<BasicTrain> train);

    // While the child holds this one.
    std::vector<Ref<BasicTrain>> m_CollidedTrains;
};
}
