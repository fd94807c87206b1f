/*
 * Plays the default animation of a loaded figure when a train enters, unless it is still playing;
 * before the figure has loaded, m_Animator is null and nothing happens.
 */
#include "game/stunts/trackside/GreetingComponent.h"

#include "core/animation/PemboAnimator.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(GreetingComponent, m_TrackEvent)

void GreetingComponent::Initialize() { CallOnEnter({m_TrackEvent}, &GreetingComponent::Greet); }

void GreetingComponent::OnAutoLoaderCompletion()
{
    Super::OnAutoLoaderCompletion();
    m_Animator = GetAutoLoader()->Owner()->GetBelow<PemboAnimator>(true);
}

void GreetingComponent::Greet(Ref<BasicTrain>)
{
    if (m_Animator && !m_Animator->IsPlaying())
        m_Animator->PlayDefaultAnimation();
}
}
