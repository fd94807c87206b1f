#include "game/stunts/trackside/GreetingComponent.h"

#include "app/loading/AutoLoader.h"
#include "core/animation/PemboAnimator.h"
#include "game/trains/zones/TrackEvent.h"

namespace game
{
ENGINE_FIELDS(GreetingComponent, m_TrackEvent)

void GreetingComponent::OnCreate()
{
    Super::OnCreate();
    m_TrackEvent->Initialize([this](Ref<BasicTrain>, Ref<TrackEvent>) { Greet(); });
}

void GreetingComponent::OnAutoLoaderCompletion()
{
    Super::OnAutoLoaderCompletion();
    m_Animator = GetAutoLoader()->Owner()->GetBelow<PemboAnimator>(true);
}

void GreetingComponent::EnableTrackEvents()
{
    Super::EnableTrackEvents();
    m_TrackEvent->Enable();
}

void GreetingComponent::DisableTrackEvents()
{
    Super::DisableTrackEvents();
    m_TrackEvent->Disable();
}

// Wagons follow their engine closely: one answer is for all.
void GreetingComponent::Greet()
{
    if (m_Animator && !m_Animator->IsPlaying())
        m_Animator->PlayDefaultAnimation();
}
}
