/*
 * Plays the bubbles when the cauldron is real and its visuals are loaded, and clears them from a
 * ghost. Loading, being enabled and losing the ghost state can each start them.
 */
#include "game/stunts/rides/WitchCauldronGridObject.h"

namespace game
{
ENGINE_FIELDS(WitchCauldronGridObject, m_ParticlesSystems)

void WitchCauldronGridObject::OnEnable()
{
    Super::OnEnable();
    // With no visual loaded yet, OnAllObjectsLoaded starts them later.
    if (m_LoadedVisualCount > 0 && !m_InGhostState)
        Play();
}

void WitchCauldronGridObject::OnAllObjectsLoaded()
{
    Super::OnAllObjectsLoaded();
    if (m_InGhostState)
        Stop();
    else
        Play();
}

void WitchCauldronGridObject::RemoveGhostState()
{
    Super::RemoveGhostState();
    Play();
}

void WitchCauldronGridObject::Play()
{
    for (const Ref<ParticleSystem>& particles : m_ParticlesSystems)
        if (particles)
            particles->Play();
}

void WitchCauldronGridObject::Stop()
{
    for (const Ref<ParticleSystem>& particles : m_ParticlesSystems)
        if (particles)
            particles->StopAndClear();
}
}
