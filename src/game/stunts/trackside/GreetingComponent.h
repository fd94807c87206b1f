#pragma once

#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
class PemboAnimator;
class TrackEvent;

// Whoever lives on a piece answers each train that comes by: the sheep hops, the troll pops up, the penguin waddles.
class GreetingComponent : public GridObjectComponent
{
    ENGINE_CLASS(GreetingComponent, GridObjectComponent)

public:
    void EnableTrackEvents() override;
    void DisableTrackEvents() override;

protected:
    void OnCreate() override;
    void OnAutoLoaderCompletion() override;

private:
    void Greet();

    Ref<TrackEvent> m_TrackEvent;
    Ref<PemboAnimator> m_Animator;
};
}
