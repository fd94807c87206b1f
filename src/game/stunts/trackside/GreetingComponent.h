#pragma once

#include "game/trains/zones/StuntComponent.h"

namespace game
{
class PemboAnimator;

// Whoever lives on a piece answers each train that comes by: the sheep hops, the troll pops up, the penguin waddles.
class GreetingComponent : public StuntComponent
{
    ENGINE_CLASS(GreetingComponent, StuntComponent)

public:
    void Initialize() override;
    eGhostPart GhostPart() const override { return eGhostPart::BESIDE_RAILS; }

protected:
    void OnAutoLoaderCompletion() override;

private:
    void Greet(Ref<BasicTrain> train);

    Ref<TrackEvent> m_TrackEvent;
    Ref<PemboAnimator> m_Animator;
};
}
