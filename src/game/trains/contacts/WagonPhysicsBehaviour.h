#pragma once

#include "game/trains/contacts/TrainPhysicsBehaviour.h"

namespace game
{
// A loose wagon joins whatever train meets it, also at its front.
class WagonPhysicsBehaviour : public TrainPhysicsBehaviour
{
protected:
    void Answer(eMeeting meeting, Ref<BasicTrain> other) override;
};
}
