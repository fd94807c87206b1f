#include "game/trains/contacts/WagonPhysicsBehaviour.h"

#include "game/catalogue/tables/EventData.h"
#include "game/trains/driving/TrainEventHandler.h"
#include "game/trains/driving/Wagon.h"

namespace game
{
void WagonPhysicsBehaviour::Answer(eMeeting meeting, Ref<BasicTrain> other)
{
    if (m_Train->HasEngines())
    {
        // Where trains cross, their engines and those at their heads decide.
        if (m_Train->IsDriver() || !Cast<Wagon>(other) || meeting != eMeeting::BESIDE_ME)
            TrainPhysicsBehaviour::Answer(meeting, other);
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
