/*
 * Plays one and the same animation when the wall breaks and when it has been restored, on an
 * animator found among the loaded looks.
 */
#include "game/stunts/trackside/AnimatedCrashWall.h"

#include "core/animation/PemboAnimator.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(AnimatedCrashWall)

void AnimatedCrashWall::OnAutoLoaderCompletion()
{
    Super::OnAutoLoaderCompletion();
    m_PemboAnimator = m_AutoLoader->Owner()->GetBelow<PemboAnimator>();
}

void AnimatedCrashWall::DoCrash(Ref<BasicTrain> train)
{
    Super::DoCrash(train);
    PlayAnimation();
}

bool AnimatedCrashWall::Reset()
{
    const bool isWhole = Super::Reset();
    // The base decides whether the wall is whole; if not, nothing moves.
    if (isWhole)
        PlayAnimation();
    return isWhole;
}

void AnimatedCrashWall::PlayAnimation()
{
    // A motion under way is left to finish rather than begun anew.
    if (m_PemboAnimator && !m_PemboAnimator->IsPlaying())
        m_PemboAnimator->PlayDefaultAnimation();
}
}
