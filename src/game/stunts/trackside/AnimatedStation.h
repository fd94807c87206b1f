#pragma once

#include "game/stunts/trackside/BaseStation.h"

namespace game
{
class PemboAnimator;

// A station that moves when it gives a wagon: a ladle that tips, a saw that runs.
class AnimatedStation : public BaseStation
{
    ENGINE_CLASS(AnimatedStation, BaseStation)

protected:
    void OnAutoLoaderCompletion() override;
    void SpawnWagon(Ref<BasicTrain> train) override;

private:
    // None before the looks are loaded.
    Ref<PemboAnimator> m_PemboAnimator;
};
}
