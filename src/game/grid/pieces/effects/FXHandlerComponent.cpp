/*
 * Plays the effects at the start, or stops them and lets a routine wait, frame by frame, while the
 * piece is a ghost.
 */
#include "game/grid/pieces/effects/FXHandlerComponent.h"

#include "game/grid/pieces/GridObject.h"

namespace game
{
ENGINE_FIELDS(FXHandlerComponent)

void FXHandlerComponent::OnStart()
{
    m_AssociatedGridObject = Owner()->GetAbove<GridObject>();
    if (m_AssociatedGridObject && m_AssociatedGridObject->IsInGhostState())
    {
        Stop();
        Start(PlayWhenReal());
    }
    else
        Play();
}

void FXHandlerComponent::OnEnable()
{
    // No piece is known before the first OnStart, which then does the work itself.
    if (m_AssociatedGridObject)
        OnStart();
}

Routine FXHandlerComponent::PlayWhenReal()
{
    while (m_AssociatedGridObject && m_AssociatedGridObject->IsInGhostState())
        co_yield NextFrame();
    Play();
}
}
