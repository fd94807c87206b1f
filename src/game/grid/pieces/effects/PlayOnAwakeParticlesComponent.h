/*
 * Declares an effect handler that acts on a list of particle systems, while its base decides when
 * they play.
 */
#pragma once

#include "engine/render/ParticleSystem.h"
#include "game/grid/pieces/effects/FXHandlerComponent.h"

namespace game
{
// Particles that belong to a piece.
class PlayOnAwakeParticlesComponent : public FXHandlerComponent
{
    ENGINE_CLASS(PlayOnAwakeParticlesComponent, FXHandlerComponent)

public:
    void Play() override;
    void Stop() override;

private:
    // Entries may be null.
    std::vector<Ref<ParticleSystem>> m_ParticlesSystems;
};
}
