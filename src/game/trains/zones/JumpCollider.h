#pragma once

#include "game/trains/zones/StuntComponent.h"

namespace game
{
// Something solid in the way of flying trains. A car that jumps into it crashes; one that drives past is unharmed.
class JumpCollider : public StuntComponent
{
    ENGINE_CLASS(JumpCollider, StuntComponent)

public:
    void Initialize() override;

private:
    void OnCarEntered(Ref<BasicTrain> car);

    Ref<TrackEvent> m_JumpTrackEvent;
};
}
