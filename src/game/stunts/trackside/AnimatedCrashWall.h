#pragma once

#include "game/stunts/trackside/CrashWall.h"

namespace game
{
class PemboAnimator;

// A crash wall that also moves, when it breaks and when it is whole again.
class AnimatedCrashWall : public CrashWall
{
    ENGINE_CLASS(AnimatedCrashWall, CrashWall)

protected:
    void OnAutoLoaderCompletion() override;
    void DoCrash(Ref<BasicTrain> train) override;
    bool Reset() override;

private:
    void PlayAnimation();

    // None before the looks are loaded.
    Ref<PemboAnimator> m_PemboAnimator;
};
}
