#pragma once

#include "engine/Engine.h"
#include "engine/render/ParticleSystem.h"

namespace game
{
// Sucks the particles of a system into its own place, as if they fell into a hole.
class ImplosionParticleFX : public Component
{
    ENGINE_CLASS(ImplosionParticleFX, Component)

public:
    std::function<void()> m_OnImplosionDone;

    void Play() { Start(Implode()); }

protected:
    void OnEnable() override
    {
        if (m_PlaysAtOnce)
            Play();
    }
    void OnDestroy() override { m_OnImplosionDone = {}; }

private:
    Routine Implode();

    Ref<ParticleSystem> m_ParticleSystem;
    float m_ImplosionTime = 1;
    // As soon as it comes into sight.
    bool m_PlaysAtOnce = false;
};
}
