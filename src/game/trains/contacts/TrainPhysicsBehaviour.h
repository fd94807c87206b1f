#pragma once

#include "game/trains/contacts/PhysicsBehaviour.h"

namespace game
{
class BasicTrain;
class TrainController;

// What an engine does when it meets something: it turns around before another that comes towards it, couples one that catches
// up, is slowed down by toys, and flies off the track when it crashes.
class TrainPhysicsBehaviour : public PhysicsBehaviour
{
public:
    void OnTriggerEnter(Ref<Collider> other) override;
    void OnTriggerExit(Ref<Collider> other) override;

protected:
    void OnFrame() override;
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
        BACK_TO_BACK,
        BESIDE_ME,
    };
    // To a car of another train.
    virtual void Answer(eMeeting meeting, Ref<BasicTrain> other);

    Ref<BasicTrain> m_Train;

private:
    // None when the collider belongs to no car.
    static Ref<BasicTrain> GetBasicTrainFromCollider(Ref<Collider> collider);
    bool IsInMyConvoy(Ref<BasicTrain> other) const;
    // As the first of the two sees it.
    static eMeeting HowIsMet(const BasicTrain& car, const BasicTrain& other);
    void MeetTrain(Ref<BasicTrain> other);
    void MeetToy(Ref<Collider> other);

    void SetToCrashMode(bool isFreeFall);
    bool IsInDraggingSituation(Ref<BasicTrain> other);
    void HandleDraggedCollisions();
    std::vector<Ref<BasicTrain>> NearestTouchedTrains() const;
    void LeaveOthers(const TrainController& controller);
    // Where it was put between two cars of a train.
    bool JoinBetween(Ref<BasicTrain> car);
    bool CanJoin(BasicTrain& train) const;
    bool HasRoomBeside(Ref<BasicTrain> train) const;
    void JoinBeside(Ref<BasicTrain> train);

    // Whose boxes touch this one's.
    std::vector<Ref<BasicTrain>> m_TouchedTrains;
};
}
