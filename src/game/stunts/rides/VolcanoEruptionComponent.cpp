/*
 * Runs an endless round on one timer: a rest of 20 to 30 seconds, 2 of smoke and shaking, 4 of
 * eruption, then rest again. Each phase ends by setting the timer for the next, so just one is
 * ever waiting. Calling Play again goes back to the rest.
 */
#include "game/stunts/rides/VolcanoEruptionComponent.h"

#include "engine/base/Random.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(VolcanoEruptionComponent, m_SmokeParticles, m_EruptionParticles, m_AnchorToShake)

void VolcanoEruptionComponent::Play()
{
    Super::Play();
    RestartDelayTimer();
}

void VolcanoEruptionComponent::After(float seconds, void (VolcanoEruptionComponent::*next)())
{
    m_Timer.m_OnDone = [this, next] { (this->*next)(); };
    m_Timer.Start(seconds);
}

void VolcanoEruptionComponent::RestartDelayTimer()
{
    // The smoke is not stopped when the eruption begins; both end here.
    for (const Ref<ParticleSystem>& particles : {m_SmokeParticles, m_EruptionParticles})
        if (particles)
            particles->Stop();
    After(GlobalRandom().Float(MIN_DELAY, MAX_DELAY), &VolcanoEruptionComponent::PlayPreEruption);
}

void VolcanoEruptionComponent::PlayPreEruption()
{
    constexpr float STRENGTH = 0.05f;
    if (m_SmokeParticles)
        m_SmokeParticles->Play();
    // One shake covers both phases, 2 + 4 = 6 seconds, so PlayEruption starts none of its own.
    if (m_AnchorToShake)
        ShakeScale(m_AnchorToShake, {STRENGTH, STRENGTH, STRENGTH}, PRE_ERUPTION_DURATION + ERUPTION_DURATION,
                   {.m_Swings = 7, .m_Randomness = 90, .m_FadesOut = false});
    After(PRE_ERUPTION_DURATION, &VolcanoEruptionComponent::PlayEruption);
}

void VolcanoEruptionComponent::PlayEruption()
{
    if (m_EruptionParticles)
        m_EruptionParticles->Play();
    After(ERUPTION_DURATION, &VolcanoEruptionComponent::RestartDelayTimer);
}
}
