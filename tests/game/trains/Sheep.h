#pragma once

#include "game/trains/zones/StuntComponent.h"

namespace game
{
// Stands on the rails. A bell rings, and the train waits until it has moved on.
class Sheep : public StuntComponent
{
    ENGINE_CLASS(Sheep, StuntComponent)

public:
    void Initialize() override { CallOnEnter({m_Zone}, &Sheep::StopTrain); }

private:
    void StopTrain(Ref<BasicTrain> train);

    Ref<TrackEvent> m_Zone;
    float m_Seconds = 3;
};
}
