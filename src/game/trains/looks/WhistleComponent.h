#pragma once

#include "engine/render/ParticleSystem.h"
#include "game/catalogue/GameEnums.h"
#include "game/grid/pieces/GridObjectComponent.h"

namespace game
{
class Engine;

// Lets an engine whistle, with the voice of its character.
class WhistleComponent : public GridObjectComponent
{
    ENGINE_CLASS(WhistleComponent, GridObjectComponent)

public:
    // Each may be missing.
    struct sWhistleParticleSystems
    {
        // Steam of a standing and of a moving engine, and notes.
        Ref<ParticleSystem> StaticParticleSystem, MovementParticleSystem, NotesParticleSystem;
        // The chimney, or what serves as one, above the middle of the rails.
        Vector3 Place;
        ENGINE_RECORD(StaticParticleSystem, MovementParticleSystem, NotesParticleSystem, Place)
    };

    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

private:
    void PlayWhistleBehaviour() const;

    Ref<Engine> m_ParentTrain;
    std::map<eEngineArcheType, sWhistleParticleSystems> m_ParticleSystems;
};
}
