/*
 * Turns a car's way through three groups of trigger zones into grind events for that car. Only the
 * event at the start carries the ObjectID of the piece.
 */
#include "game/stunts/rides/GrindComponent.h"

#include "game/grid/pieces/GridObject.h"

namespace game
{
ENGINE_FIELDS(GrindComponent, m_StartTrigger, m_EndTrigger, m_GrindAnimEndTrigger)

void GrindComponent::Initialize()
{
    CallOnEachCar(m_StartTrigger, &GrindComponent::OnStartTriggered);
    CallOnEachCar(m_EndTrigger, &GrindComponent::OnEndTriggered);
    CallOnEachCar(m_GrindAnimEndTrigger, &GrindComponent::OnGrindEndTriggered);
}

void GrindComponent::OnStartTriggered(Ref<BasicTrain> train, Ref<TrackEvent>)
{
    // One that is carried over a running train doesn't count.
    if (m_AssociatedGridObject && !GetGridObject()->IsDragged())
        Tell(train, Events::GRIND_TRIGGER, GetGridObject()->ObjectID());
}

// Sent without a look at the piece, so a car that has begun to grind is told of the end even if
// the piece is being dragged by then.
void GrindComponent::OnEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent>) { Tell(train, Events::GRIND_END_TRIGGER); }

void GrindComponent::OnGrindEndTriggered(Ref<BasicTrain> train, Ref<TrackEvent>) { Tell(train, Events::GRIND_ANIM_END_TRIGGER); }
}
