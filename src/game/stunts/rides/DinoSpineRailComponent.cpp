/*
 * Opens the spines and starts a grinding sound when a car sets off the start trigger, and ends
 * both once the timer has run out. Each trigger starts the timer anew, and its end leads through
 * OnPathOpenedDone to ClosePath.
 */
#include "game/stunts/rides/DinoSpineRailComponent.h"

#include "game/stunts/rides/DinoSpineRailAnimator.h"
#include "game/stunts/rides/StuntSounds.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(DinoSpineRailComponent)

void DinoSpineRailComponent::OnCreate()
{
    Super::OnCreate();
    m_PathOpenedDuration.m_OnDone = [this] { OnPathOpenedDone(); };
    m_PathOpenedDuration.m_IsHandlingPauseManager = true;
}

void DinoSpineRailComponent::OnAutoLoaderCompletion()
{
    Super::OnAutoLoaderCompletion();
    // The animator comes with the loaded visual. Until then OpenPath and ClosePath leave the
    // spines out.
    if (m_AutoLoader)
        m_SpineAnimator = m_AutoLoader->Owner()->GetBelow<DinoSpineRailAnimator>(true);
}

void DinoSpineRailComponent::OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent> trackEvent)
{
    Super::OnStartTriggered(train, trackEvent);
    // Asked before OpenPath starts the timer, so cars that follow closely don't start the sound
    // again.
    if (!m_PathOpenedDuration.IsStarted())
        DINO_GRIND.Play(train->Owner(), this);
    OpenPath();
}

void DinoSpineRailComponent::OpenPath()
{
    if (m_SpineAnimator)
        m_SpineAnimator->Open();
    m_PathOpenedDuration.Start(OPENED_DURATION);
}

void DinoSpineRailComponent::ClosePath()
{
    if (m_SpineAnimator)
        m_SpineAnimator->Close();
    DINO_GRIND.Stop(this);
}
}
