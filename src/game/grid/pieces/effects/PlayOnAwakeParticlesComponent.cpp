/*
 * Plays or stops the listed particle systems when the base class asks for it, passing over empty
 * entries.
 */
#include "game/grid/pieces/effects/PlayOnAwakeParticlesComponent.h"

namespace game
{
ENGINE_FIELDS(PlayOnAwakeParticlesComponent, m_ParticlesSystems)

void PlayOnAwakeParticlesComponent::Play()
{
    for (const Ref<ParticleSystem>& particles : m_ParticlesSystems)
        if (particles)
            particles->Play();
}

// Particles already in the air vanish too.
void PlayOnAwakeParticlesComponent::Stop()
{
    for (const Ref<ParticleSystem>& particles : m_ParticlesSystems)
        if (particles)
            particles->StopAndClear();
}
}
