#include "game/trains/contacts/WagonPhysicsBehaviour.h"

#include "game/catalogue/tables/EventData.h"
#include "game/trains/driving/BasicTrain.h"
#include "game/trains/driving/TrainEventHandler.h"

namespace game
{
void WagonPhysicsBehaviour::Answer(eMeeting meeting, Ref<BasicTrain> other, bool isWagon)
{
    if (m_Train->HasEngines())
    {
        // Where trains cross, their engines decide.
        if (!isWagon || meeting != eMeeting::BESIDE_ME)
            TrainPhysicsBehaviour::Answer(meeting, other, isWagon);
        return;
    }
    // It turns its back to the train, which takes it along.
    if (meeting == eMeeting::HEAD_ON && other->HasEngines())
    {
        m_Train->Instant180();
        meeting = eMeeting::BEHIND_ME;
    }
    if (meeting == eMeeting::BEHIND_ME)
        m_Train->GetTrainEventHandler()->HandleEvent(Global::EventData::TrainEvents::ATTACH_TRAIN_EVENT, other);
}
}
