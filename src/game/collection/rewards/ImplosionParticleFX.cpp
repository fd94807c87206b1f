/*
 * Plays a particle system for a while, then takes a snapshot of its particles and each frame draws
 * them closer to the owner while the system shrinks to nothing.
 */
#include "game/collection/rewards/ImplosionParticleFX.h"

#include "core/extensions/DelegateExtensions.h"

namespace game
{
ENGINE_FIELDS(ImplosionParticleFX, m_ParticleSystem, m_ImplosionTime, m_PlaysAtOnce, &ImplosionParticleFX::Play)

Routine ImplosionParticleFX::Implode()
{
    if (!m_ParticleSystem->IsPlaying())
        m_ParticleSystem->Play();
    co_yield Seconds(m_ParticleSystem->Lifetime().m_From / 2);

    std::vector<sParticle> particles = m_ParticleSystem->Particles();
    const Ref<SceneObject> system = m_ParticleSystem->Owner();
    const Vector3 scale = system->LocalScale();
    for (float time = 0; time <= m_ImplosionTime; time += FrameTime())
    {
        // An implosion time of zero still gets one pass, with the ratio at 1.
        const float ratio = m_ImplosionTime > 0 ? std::min(time / m_ImplosionTime, 1.0f) : 1;
        // Each step starts from the last place: ratios 0.1 and 0.2 leave 0.9 * 0.8 = 0.72 of the
        // way.
        for (sParticle& particle : particles)
            particle.m_Position = Lerp(particle.m_Position, Owner()->Position(), ratio);
        system->SetLocalScale(Lerp(scale, Vector3(), ratio));
        m_ParticleSystem->SetParticles(particles);
        co_yield NextFrame();
    }
    m_ParticleSystem->Clear();
    SafeInvoke(m_OnImplosionDone);
}
}
