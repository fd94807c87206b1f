/*
 * Declares an effect that, once played, keeps itself going through its phases with a timer updated
 * every frame.
 */
#pragma once

#include "core/time/Timer.h"
#include "engine/render/ParticleSystem.h"
#include "game/grid/pieces/effects/FXHandlerComponent.h"

namespace game
{
// Smokes, shakes and erupts now and then.
class VolcanoEruptionComponent : public FXHandlerComponent
{
    ENGINE_CLASS(VolcanoEruptionComponent, FXHandlerComponent)

public:
    // In seconds.
    static constexpr float MIN_DELAY = 20, MAX_DELAY = 30;
    static constexpr float PRE_ERUPTION_DURATION = 2;
    // The shaking lasts for this and PRE_ERUPTION_DURATION together, so changing either changes it
    // too.
    static constexpr float ERUPTION_DURATION = 4;

    void Play() override;
    void RestartDelayTimer();
    void PlayPreEruption();
    void PlayEruption();

protected:
    void OnCreate() override { m_Timer.m_IsHandlingPauseManager = true; }
    void OnFrame() override { m_Timer.Update(); }

private:
    void After(float seconds, void (VolcanoEruptionComponent::*next)());

    // Any of these may be missing: its part is skipped, and the phases keep their length.
    Ref<ParticleSystem> m_SmokeParticles, m_EruptionParticles;
    Ref<SceneObject> m_AnchorToShake;
    // Shared by all phases; setting it for one replaces what it was waiting for.
    Timer m_Timer;
};
}
