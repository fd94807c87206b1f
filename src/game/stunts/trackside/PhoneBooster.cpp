/*
 * Adds a cape and a burst of particles to the boost, but for engines only; other cars just get
 * what the base class gives.
 */
#include "game/stunts/trackside/PhoneBooster.h"

#include "game/trains/driving/Engine.h"

namespace game
{
ENGINE_FIELDS(PhoneBooster, m_TransformationParticles)

void PhoneBooster::OnTrackEventTriggered(Ref<BasicTrain> train, Ref<TrackEvent> event)
{
    Super::OnTrackEventTriggered(train, event);
    if (!Cast<game::Engine>(train))
        return;
    train->OnTrainEventStartVFX(eTrainVFXType::BOOST_CAPE);
    m_TransformationParticles->Play();
}
}
