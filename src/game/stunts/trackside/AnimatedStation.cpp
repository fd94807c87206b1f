/*
 * Plays the station's animation, if it isn't running already, just before the base hands over the
 * wagon.
 */
#include "game/stunts/trackside/AnimatedStation.h"

#include "core/animation/PemboAnimator.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(AnimatedStation)

void AnimatedStation::OnAutoLoaderCompletion()
{
    Super::OnAutoLoaderCompletion();
    m_PemboAnimator = m_AutoLoader->Owner()->GetBelow<PemboAnimator>();
}

void AnimatedStation::SpawnWagon(Ref<BasicTrain> train)
{
    // It comes before the base call, so the station moves even if no train couples the wagon.
    if (m_PemboAnimator && !m_PemboAnimator->IsPlaying())
        m_PemboAnimator->PlayDefaultAnimation();
    Super::SpawnWagon(train);
}
}
