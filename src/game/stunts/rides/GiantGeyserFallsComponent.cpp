/*
 * Runs an endless cycle on one timer: a random pause, an eruption, then the next pause.
 * RestartDelayTimer and PlayEruption each name the other as what follows, and Play begins with the
 * pause.
 */
#include "game/stunts/rides/GiantGeyserFallsComponent.h"

#include "engine/base/Random.h"

namespace game
{
ENGINE_FIELDS(GiantGeyserFallsComponent, m_EruptionParticles, m_ParticlesToPlayOnAwake)

void GiantGeyserFallsComponent::Play()
{
    Super::Play();
    RestartDelayTimer();
    for (const Ref<ParticleSystem>& particles : m_ParticlesToPlayOnAwake)
        if (particles)
            particles->Play();
}

void GiantGeyserFallsComponent::RestartDelayTimer()
{
    if (m_EruptionParticles)
        m_EruptionParticles->Stop();
    // Both phases share the timer, so the callback is exchanged at each change.
    m_Timer.m_OnDone = [this] { PlayEruption(); };
    m_Timer.Start(GlobalRandom().Float(MIN_DELAY, MAX_DELAY));
}

void GiantGeyserFallsComponent::PlayEruption()
{
    if (m_EruptionParticles)
        m_EruptionParticles->Play();
    m_Timer.m_OnDone = [this] { RestartDelayTimer(); };
    m_Timer.Start(ERUPTION_DURATION);
}
}
