/*
 * Declares an effect that changes between rest and eruption, on a timer that OnFrame moves on.
 */
#pragma once

#include "core/time/Timer.h"
#include "engine/render/ParticleSystem.h"
#include "game/grid/pieces/effects/FXHandlerComponent.h"

namespace game
{
// Erupts now and then.
class GiantGeyserFallsComponent : public FXHandlerComponent
{
    ENGINE_CLASS(GiantGeyserFallsComponent, FXHandlerComponent)

public:
    // In seconds.
    static constexpr float MIN_DELAY = 20, MAX_DELAY = 30;
    // With the pause of 20 to 30 seconds, a whole cycle takes 24 to 34.
    static constexpr float ERUPTION_DURATION = 4;

    void Play() override;
    // Also cuts off an eruption that is under way.
    void RestartDelayTimer();
    void PlayEruption();

protected:
    void OnCreate() override { m_Timer.m_IsHandlingPauseManager = true; }
    void OnFrame() override { m_Timer.Update(); }

private:
    Ref<ParticleSystem> m_EruptionParticles;
    std::vector<Ref<ParticleSystem>> m_ParticlesToPlayOnAwake;
    Timer m_Timer;
};
}
